/*
 * Takes the player from his room into a battle and back, driven mainly by server messages that
 * each handler picks out by type. Before a battle, enterBattle() moves the room's list to
 * `roomPlayers`, which frees `players` for the participants that beginGame() and
 * broadCastBeginBattle() add. exitBattle() drops those and moves the room's list back.
 * `roomList()` follows `inBattle_`, so it finds the room's entries in both phases. When a battle
 * is left or over, standDown() resets the status of the players concerned.
 */
#include "battle/protocol/BattleByRoomCommand.h"
#include "config/LanManager.h"
#include "config/ServerConfig.h"
#include "constants/ProtocolConstants.h"
#include "constants/SceneStateConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/battle/joinBattle.h"
#include "mvc/models/Notices.h"
#include "mvc/models/race/RaceProxy.h"
#include "mvc/models/room/RoomMessage.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/models/ServerReply.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/BattleStart.h"
#include "zgamenet/logicServerData/Room.h"

// The way from the room into its battle and back.
namespace qm {

static constexpr int32_t WAITING = 1, RUNNING = 2; // states of a room
static constexpr int32_t ENTERING = 3;             // status of a player who is joining a running battle

// --- Into the battle ---------------------------------------------------------------------------------------------

void RoomProxy::startGame() { ZNetManager::instance().notifyServer(servletOf<BeginBattle>()); }
void RoomProxy::joinBattle() {
    if (!isJoining()) ZNetManager::instance().notifyServer("PlayerJoinBattle");
}

// The entries change lists under the same keys, and `from` ends up empty. `to` is not emptied
// first, so exitBattle() has to do that itself.
static void moveAll(RoomProxy::Players& from, RoomProxy::Players& to) {
    for (const std::string& key : from.keys()) to.push(key, from.getValue(key));
    from.removeAll();
}

void RoomProxy::enterBattle() {
    // Without a room there is no list to keep. A second call must not get through either: it would
    // move the battle's participants in among the room's players.
    if (!hasLists_ || inBattle_) return;
    inBattle_ = true;
    moveAll(players, roomPlayers);
}

void RoomProxy::exitBattle() {
    sendNotification(Names::DISPOSE_RENAME_INBATTLE);
    if (!hasLists_ || !inBattle_) return;
    inBattle_ = false;
    // The participants have to go before the room's list returns, or both would be mixed in
    // `players`.
    players.removeAll();
    moveAll(roomPlayers, players);
}

void RoomProxy::startGameRe(const Value& message) {
    if (auto refused = take<BeginBattleReF>(message)) {
        if (refused->rlt == ProtocolConstants::FAIL) refuse("start_game_error");
    } else if (auto begins = take<BeginBattleReB>(message); begins && begins->rlt == ProtocolConstants::BATTLE_BEGIN) {
        for (const Ref<PState>& state : begins->pss.items())
            if (auto entry = roomList().getValue(toText(state->bID))) entry->status = state->pp;
        // During a battle the statuses above are still taken over, but the room's state and screen
        // are left alone.
        if (inBattle_) return;
        room->mode->roomState = RUNNING;
        sendNotification(Names::OTHER_START_GAME);
        if (SceneStateConstants::fuState() == 0) sendNotification(Names::UPDATE_ROOM_LIST);
    }
}

void RoomProxy::joinBattleF(const Value& message) {
    constexpr int32_t limit = 1;
    auto refused = take<JoinBattleReF>(message);
    if (!refused) return;
    sendNotification(Names::DISPOSE_AUTO_ENTER_VIEW);
    refuse(refused->rlt == limit ? "j_shr_limit" : "start_game_error");
}

void RoomProxy::joinBattleB(const Value& message) {
    auto joined = take<JoinBattlReB>(message);
    if (!joined) return;
    auto entry = roomList().getValue(toText(joined->bid));
    if (!entry) throw Error("There is no such player in room.");
    entry->status = ENTERING;
    if (!inBattle_) sendNotification(Names::UPDATE_ROOM_LIST);
}

void RoomProxy::waitRoomBattleInfo(const Value& message) {
    auto notice = take<JoinRoomBattleInfo>(message);
    if (!notice) return;
    const auto& channels = ServerConfig::s().channel_server_urls;
    const ZNetManager::Callback refused = guarded(this, [] {
        sendNotification(Names::DISPOSE_AUTO_ENTER_VIEW);
        refuse("start_game_error");
    });
    // A negative id counts as 0, so -1 picks the first channel. With an empty list, 0 is already
    // too large and the call ends in `refused`.
    const auto channel = static_cast<size_t>(std::max(ServerConfig::s().battleZServerId, 0));
    if (channel >= channels.size()) return refused();
    // `qm::` is needed because the member joinBattle() hides the free function of that name.
    qm::joinBattle(channels[channel], notice->a, {}, refused);
}

void RoomProxy::beginGame(const Value& message) {
    auto begins = take<LdBgnRe>(message);
    if (!begins) return;
    sendNotification(Names::DISPOSE_AUTO_ENTER_VIEW);
    closeBusy();
    fillRoom(*begins, [this](const LdBgnReI& record) { addBattlePlayer(record); });
    sendNotification(Names::START_GAME);
}

// Writes to `players`, not to `roomList()`, so while `inBattle_` is set the room's own list in
// `roomPlayers` stays untouched.
void RoomProxy::addBattlePlayer(const LdBgnReI& record) { players.push(toText(record.bID), participant(record)); }

void RoomProxy::broadCastBeginBattle(const Value& message) {
    auto joined = take<LdBgnReB>(message);
    if (!joined) return;
    addBattlePlayer(*joined->inf);
    take<LdBgnReB>(message, "LdBgnReB.AddPlayer");
    joinLate(*joined->inf, joined->inf->n);
}

// --- Out of the battle -------------------------------------------------------------------------------------------

static void standDown(const Ref<PlayerBattleVO>& entry) {
    // Back in the room the host counts as ready, while the others have to get ready again. A null
    // entry is ignored, so callers can pass the result of a lookup directly.
    if (entry) entry->status = entry->isHost ? PlayerBattleVO::PREPARED : PlayerBattleVO::UNPREPARED;
}

void RoomProxy::quitBattle(const Value& message) {
    if (auto quit = take<LdQBtl>(message)) {
        if (isSelf(quit->bid)) ownQuit();
        else otherQuit(quit->bid);
    } else if (take<LdQBtlF>(message)) {
        debugLine("the server refuses to let the player out of the battle");
    } else if (auto back = take<QuitBattle>(message, "QBtl")) {
        standDown(roomList().getValue(toText(back->bID)));
        if (!inBattle_) sendNotification(Names::UPDATE_ROOM_LIST);
    }
}

void RoomProxy::ownQuit() {
    ZNetManager::instance().exitLadderBattle();
    // Makes checkWeapons() ask for the check of broken weapons when the room's screen opens again,
    // although `isInRoom` is set by then.
    quitFromBattle = true;
    standDown(self(players));
    BattleByRoomCommand::instance().disposeBattle();
    // Reads the flag and clears it in one step, so that a later quit takes the ordinary way below.
    // After removeDispatch(), server messages no longer reach dispatchController() until
    // regDispatch() is called again.
    if (const auto race = raceProxy(); race && std::exchange(race->inRaceBegin, false)) {
        removeDispatch();
        sendNotification(Names::OTHER_BATTLE_EXIT_SUCCESSED);
        return sendNotification(Names::SHOW_RACE_WAITING_BATTLE);
    }
    sendNotifications(
        {Names::SHOW_CONTAINER_VIEW, Names::MOBILE_SHOW_TOPMENU_VIEW, Names::MOBILE_SHOW_PLAYERLIST_VIEW});
}

void RoomProxy::otherQuit(int32_t bid) {
    const Ref<PlayerBattleVO> entry = players.getValue(toText(bid));
    if (!entry) return;
    showChatLine(entry->player->name + text("leave_battle"));
    standDown(entry);
    BattleByRoomCommand::instance().removePlayer(bid);
}

void RoomProxy::battleOver(const Value& message) {
    if (take<BattleOver>(message)) {
        room->mode->roomState = WAITING;
        // Both lists are reset: in a battle, `players` holds the participants and `roomPlayers`
        // the entries that exitBattle() will bring back.
        for (const Players* list : {&players, &roomPlayers})
            for (const Ref<PlayerBattleVO>& entry : list->getArray()) standDown(entry);
        BattleByRoomCommand::instance().backHome();
    } else if (message.is<RoomBattleOver>()) {
        room->mode->roomState = WAITING;
        const Ref<PlayerBattleVO> own = self(players);
        // Decided before the loop, because standDown() overwrites the status that is tested here.
        const bool shows = own && own->status < PlayerBattleVO::INBATTLE && SceneStateConstants::fuState() == 0;
        for (const Ref<PlayerBattleVO>& entry : players.getArray()) standDown(entry);
        if (shows) sendNotification(Names::UPDATE_ROOM_LIST);
    }
}

} // namespace qm
