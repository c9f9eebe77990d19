/*
 * Leads from the end of a battle back to the lobby's screens, with one way for ordinary battles
 * and one for challenges. `showResult` completes the result rows with the room's mode and, in
 * personal modes, the own win or loss. It then packs them into one body for the result screen that
 * fits the room's fight type, and leaves the battle's server. `showChallengeResult` books the
 * reward on the player model, reopens the lobby and empties the room model, so it must be the last
 * user of that room.
 */
#include "mvc/models/battle/ResultCommand.h"

#include "constants/GameStateConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/Notices.h"
#include "mvc/models/result/ResultProxy.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/models/ScreenSide.h"
#include "mvc/models/team/TeamProxy.h"
#include "mvc/vo/BattleResultVo.h"
#include "mvc/vo/challenge/ChallengeLevel.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomMode.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/core/PerWorker.h"
#include "zgamenet/logicServerData/Challenge.h"
#include "zgamenet/ZNetManager.h"

namespace qm {

ResultCommand& ResultCommand::instance() { return perWorker<ResultCommand>(); }

// Finds the player's row by his broadcast ID. The result is empty if he has none, so callers must
// test it.
static Ref<BattleResultVo> ownRow(const List<Ref<BattleResultVo>>& results) {
    const std::string own = ZNetManager::instance().selfBroadcastID();
    for (const Ref<BattleResultVo>& row : results.items())
        if (row->bid == own) return row;
    return {};
}

void ResultCommand::showResult(const List<Ref<BattleResultVo>>& results, int32_t t1, int32_t t2) {
    debugLine("show battle results!");
    // Ends the `BattleState` that `leaveLobby` set. While that lasts, `ChatProxy::onTimer` shows
    // no system lines.
    QMGameEngine::s().gameState = GameStateConstants::ModuleState;
    const Ref<RoomVO>& room = roomProxy()->room;
    const int32_t mode = room ? room->mode->modeId : 0;
    if (room)
        for (const Ref<BattleResultVo>& row : results.items()) {
            row->modeName = room->mode->modeName();
            row->modeId = mode;
        }
    const Ref<BattleResultVo> own = ownRow(results);
    // With `t1` = 12, a player with 12 kills wins and one with 11 loses. If nobody has scored,
    // `t1` is 0 and the player loses, although his count equals it. The flags of the other rows
    // stay as they came.
    if (own && RoomSetVO::isPersonal(mode)) // without teams, all who share the most kills (`t1`) win
        own->resultFlag = own->killCount == t1 && t1 > 0 ? BattleResultVo::WIN : BattleResultVo::LOSE;

    const Value body = Value::record({{"results", toBody(results)}, {"t1", t1}, {"t2", t2}});
    sendNotification(Names::DISPOSE_BATTLE_TALK_VIEW);
    sendNotification(Names::DISPOSE_SET_VIEW);
    const int32_t fight = room ? room->fightType : 0;
    // Each branch opens its screen before it sends the data, so that there is a screen to receive
    // them.
    if (fight == RoomVO::LADDER) {
        sendNotification(Names::SHOW_LADDER_RESULT_VIEW);
        sendNotification(Names::INIT_LADDER_RESULT_DATA, body);
    } else if (fight == RoomVO::RACE) {
        sendNotification(Names::SHOW_RACE_RESULT_VIEW);
        sendNotification(Names::INIT_RACE_RESULT_DATA, body);
    } else {
        sendNotification(Names::SHOW_RESULT_VIEW);
        sendNotification(Names::INIT_BATTLE_RESULT_DATA, body);
        if (fight == RoomVO::TEAM_BATTLE) countClanWin();
        else if (mode == RoomMode::SURVIVAL && own && own->resultFlag == BattleResultVo::WIN && own->boxType != 0)
            sendNotification(Names::SHOW_SURVIVALBOX_VIEW, own);
    }
    // Undoes the `joinLadderBattle` of `joinBattle`, whatever the fight type was: requests go to
    // the lobby's server again.
    ZNetManager::instance().exitLadderBattle();
    sendNotification(Names::SHOW_ONLINE_TIME_TIP);
}

// Keeps the clan's count of wins in a row: after 3, a win makes it 4, and any other result sets it
// back to 0. Without an own row or a clan nothing changes.
void ResultCommand::countClanWin() const {
    const Ref<BattleResultVo>& own = resultProxy()->selfBattleVo();
    const Ref<TeamProxy> clan = teamProxy();
    if (own && clan) clan->lc = own->resultFlag == BattleResultVo::WIN ? clan->lc + 1 : 0;
}

void ResultCommand::showChallengeResult(const Ref<ChallengeLevel>& challenge, const Ref<ChlgEndR>& result) {
    PlayerVO& player = *QMGameEngine::s().chaPlayer;
    player.gold += result->gold;
    player.exp += result->exp;
    // Comes after the experience has been added, so that the level reflects this reward.
    player.execLevelUp();
    const Ref<RoomProxy> rooms = roomProxy();
    rooms->removeDispatch();
    sendNotifications({Names::SHOW_CONTAINER_VIEW, Names::SHOW_FANDC_VIEW, Names::MOBILE_SHOW_TOPMENU_VIEW,
                       Names::SHOW_HALL_ALL, Names::SHOW_CHALLENGE_VIEW});
    // The mediator must exist before the next notification, or nobody would take the result. It is
    // made once and then reused.
    if (!ApplicationFacade::getInstance().hasMediator("UIChallengeResultMediator")) makeChallengeResultMediator();
    sendNotification(Names::SHOW_CHALLENGE_RESULT_VIEW, Value::list({challenge, result}));
    sendNotification(Names::SHOW_TALK_VIEW);
    sendNotification(Names::SHOW_FRIEND_VIEW);
    rooms->players.removeAll();
    // Without a room here, `fillRoom` makes a new one for the next battle on a server instead of
    // overwriting this one.
    rooms->room = nullptr;
}

} // namespace qm
