#include "mvc/ui/team/TeamFigntEventItem.h"

#include "config/LanManager.h"
#include "mvc/ui/UIManager.h"
#include "mvc/ui/team/TeamView2.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/Slice.h"
#include "util/DateUtil.h"
#include "zgamenet/logicServerData/Team.h"

namespace qm {

RECORD_TABLE(TeamFigntEventItem)

void TeamFigntEventItem::setUserData(const Value& record) {
    BaseObject::setUserData(record);
    const TBtlIf& battle = *record.as<TBtlIf>();
    const LanManager& texts = LanManager::instance();
    const Ref<TeamView2> screen = UIManager::instance().teamView;
    const bool won = battle.rt != 0;
    const auto side = [&](const std::string& clan, const std::string& captain) {
        return clan + "   " + texts.getLang("teamSquadName", captain);
    };
    bg->setIndex(won);
    iconWin->setVisible(won);
    iconLose->setVisible(!won);
    txtWin->setText(texts.getLang(won ? "win" : "lose"));
    txtWinTimes->setText(won ? texts.getLang("comboo", battle.lc) : "");
    txtVs->setText(texts.getLang("vs"));
    txtTeamName0->setText(side(screen && screen->teamInfo() ? screen->teamInfo()->tmN : "", battle.ldrn));
    txtTeamName1->setText(side(battle.vname, battle.vldrn));
    txtMode->setText(texts.getLang(battle.tp == 1 ? "teamBattleModeC1" : "teamBattleModeC0"));
    txtTime->setText(DateUtil::formatTime(battle.t, 3));
}

} // namespace qm
