/*
 * Collects the conditions of a recruiting notice: three drop lists, a slogan and the choice
 * between automatic and manual admission. built() fills the lists and sets defaults, which
 * setUserData() overwrites if there is a notice already. The getters read straight from the
 * controls, so the choices are stored nowhere else.
 */
#include "mvc/ui/team/TeamRecruitCondition2Panel.h"

#include "config/LadderConfig.h"
#include "config/LanManager.h"
#include "config/LevelConfig.h"
#include "config/vip/VipAdvanceConfig.h"
#include "mvc/events/TeamEvents.h"
#include "mvc/ui/common/components/DropList2.h"
#include "mvc/ui/team/cleanInput.h"
#include "mvc/ui/team/TeamView2.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/ladder/LadderVO.h"
#include "uikit/component/TextButton.h"
#include "uikit/component/TextTab.h"
#include "zgamenet/logicServerData/Team.h"

namespace qm {

RECORD_TABLE(TeamRecruitCondition2Panel)

static constexpr int AUTO = 0, MANUAL = 1;

void cancelRecruit() {
    if (const Ref<TeamView2> screen = UIManager::instance().teamView)
        screen->dispatchEvent(make<TeamEvents>(TeamEvents::CANCEL_RECRUIT));
}

void TeamRecruitCondition2Panel::built() {
    BaseObject::built();
    txtLevelT->setText(lang("playerLv"));
    txtLadderLevelT->setText(lang("ladderLv"));
    txtVipT->setText(lang("vipQuality"));
    txtSloganT->setText(lang("recruitSlogan"));
    txtTip->setText(lang("teamRecruitTip"));

    // Each list begins with "no limit", so index 0 demands nothing. The getters return the index
    // itself as the wanted level, so the rows must follow in ascending order without gaps from 1:
    // the third row after "no limit" has to be level 3.
    auto levels = List<std::string>::of({lang("noLimit")}), ladder = levels.clone(), tiers = levels.clone();
    // A row with key 0 would push every later level one index too far, so it is left out.
    for (const LevelInfo& row : LevelConfig::levels())
        if (row.key > 0) levels.push(text("lvl_" + toText(row.key)));
    for (const Ref<LadderVO>& row : LadderConfig::s().levels.getArray()) ladder.push(row->name());
    for (const auto& row : VipAdvanceConfig::rows()) tiers.push(lang("vipName" + toText(row->level)));
    dropLevel->setDataProvider(levels);
    dropLadderLevel->setDataProvider(ladder);
    dropVip->setDataProvider(tiers);
    tabAuto->setLabels({lang("autoRecruit"), lang("manualRecruit")});
    tabAuto->setIndex(AUTO);

    constexpr int longest = 140;
    takeCleanText(txtSlogan, longest);
    btnReset->setLabel(lang("reset0"));
    btnReset->clickHandler = bind(this, &TeamRecruitCondition2Panel::reset);
    btnCancel->setLabel(lang("cancelRecruit"));
    btnCancel->clickHandler = guarded(this, [] { cancelRecruit(); });
    // Stays hidden until setUserData() brings a notice that can be withdrawn.
    btnCancel->setVisible(false);
    btnNext->setLabel(lang("nextStep"));
    btnNext->clickHandler = guarded(this, [this] { onNext(); });
    reset();
}

void TeamRecruitCondition2Panel::reset() {
    // Index 0 is "no limit" in all three lists. The choice between automatic and manual stays as
    // it is.
    for (const auto& list : {dropLevel, dropLadderLevel, dropVip}) list->setIndex(0);
    txtSlogan->setText(lang("defaultRecruitSlogan"));
}

void TeamRecruitCondition2Panel::setUserData(const Value& record) {
    BaseObject::setUserData(record);
    const auto notice = record.as<RcutIf>();
    btnCancel->setVisible(static_cast<bool>(notice));
    // Without a notice, the controls keep their present values.
    if (!notice) return;
    txtSlogan->setText(notice->a);
    dropLevel->setIndex(notice->lv);
    dropLadderLevel->setIndex(notice->llv);
    dropVip->setIndex(notice->vq);
    tabAuto->setIndex(notice->ia ? AUTO : MANUAL);
}

int32_t TeamRecruitCondition2Panel::lv() const { return dropLevel->index(); }
int32_t TeamRecruitCondition2Panel::ladderLv() const { return dropLadderLevel->index(); }
int32_t TeamRecruitCondition2Panel::vipQuality() const { return dropVip->index(); }
bool TeamRecruitCondition2Panel::isAuto() const { return tabAuto->index() == AUTO; }
std::string TeamRecruitCondition2Panel::slogan() const { return txtSlogan->text(); }

} // namespace qm
