/*
 * Draws an applicant's level and name, and turns a click on either button into an event. Derived
 * rows pass their buttons to answerBy() while being built. answer() reads the applicant from the
 * user data at the click, so a row that was given another player answers for the one it shows now.
 */
#include "mvc/ui/team/TeamApplyItemBase.h"

#include "config/LanManager.h"
#include "config/LevelConfig.h"
#include "mvc/events/TeamEvents.h"
#include "mvc/ui/common/uiPicture.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Root.h"

namespace qm {

RECORD_TABLE(TeamApplyItemBase)

void TeamApplyItemBase::built() {
    BaseObject::built();
    iconLevel->fitToBg = iconLevel->keepScale = true;
}

void TeamApplyItemBase::answerBy(const Ref<TextButton>& agree, const Ref<TextButton>& refuse) {
    agree->setLabel(lang("agree"));
    agree->clickHandler = {bind(this, &TeamApplyItemBase::answer), AGREE};
    refuse->setLabel(lang("refuse"));
    refuse->clickHandler = {bind(this, &TeamApplyItemBase::answer), REFUSE};
}

void TeamApplyItemBase::setUserData(const Value& record) {
    BaseObject::setUserData(record);
    // A row can be filled again with another player, so the old picture goes first.
    iconLevel->clear();
    iconLevel->addBmp(uiPicture("ui.level." + LevelInfo::getRank(player()->l)));
    txtLevel->setText(text("lvl_" + toText(player()->l)));
    txtName->setText(player()->n);
}

void TeamApplyItemBase::answer(int32_t what) {
    const Ref<PIf> applicant = player();
    // Both answers use this event type; only `oper` tells them apart, 0 for agree and 1 for
    // refuse.
    const auto event = make<TeamEvents>(TeamEvents::AGREE_TEAM_APPLY);
    event->oper = what;
    event->userId = applicant->uid->aid;
    event->name = applicant->n;
    event->index = applicant->l;
    event->time = applicant->t;
    dispatchEvent(event);
}

} // namespace qm
