#include "battle/protocol/BattleByRoomCommand.h"
#include "config/LanManager.h"
#include "config/ZServerConfig.h"
#include "constants/SceneStateConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/battle/BattleRelay.h"
#include "mvc/models/battle/joinBattle.h"
#include "mvc/models/battle/startBattle.h"
#include "mvc/models/race/RaceProxy.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/models/ScreenSide.h"
#include "mvc/models/team/askClan.h"
#include "mvc/models/team/SquadSize.h"
#include "mvc/models/team/TeamProxy.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/BattleObjects.h"
#include "zgamenet/logicServerData/BattleStart.h"
#include "zgamenet/logicServerData/Root.h"

// From a squad's search to its battle against another clan's, and back into its room.
namespace qm {

// --- The search --------------------------------------------------------------------------------------------------

void TeamProxy::squadBeginMatch(const Callback<Ref<BgSdMtR>>& callback) {
    ZNetManager::instance().registerServerNotifyHandler(bind(this, &TeamProxy::waitBattleInfo));
    askClan<BgSdMtR>(callback);
}
void TeamProxy::cancelTeamMatch(const Callback<Ref<ClSdMtR>>& callback) { askClan<ClSdMtR>(callback); }

// --- Into the battle ---------------------------------------------------------------------------------------------

void TeamProxy::waitBattleInfo(const Value& message) {
    if (!message.is<JnBTBI>()) return;
    teamBattleInfo = message.as<JnBTBI>();
    join(*teamBattleInfo, [] { refuse("start_game_error"); });
}

void TeamProxy::join(const JnBTBI& battle, const Function<void(bool)>& onFail) {
    const auto failed = guarded(this, [this, onFail](bool reached) {
        removeServerHandler();
        onFail(reached);
        endSearch();
    });
    joinBattle(ZServerConfig::getBattleServerChannelUrls(battle.x), battle.a,
               guarded(this,
                       [this] {
                           showBusy();
                           ZNetManager::instance().registerServerNotifyHandler(bind(this, &TeamProxy::beginGame));
                       }),
               failed);
}

/// Reopens the squad's room, which would otherwise go on showing the search, with the menu locked.
void TeamProxy::endSearch() {
    using Scenes = SceneStateConstants;
    if (Scenes::state() != Scenes::TEAM_BATTLE_ROOM_STATE) return;
    for (const Ref<SdMBcIf>& one : _squadPlayers.items()) one->st = 0;
    sendNotification(Names::DISPOSE_TEAM_BATTLE_ROOM_VIEW);
    sendNotification(Names::MENU_STATUS, false);
    returnSquad();
}

/// Handles all messages of the battle's server from the join on.
void TeamProxy::beginGame(const Value& message) {
    if (message.is<LdBgnRe>()) {
        begin(*message.as<LdBgnRe>());
    } else if (message.is<BattleOver>()) {
        BattleByRoomCommand::instance().backTeamSquad(); // does nothing unless the battle is still loading
    } else if (const auto joined = message.as<LdBgnReB>()) {
        setPlayer(*joined->inf);
        joinLate(*joined->inf, joined->inf->n);
    } else if (const auto gone = message.as<LvSdBc>()) {
        removeMember(*gone);
    } else {
        exitGame(message);
    }
    relayToLogic(message);
}

void TeamProxy::begin(const LdBgnRe& begins) {
    for (const Ref<SdMBcIf>& one : _squadPlayers.items()) one->st = 0;
    closeBusy();
    fillRoom(begins, [this](const LdBgnReI& record) { setPlayer(record); });
    RoomVO& room = *roomProxy()->room;
    room.matchType = begins.mT;
    room.fightType = RoomVO::TEAM_BATTLE;
    room.mode->modeId = begins.ri->mId;
    // The squad's screen starts the battle. Without a squad, or in the mobile lobby, which lacks that screen, a player
    // can only return to an unfinished battle, which goes on at once.
    if (isInSquad() && hasScreen("UITeamMediator")) sendNotification(Names::START_TEAM_GAME);
    else startBattle();
}

void TeamProxy::setPlayer(const LdBgnReI& record) {
    const Ref<PlayerBattleVO> player = participant(record);
    if (record.pks.none()) player->adornments = {};
    roomProxy()->players.push(toText(record.bID), player);
}

// --- Out of it ---------------------------------------------------------------------------------------------------

void TeamProxy::exitGame(const Value& message) {
    if (const auto gone = message.as<LdQBtl>()) left(*gone);
    else if (message.is<LdQBtlF>()) showToast("race_quitbtl_fail");
}

void TeamProxy::left(const LdQBtl& message) {
    // Players who leave are removed from the list in match types up to this one: 0 (single) and 1 (team).
    constexpr int32_t lastingMatch = 1;
    if (message.bid == QMGameEngine::s().chaPlayer->bID) {
        ZNetManager::instance().exitLadderBattle();
        BattleByRoomCommand::instance().disposeBattle();
        endSearch(); // the squad's room is still open if the battle hadn't begun
        if (!std::exchange(raceProxy()->inRaceBegin, false)) return goTeamSquadView();
        removeServerHandler();
        sendNotification(Names::OTHER_BATTLE_EXIT_SUCCESSED);
        return sendNotification(Names::SHOW_RACE_WAITING_BATTLE);
    }
    RoomProxy& rooms = *roomProxy();
    const std::string id = toText(message.bid);
    const Ref<PlayerBattleVO> other = rooms.players.getValue(id);
    if (!other) return;
    notReady(other->player->account);
    showChatLine(other->player->name + text("leave_battle"));
    BattleByRoomCommand::instance().removePlayer(message.bid);
    if (rooms.room->matchType >= 0 && rooms.room->matchType <= lastingMatch) rooms.players.remove(id);
}

void TeamProxy::removeServerHandler() {
    ZNetManager::instance().removeServerNotifyHandler(bind(this, &TeamProxy::beginGame));
}

void TeamProxy::goTeamSquadView() {
    removeServerHandler();
    if (!hasScreen("UITeamMediator")) return sendNotification(Names::MOBILE_SHOW_HOME_VIEW);
    sendNotifications({Names::SHOW_CONTAINER_VIEW, Names::SHOW_FANDC_VIEW, Names::MOBILE_SHOW_TOPMENU_VIEW,
                       Names::DISPOSE_BATTLE_TALK_VIEW, Names::RETURN_TEAM_BATTLE_ROOM_VIEW, Names::SHOW_TALK_VIEW,
                       Names::SHOW_FRIEND_VIEW});
}

// --- An unfinished battle ----------------------------------------------------------------------------------------

static void answer(bool goesOn) {
    const auto reply = make<ReconnectLadderBattleResponse>();
    reply->f = goesOn;
    tellServer(reply);
}

void TeamProxy::continueLastBattle(const Ref<JnBTBI>& battle) {
    teamBattleInfo = battle;
    ZNetManager::instance().registerServerNotifyHandler(bind(this, &TeamProxy::resumed));
    answer(true);
}
void TeamProxy::ignoreLastBattle() { answer(false); }

/// Handles two replies to `continueLastBattle`: first the squad, whose room opens behind the battle, then whether the
/// server lets the player in.
void TeamProxy::resumed(const Value& message) {
    if (const auto squad = message.as<JsdR>()) {
        // After a restart, the player hasn't chosen a squad size yet.
        if (squad->tp > 0) ChosenSquadSize::s().type = squadSizeOf(squad->tp);
        keep(*squad);
        return sendNotification(Names::SHOW_TEAM_BATTLE_ROOM_VIEW, message);
    }
    const auto reply = message.as<ReconnectLadderBattleResponse>();
    if (!reply) return;
    ZNetManager::instance().removeServerNotifyHandler(bind(this, &TeamProxy::resumed));
    if (reply->f)
        return join(*teamBattleInfo, [](bool reached) {
            closeBusy();
            sendNotification(Names::SHOW_TIP_VIEW, reached ? "进入军团战斗失败" : text("start_game_error"));
            lockLobby(false);
        });
    lockLobby(false);
    sendNotification(Names::DISPOSE_LAST_BATTLE_VIEW);
    sendNotification(Names::SHOW_LAST_BATTLE_FAIL_VIEW);
    closeBusy();
}

} // namespace qm
