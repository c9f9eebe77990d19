#include "battle/protocol/BattleByRoomCommand.h"
#include "config/LanManager.h"
#include "config/race/RaceInfoConfig.h"
#include "config/ServerConfig.h"
#include "config/ZServerConfig.h"
#include "hub/QMGameEngine.h"
#include "loading/RenderSide.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/battle/BattleRelay.h"
#include "mvc/models/battle/joinBattle.h"
#include "mvc/models/battle/leaveAllElse.h"
#include "mvc/models/battle/leaveLobby.h"
#include "mvc/models/ladder/LadderProxy.h"
#include "mvc/models/Notices.h"
#include "mvc/models/race/RaceProxy.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/models/ServerReply.h"
#include "mvc/models/team/TeamProxy.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/BattleObjects.h"
#include "zgamenet/logicServerData/BattleStart.h"
#include "zgamenet/logicServerData/Competition.h"
#include "zgamenet/logicServerData/RaceStateContants.h"
#include "zgamenet/logicServerData/Root.h"

// From the server's call to take part in a competition, through the rounds, and back to the competition screen.
namespace qm {

/// Names the step in progress for error statistics.
static void enter(const std::string& step) { ZNetManager::s().ServerMsgStackInfo = "RaceProxy." + step; }

// --- The answer to the call --------------------------------------------------------------------------------------

void RaceProxy::participateCompetition(int32_t id, int32_t r) {
    if (r != 0) {
        accepted = id;
        leaveAllElse(Accepted::COMPETITION);
    }
    const auto answer = make<IfPcpCmp>();
    answer->cID = id;
    answer->r = r;
    tellServer(answer);
}

void RaceProxy::stopOtherBattles() {
    roomProxy()->removeDispatch();
    ladderProxy()->removeDispatch();
    teamProxy()->removeServerHandler();
}

void RaceProxy::raceWaitState() {
    // A battle without a server, such as a challenge, is left at once.
    if (RenderSide::s().thread->inBattle) BattleByRoomCommand::instance().disposeBattle();
    stopOtherBattles();
    closeLobby();
    sendNotification(Names::SHOW_RACE_WAITING_BATTLE);
}

/// If the battle is undecided, asks the server to let the player out; the proxy of that kind of battle (`RoomProxy`,
/// `LadderProxy` or `TeamProxy`) handles the answer. Leaves a decided or still loading battle at once. If the battle
/// was loading, also tells the server that the player leaves.
void RaceProxy::inBattleGoRace() {
    const IRenderThread& render = *RenderSide::s().thread;
    inRaceBegin = render.inBattleWithoutWinLoose;
    if (inRaceBegin || !render.inBattle) ZNetManager::instance().notifyServer("QuitLadderBattle");
    if (inRaceBegin) return;
    ZNetManager::instance().exitLadderBattle();
    BattleByRoomCommand::instance().disposeBattle();
    stopOtherBattles();
    sendNotification(Names::OTHER_BATTLE_EXIT_SUCCESSED);
    sendNotification(Names::SHOW_RACE_WAITING_BATTLE);
}

void RaceProxy::cancelCompetition(const Ref<CCmp>& result) {
    // The competition is cancelled: a player who is still leaving a battle for it returns to that battle's room or
    // match screen.
    if (result->cID == RaceStateContants::cID()) inRaceBegin = false;
    if (result->cID == accepted) {
        sendNotification(Names::DISPOSE_RACE_WAITING_BATTLE);
        goRaceView();
    }
    if (const Ref<RaceInfoVO> race = RaceInfoConfig::getVO(toText(result->cID))) {
        PlayerVO& player = *QMGameEngine::s().chaPlayer;
        if (race->gb != 0) player.gold += race->gb;
        else player.realMoney += race->gs;
    }
    sendNotification(Names::RACE_CANCELED, result);
}

// --- Into a round ------------------------------------------------------------------------------------------------

void RaceProxy::waitRaceBattleInfo(const Ref<JnCtBI>& result) {
    enter("JnCtBI");
    // After a restart, for example, the client doesn't know that the player accepted the call. Whatever he has begun
    // since then ends here.
    if (accepted == 0) {
        raceWaitState();
        leaveAllElse(Accepted::COMPETITION);
    }
    forgetElimination();
    const auto joins = [this] {
        showBusy();
        ZNetManager::instance().registerServerNotifyHandler(bind(this, &RaceProxy::beginGame));
    };
    const auto failed = [this] {
        sendNotification(Names::DISPOSE_RACE_WAITING_BATTLE);
        goRaceView();
        sendNotification(Names::DISPOSE_AUTO_ENTER_VIEW);
        refuse("start_game_error");
    };
    joinBattle(ZServerConfig::getBattleServerChannelUrls(result->x), result->a, guarded(this, joins),
               guarded(this, failed));
}

void RaceProxy::begin(const LdBgnRe& begins) {
    closeBusy();
    fillRoom(begins, [this](const LdBgnReI& record) { setPlayer(record); });
    RoomVO& room = *roomProxy()->room;
    room.cCmp = begins.ri->cCmp;
    room.cRound = begins.ri->cRound;
    const Ref<RaceInfoVO> race = RaceInfoConfig::getVO(toText(begins.ri->cID));
    room.name = race ? race->mc : "";
    room.matchType = begins.mT;
    room.fightType = RoomVO::RACE;
    sendNotification(Names::START_RACE_GAME);
}

void RaceProxy::setPlayer(const LdBgnReI& record) {
    const Ref<PlayerBattleVO> player = participant(record);
    if (record.pks.none()) player->adornments = {};
    roomProxy()->players.push(toText(record.bID), player);
}

// --- In it -------------------------------------------------------------------------------------------------------

/// Handles all messages of the battle's server from the join on.
void RaceProxy::beginGame(const Value& message) {
    if (const auto entered = message.as<JnLdBRe>(); entered && !entered->s) return failToJoin();
    if (const auto begins = message.as<LdBgnRe>()) {
        begin(*begins);
    } else if (const auto quit = message.as<LdQBtl>()) {
        left(*quit);
    } else if (message.is<LdQBtlF>()) {
        enter("LdQBtlF");
        showToast("race_quitbtl_fail");
    } else if (const auto joined = message.as<LdBgnReB>()) {
        const LdBgnReI& record = *joined->inf;
        setPlayer(record);
        joinLate(record, ZServerConfig::getNewNickNameWithStateServerPrefix(
                             ServerConfig::getStateServerId(record.pID->aid), record.n));
    } else if (message.is<BattleOver>()) {
        battleOver();
    } else if (const auto out = message.as<CompetitionEliminateBattle>()) {
        eliminate(out);
    }
    relayToLogic(message);
}

void RaceProxy::left(const LdQBtl& message) {
    // Players who leave are removed from the list in match types up to this one: 0 (single) and 1 (team).
    constexpr int32_t team = 1;
    enter("LdQBtl");
    if (message.bid == QMGameEngine::s().chaPlayer->bID) {
        accepted = 0;
        ZNetManager::instance().exitLadderBattle();
        enter("LdQBtl.disposeBattle");
        BattleByRoomCommand::instance().disposeBattle();
        enter("LdQBtl.goMatchView");
        return goRaceView();
    }
    const Ref<RoomProxy> rooms = roomProxy();
    const std::string id = toText(message.bid);
    if (const Ref<PlayerBattleVO> other = rooms->players.getValue(id)) {
        std::string present;
        for (const std::string& key : rooms->players.keys()) present += key + ",";
        enter("LdQBtl.GET_SYS_MSG." + present);
        showChatLine(other->player->name + text("leave_battle"));
    }
    enter("LdQBtl.removePlayer");
    BattleByRoomCommand::instance().removePlayer(message.bid);
    enter("LdQBtl.playersremove");
    if (rooms->room->matchType >= 0 && rooms->room->matchType <= team) rooms->players.remove(id);
}

void RaceProxy::battleOver() {
    constexpr int32_t waiting = 1;
    forgetElimination(); // the battle's result shows instead
    if (const Ref<RoomVO>& room = roomProxy()->room) room->mode->roomState = waiting;
    BattleByRoomCommand::instance().backRaceView(); // does nothing unless the battle is still loading
}

/// Lets an eliminated player watch the battle for 15 s more, then takes him out of it and shows his result.
void RaceProxy::eliminate(const Ref<CompetitionEliminateBattle>& result) {
    constexpr int64_t grace = 15'000; // ms
    if (result->bid != QMGameEngine::s().chaPlayer->bID) return;
    forgetElimination();
    _timeOutId = EventLoop::current().after(grace, guarded(this, [this, result] {
                                                _timeOutId = 0;
                                                ZNetManager::instance().exitLadderBattle();
                                                BattleByRoomCommand::instance().disposeBattle();
                                                ZNetManager::instance().removeServerNotifyHandler(
                                                    bind(this, &RaceProxy::beginGame));
                                                sendNotification(Names::SHOW_RACE_RESULT_VIEW);
                                                sendNotification(Names::RACE_ELIMINATE, result);
                                            }));
}
void RaceProxy::forgetElimination() { EventLoop::current().cancel(std::exchange(_timeOutId, 0)); }

// --- Back --------------------------------------------------------------------------------------------------------

void RaceProxy::goRaceView() {
    forgetElimination();
    ZNetManager::instance().removeServerNotifyHandler(bind(this, &RaceProxy::beginGame));
    sendNotifications({Names::SHOW_CONTAINER_VIEW, Names::SHOW_FANDC_VIEW, Names::MOBILE_SHOW_TOPMENU_VIEW,
                       Names::DISPOSE_BATTLE_TALK_VIEW, Names::SHOW_TALK_VIEW, Names::SHOW_RACE_VIEW,
                       Names::SHOW_FRIEND_VIEW});
}

void RaceProxy::leaveRace() {
    sendNotification(Names::DISPOSE_RACE_VIEW);
    sendNotification(Names::SHOW_CHANNEL_SELECT);
}

} // namespace qm
