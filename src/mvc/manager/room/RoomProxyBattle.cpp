/*
 * Swaps the player lists between room and battle, and hands server messages to the room's
 * handlers. regHandlers fills the shared list in s().methods and registers dispatchController with
 * the network manager; a message then goes through that list, and the handlers pick theirs by
 * type. During a battle roomPlayers keeps the room's players, until exitBattle puts them back into
 * players.
 */
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/manager/Notices.h"
#include "mvc/manager/ServerReply.h"
#include "mvc/manager/room/RoomProxy.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Room.h"

// The way from the room into its battle and back, and the relay between server, room and logic worker.
namespace qm {

using Names = ApplicationConstants;

// --- Into the battle ---------------------------------------------------------------------------------------------

void RoomProxy::startGame() { ZNetManager::instance().notifyServer(servletOf<BeginBattle>()); }
void RoomProxy::joinBattle() { ZNetManager::instance().notifyServer("PlayerJoinBattle"); }

// Adds to the target without emptying it, so exitBattle clears players first; the source ends up
// empty.
static void moveAll(RoomProxy::Players& from, RoomProxy::Players& to) {
    for (const std::string& key : from.keys()) to.push(key, from.getValue(key));
    from.removeAll();
}

void RoomProxy::enterBattle() {
    // Without the inBattle_ test a second call would move the battle's players in among the room's
    // kept ones.
    if (!hasLists_ || inBattle_) return;
    inBattle_ = true;
    moveAll(players, roomPlayers);
}

void RoomProxy::exitBattle() {
    sendNotification(Names::DISPOSE_RENAME_INBATTLE);
    if (!hasLists_ || !inBattle_) return;
    inBattle_ = false;
    // Drops the battle's players, or they would mix with the room's that come back.
    players.removeAll();
    moveAll(roomPlayers, players);
}

// No battle begins yet: a refusal is all that comes of it.
void RoomProxy::startGameRe(const Value& message) {
    if (message.is<BeginBattleReF>() && message.as<BeginBattleReF>()->rlt == 0) refuse("start_game_error");
}
void RoomProxy::joinBattleF(const Value& message) {
    // Unlike startGameRe, this takes any JoinBattleReF as a refusal: rlt 1 gives j_shr_limit,
    // other values, 0 included, give start_game_error.
    constexpr int32_t limit = 1;
    if (!message.is<JoinBattleReF>()) return;
    sendNotification(Names::DISPOSE_AUTO_ENTER_VIEW);
    refuse(message.as<JoinBattleReF>()->rlt == limit ? "j_shr_limit" : "start_game_error");
}
void RoomProxy::joinBattleB(const Value&) {}
void RoomProxy::quitBattle(const Value&) {}
void RoomProxy::battleOver(const Value&) {}
void RoomProxy::waitRoomBattleInfo(const Value&) {}
void RoomProxy::beginGame(const Value&) {}
void RoomProxy::broadCastBeginBattle(const Value&) {}

// --- The relay ---------------------------------------------------------------------------------------------------

void RoomProxy::regHandlers() {
    for (auto handler :
         {&RoomProxy::setRoomInfo, &RoomProxy::readyResult, &RoomProxy::setTeam, &RoomProxy::startGameRe,
          &RoomProxy::getBroadCastInfo, &RoomProxy::kickPlayerResult, &RoomProxy::leaveResult, &RoomProxy::joinBattleB,
          &RoomProxy::joinBattleF, &RoomProxy::quitBattle, &RoomProxy::battleOver, &RoomProxy::waitRoomBattleInfo,
          &RoomProxy::beginGame, &RoomProxy::broadCastBeginBattle})
        register_(bind(this, handler));
    ZNetManager::instance().registerServerNotifyHandler(bind(this, &RoomProxy::readyFail));
    regDispatch();
}

void RoomProxy::removeHandlers() {
    // The dispatcher is taken off first, then the list is emptied of every method in it, whoever
    // added it.
    removeDispatch();
    s().methods.clear();
}

void RoomProxy::dispatchController(const Value& data) {
    // Set before the handlers run; one that uses take puts its own message's name there instead.
    ZNetManager::s().ServerMsgStackInfo = "RoomProxyDispatchController";
    s().methods.call(data);
}

void RoomProxy::regDispatch() {
    ZNetManager::instance().registerServerNotifyHandler(bind(this, &RoomProxy::dispatchController));
}
void RoomProxy::removeDispatch() {
    // Binds anew, so the removal relies on the same object and method counting as the same
    // handler.
    ZNetManager::instance().removeServerNotifyHandler(bind(this, &RoomProxy::dispatchController));
}

void RoomProxy::register_(const Function<void(const Value&)>& method) { s().methods.add(method); }
void RoomProxy::remove(const Function<void(const Value&)>& f) { s().methods.remove(f); }

void RoomProxy::rename(const std::string& n) {
    sendNotification(Names::DISPOSE_RENAME_INBATTLE);
    Ref<PCN> request = make<PCN>();
    request->newname = n;
    tellServer(request);
}

} // namespace qm
