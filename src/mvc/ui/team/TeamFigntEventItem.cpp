/*
 * Fills one row of the battle history from its record, seen from the own clan's side: side 0 is
 * the own clan, side 1 the opponent.
 */
#include "mvc/ui/team/TeamFigntEventItem.h"

#include "config/LanManager.h"
#include "mvc/ui/team/TeamView2.h"
#include "mvc/ui/UIManager.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/Slice.h"
#include "util/DateUtil.h"
#include "zgamenet/logicServerData/Team.h"

namespace qm {

RECORD_TABLE(TeamFigntEventItem)

void TeamFigntEventItem::setUserData(const Value& record) {
    BaseObject::setUserData(record);
    const TBtlIf& battle = *record.as<TBtlIf>();
    const Ref<TeamView2> screen = UIManager::instance().teamView;
    // Any result but 0 is a win. As an index for the background, false gives 0 (lost) and true
    // gives 1 (won).
    const bool won = battle.rt != 0;
    const auto side = [&](const std::string& clan, const std::string& captain) {
        return clan + "   " + lang("teamSquadName", captain);
    };
    bg->setIndex(won);
    iconWin->setVisible(won);
    iconLose->setVisible(!won);
    txtWin->setText(lang(won ? "win" : "lose"));
    txtWinTimes->setText(won ? lang("comboo", battle.lc) : "");
    txtVs->setText(lang("vs"));
    // The own clan's name is taken from the clan screen; while that has no clan data, the name
    // stays empty and just the captain shows.
    txtTeamName0->setText(side(screen && screen->teamInfo() ? screen->teamInfo()->tmN : "", battle.ldrn));
    txtTeamName1->setText(side(battle.vname, battle.vldrn));
    txtMode->setText(lang(battle.tp == 1 ? "teamBattleModeC1" : "teamBattleModeC0"));
    txtTime->setText(DateUtil::formatTime(battle.t, 3));
}

} // namespace qm
