#include "mvc/ui/team/TeamApplyItem.h"

#include "config/LanManager.h"
#include "config/LevelConfig.h"
#include "mvc/events/TeamEvents.h"
#include "mvc/ui/common/uiPicture.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Root.h"

namespace qm {

RECORD_TABLE(TeamApplyItem)

void TeamApplyItem::built() {
    BaseObject::built();
    iconLevel->fitToBg = iconLevel->keepScale = true;
    btnAgree->setLabel(LanManager::instance().getLang("agree"));
    btnAgree->clickHandler = {bind(this, &TeamApplyItem::answer), AGREE};
    btnRefuse->setLabel(LanManager::instance().getLang("refuse"));
    btnRefuse->clickHandler = {bind(this, &TeamApplyItem::answer), REFUSE};
}

void TeamApplyItem::setUserData(const Value& record) {
    BaseObject::setUserData(record);
    iconLevel->clear();
    iconLevel->addBmp(uiPicture("ui.level." + LevelInfo::getRank(player()->l)));
    txtLevel->setText(LanManager::instance().getText("lvl_" + toText(player()->l)));
    txtName->setText(player()->n);
}

void TeamApplyItem::answer(int32_t what) {
    const Ref<PIf> applicant = player();
    const auto event = make<TeamEvents>(TeamEvents::AGREE_TEAM_APPLY);
    event->oper = what;
    event->userId = applicant->uid->aid;
    event->name = applicant->n;
    event->index = applicant->l;
    event->time = applicant->t;
    dispatchEvent(event);
}

} // namespace qm
