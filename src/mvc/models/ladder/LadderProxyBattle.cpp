/*
 * Takes a player from a ladder search into the battle it finds and back to the menus. Server
 * messages enter through `dispatchController`, which sends those with an encoded form on to the
 * logic worker and gives the rest to the handlers in `_serverNofityHandlers`. `matchGame` asks for
 * a search, `waitLadderBattleInfo` hears which battle to join, and `beginGame` fills the room
 * model that `RoomProxy` holds. `isMatching`, `teamPlayers` and the room's `matchType` decide how
 * much is dropped afterwards: a lone player loses his room, while a team keeps it. Handlers are
 * registered before the request or event they depend on, and removed once they have done their
 * work.
 */
#include "battle/protocol/BattleByRoomCommand.h"
#include "config/LanManager.h"
#include "config/ServerConfig.h"
#include "config/ZServerConfig.h"
#include "constants/GameStateConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/battle/BattleRelay.h"
#include "mvc/models/battle/joinBattle.h"
#include "mvc/models/ladder/LadderProxy.h"
#include "mvc/models/Notices.h"
#include "mvc/models/race/RaceProxy.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/models/ScreenSide.h"
#include "mvc/models/ServerReply.h"
#include "mvc/vo/ladder/LadderBattleVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "util/DateUtil.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/BattleObjects.h"
#include "zgamenet/logicServerData/BattleStart.h"
#include "zgamenet/logicServerData/CompressUtil.h"
#include "zgamenet/logicServerData/Ladder.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/statistics/Code.h"
#include "zgamenet/statistics/RuntimeDataCollector.h"

// From the search to the battle that it finds, and back. The handler `beginGame` waits for the battle to begin. Then
// `broadCastBeginBattle`, `exitGame` and `battleOver` replace it until the battle has ended.
namespace qm {

/// Names the step in progress for error statistics.
static void enter(const std::string& step) { ZNetManager::s().ServerMsgStackInfo = "LadderProxy." + step; }

/// Returns the message if it is of that class, and names the class as the step in progress; else returns null.
template <class Message>
static Ref<Message> take(const Value& message) {
    if (!message.is<Message>()) return {};
    enter(std::string(Message::describe().name));
    return message.as<Message>();
}

static bool isOwn(int32_t bid) { return QMGameEngine::s().chaPlayer->bID == bid; }

// --- The search --------------------------------------------------------------------------------------------------

void LadderProxy::matchGame(int32_t modeId, int32_t mapId, const Callback<BgMtRe>& callback) {
    // Registered before the request goes out, so that a battle found at once is not missed.
    ZNetManager::instance().registerServerNotifyHandler(bind(this, &LadderProxy::waitLadderBattleInfo));
    const auto request = make<BgMt>();
    request->mo = modeId;
    request->ma = mapId;
    askServer<BgMtRe>(request, guarded(this, [this, callback](BgMtRe& reply) {
                          searchAnswered(reply);
                          callback(Ref<BgMtRe>(&reply));
                      }));
}

// Result 0 starts the search, and 1 to 5 end it with a message. The three texts serve the lower
// codes, while 4 shows the remaining penalty and 5 an alert. A code outside 0 to 5, such as 6,
// leaves `isMatching` as it was.
void LadderProxy::searchAnswered(const BgMtRe& reply) {
    constexpr int32_t begun = 0, penalty = 4, closed = 5;
    if (reply.r == begun) {
        isMatching = true;
        listenAgain();
        // `join` registers this handler again through the callback it gives to `joinBattle`, so
        // one left from before has to go.
        remove(bind(this, &LadderProxy::beginGame));
        return;
    }
    if (reply.r < begun || reply.r > closed) return;
    isMatching = false;
    toastCode(reply.r, {"ladder_team_matchfail", "ladder_team_noenoughp", "ladder_team_noprepare"});
    if (reply.r == penalty) showPenalty(reply.rT);
    else if (reply.r == closed) showAlert("ladderOpenTip1");
}

void LadderProxy::showPenalty(int32_t seconds) { showAlert("ladder_escapenobtl", DateUtil::formatTime(seconds)); }

// Once the player is in a ladder battle this returns without asking the server and without running
// the callback. `endOwnSearch` therefore makes the same test first and tells the player itself.
void LadderProxy::cancelGame(const Function<void(int32_t)>& callback) {
    if (ZNetManager::instance().inLadderBattle()) return;
    askServer<ClMtRe>(servletOf<ClMt>(), {}, guarded(this, [this, callback](ClMtRe& reply) {
                          constexpr int32_t cancelled = 0;
                          // Result 0 clears the flag and takes the listeners down. With any other
                          // result, such as 1, the search counts as still running and the
                          // listeners stay, so a battle that it finds can still be joined.
                          isMatching = reply.r != cancelled;
                          if (!isMatching) {
                              remove(bind(this, &LadderProxy::beginGame));
                              removeDispatch();
                              stopWaiting();
                          }
                          callback(reply.r);
                      }));
}

// Runs the callback at once if nobody is searching or if the search belongs to a team, which is
// not ended here. Otherwise the callback has to wait until the server confirms the cancellation,
// and it does not run at all if that fails.
void LadderProxy::endOwnSearch(const Function<void()>& callback) {
    if (!isMatching || teamPlayers.size() > 0) return callback();
    if (ZNetManager::instance().inLadderBattle()) return refuse("cancelMatchFail");
    cancelGame([callback](int32_t result) {
        constexpr int32_t cancelled = 0;
        if (result != cancelled) return refuse("cancelMatchFail");
        showSearchEnded();
        callback();
    });
}

void LadderProxy::stopWaiting() {
    ZNetManager::instance().removeServerNotifyHandler(bind(this, &LadderProxy::waitLadderBattleInfo));
}

// --- Into the battle ---------------------------------------------------------------------------------------------

void LadderProxy::waitLadderBattleInfo(const Value& message) {
    // The handler is offered other server messages too, so one of another class is passed over and
    // the waiting goes on.
    const auto info = message.as<JoinLadderBattleInfo>();
    if (!info) return;
    ZNetManager::s().ServerMsgStackInfo = "JoinLadderBattleInfo";
    // With `d` set, the server first has to hear that the player goes on with his last battle, as
    // in `continueLastBattle`. Only then does he join.
    if (info->d) {
        answerLastBattle(true);
        listenAgain();
    }
    // One message is enough. If the handler stayed, a second message would start joining again
    // while the first attempt is still under way.
    stopWaiting();
    join(*info, bind(this, &LadderProxy::matchFailed));
}

// `beginGame` is registered only in the callback given to `joinBattle`. What to undo after a
// failure is left to the caller, because a battle just found and a resumed one need different
// steps.
void LadderProxy::join(const JoinLadderBattleInfo& info, const Function<void()>& onFail) {
    joinBattle(ZServerConfig::getBattleServerChannelUrls(info.x), info.a,
               guarded(this, [this] { register_(bind(this, &LadderProxy::beginGame)); }), onFail);
}

/// Ends the search because the battle that it found can't be entered, and unlocks the menu.
void LadderProxy::matchFailed() {
    // A lone player loses the room and the registration of `dispatchController`. A team keeps
    // both, so its members can search again without forming a new team.
    if (teamPlayers.size() == 0) resetSingleGameInfo();
    else removeOtherTeamPlayers();
    showSearchEnded();
    refuse("ladder_matchfail");
}

void LadderProxy::beginGame(const Value& message) {
    const auto begins = take<LdBgnRe>(message);
    if (!begins) return;
    // Clears the three battle handlers that an earlier battle may have left, so that registering
    // them below does not add them twice.
    forgetBattle();
    for (auto handler : {&LadderProxy::broadCastBeginBattle, &LadderProxy::exitGame, &LadderProxy::battleOver})
        register_(bind(this, handler));
    remove(bind(this, &LadderProxy::beginGame));
    fillRoom(*begins, [this](const LdBgnReI& record) { setPlayer(record); });
    RoomVO& room = *roomProxy()->room;
    // `goMatchView` later takes 0 to mean a lone player, so this value decides which screens
    // follow the battle. With an empty team, a server value of 2 is stored as 0.
    room.matchType = teamPlayers.size() > 0 ? begins->mT : 0; // a player who returns after a restart has no team
    // `dispatchController` relays encoded messages only while the room has this type, so it must
    // be set before the game starts.
    room.fightType = RoomVO::LADDER;
    room.mode->modeId = begins->ri->mId;
    sendNotification(Names::START_LADDER_GAME);
}

/// Adds a participant to the room model. A player who comes back has a new battle id, and gets his former place.
void LadderProxy::setPlayer(const LdBgnReI& record) {
    RoomProxy::Players& players = roomProxy()->players;
    const std::string& account = record.pID->aid;
    Ref<PlayerBattleVO> known;
    // The search goes by account, because the battle id may have changed. If the entry has the key
    // "3" and the record brings the id 7, the same entry moves to the key "7". `known` stays null
    // for a newcomer.
    for (const std::string& key : players.keys()) {
        const Ref<PlayerBattleVO> entry = players.getValue(key);
        if (entry->player->account != account) continue;
        known = entry;
        players.updateValueByKey(key, toText(record.bID), entry);
        break;
    }
    const Ref<PlayerBattleVO> entry = participant(record, known);
    entry->player->name =
        ZServerConfig::getNewNickNameWithStateServerPrefix(ServerConfig::getStateServerId(account), record.n);
    // Made anew even for a player who comes back: his kills and deaths are taken from the record
    // and not added to the old ones.
    const auto ladder = entry->ladder = make<LadderBattleVO>();
    ladder->fleeTimes = record.rTs;
    ladder->matchType = record.mT;
    // The time at which this client adds the player, so for a late joiner it is later than the
    // start of the battle.
    ladder->startTime = QMGameEngine::getServerTime();
    ladder->killCnt = record.kC;
    ladder->deadCnt = record.dC;
    players.push(toText(record.bID), entry);
    // Shares the object with the player's own entry, so a change made through either is seen
    // through both.
    if (account == QMGameEngine::s().chaPlayer->account) ladderBattle = ladder;
}

// --- The relay ---------------------------------------------------------------------------------------------------

static std::string nameOf(const Value& message) {
    // Gives a short name for error statistics. An encoded message is named by its first byte,
    // which holds the protocol number: the bytes 12, 0, 5 give "12". Other objects give their
    // class name, and plain values their text.
    if (const Ref<ByteArray> bytes = message.bytes(); bytes && bytes->length() > 0)
        return toText(int32_t(bytes->at(0)));
    return message.object() ? message.typeName() : message.toText();
}

/// Passes the battle's messages to the logic worker, and all others to the handlers. An exception ends only this
/// model's handling of a message: other listeners still get it.
void LadderProxy::dispatchController(const Value& data) {
    ZNetManager::s().ServerMsgStackInfo = NAME;
    // Starts as the plain message, so that an error thrown before or during encoding can still be
    // reported with a name.
    Value coded = data;
    try {
        // This model needs the end of the battle, too, not only the logic worker.
        if (data.is<BattleOver>()) _serverNofityHandlers.call(data);
        coded = CompressUtil::encode(data);
        const Ref<ByteArray> bytes = coded.bytes();
        // No bytes means that the message has no encoded form for the logic worker, so it belongs
        // to the handlers.
        if (!bytes || bytes->length() == 0) return _serverNofityHandlers.call(data);
        const Ref<RoomVO>& room = roomProxy()->room;
        if (!room || room->fightType != RoomVO::LADDER) return; // other kinds of battles have relays of their own
        if (bytes->at(0) == ChangeSide::protocol) BattleByRoomCommand::instance().setNeedChangeSide();
        relayToLogic(coded);
    } catch (const std::exception& error) {
        RuntimeDataCollector::count(Code::LADDER_PROXY_ERROR,
                                    QMGameEngine::getDay() + "." + nameOf(coded) + "." + error.what());
    }
}

void LadderProxy::regDispatch() {
    ZNetManager::instance().registerServerNotifyHandler(bind(this, &LadderProxy::dispatchController));
}
void LadderProxy::removeDispatch() {
    ZNetManager::instance().removeServerNotifyHandler(bind(this, &LadderProxy::dispatchController));
}
/// Registers for the server's messages anew, so that all other listeners get them first.
void LadderProxy::listenAgain() {
    // Removing first also replaces the present registration instead of adding a second one, which
    // would handle each message twice.
    removeDispatch();
    regDispatch();
}
// `dispatchController` calls this list, so a handler added here hears nothing until `regDispatch`
// or `listenAgain` has run.
void LadderProxy::register_(const Function<void(const Value&)>& method) { _serverNofityHandlers.add(method); }
// Callers pass a fresh `bind` of the same object and method, so the removal depends on the two
// comparing equal.
void LadderProxy::remove(const Function<void(const Value&)>& f) { _serverNofityHandlers.remove(f); }

// --- In the battle -----------------------------------------------------------------------------------------------

void LadderProxy::broadCastBeginBattle(const Value& message) {
    const auto joined = take<LdBgnReB>(message);
    if (!joined) return;
    // The room model must know the player before `joinLate` brings him into the running battle.
    setPlayer(*joined->inf);
    enter("LdBgnReB.AddPlayer");
    joinLate(*joined->inf, joined->inf->n);
}

void LadderProxy::exitGame(const Value& message) {
    if (const auto quit = take<LdQBtl>(message)) {
        if (isOwn(quit->bid)) ownExit();
        else otherExit(quit->bid);
    } else if (take<LdQBtlF>(message)) {
        showToast("ladder_quitbtl_fail");
    }
}

void LadderProxy::ownExit() {
    ZNetManager::instance().exitLadderBattle();
    enter("LdQBtl.disposeBattle");
    BattleByRoomCommand::instance().disposeBattle();
    const Ref<RaceProxy> race = raceProxy();
    // Reads the flag and clears it in one step, so that the exit from a later battle does not lead
    // to the race again.
    if (!race || !std::exchange(race->inRaceBegin, false)) {
        enter("LdQBtl.goMatchView");
        return goMatchView();
    }
    // Ends the search and the relay as `stopBattle` does, but leaves the room and its players in
    // place.
    isMatching = false;
    _serverNofityHandlers.clear();
    removeDispatch();
    sendNotification(Names::OTHER_BATTLE_EXIT_SUCCESSED);
    sendNotification(Names::SHOW_RACE_WAITING_BATTLE);
}

void LadderProxy::otherExit(int32_t bid) {
    const Ref<RoomProxy> rooms = roomProxy();
    const std::string key = toText(bid);
    // The name has to be read here, before the entry may be removed below.
    if (const Ref<PlayerBattleVO> entry = rooms->players.getValue(key); entry && entry->player)
        showChatLine(entry->player->name + text("leave_battle"));
    enter("LdQBtl.removePlayer");
    BattleByRoomCommand::instance().removePlayer(bid);
    constexpr int32_t team = 1;
    // Match types 0 and 1 lose the entry, while with type 2, for example, it stays in the list,
    // where `setPlayer` finds it by account if the player returns.
    if (rooms->room && rooms->room->matchType >= 0 && rooms->room->matchType <= team) rooms->players.remove(key);
}

void LadderProxy::battleOver(const Value& message) {
    constexpr int32_t waiting = 1;
    if (!take<BattleOver>(message)) return;
    roomProxy()->room->mode->roomState = waiting;
    // Members have to get ready again for the next match, while the leader counts as prepared
    // throughout, as in `createTeam`. For a lone player the list is empty and nothing happens.
    for (const Ref<PlayerBattleVO>& member : teamPlayers.getArray())
        member->status = member->isHost ? PlayerBattleVO::PREPARED : PlayerBattleVO::UNPREPARED;
    BattleByRoomCommand::instance().backLadderView(); // does nothing unless the battle is still loading
}

// --- After the battle --------------------------------------------------------------------------------------------

void LadderProxy::forgetBattle() {
    for (auto handler : {&LadderProxy::exitGame, &LadderProxy::battleOver, &LadderProxy::broadCastBeginBattle})
        remove(bind(this, handler));
}

// Leaves the room itself alone, because `goMatchView` still reads its match type afterwards.
// Callers that are done with the room clear it themselves.
void LadderProxy::stopBattle() {
    isMatching = false;
    roomProxy()->players = {};
    removeDispatch();
    _serverNofityHandlers.clear();
}

void LadderProxy::resetSingleGameInfo() {
    stopBattle();
    roomProxy()->room = nullptr;
}

void LadderProxy::goMatchView() {
    // The battle sets this state only once it has ended, which may be later.
    QMGameEngine::s().gameState = GameStateConstants::ModuleState;
    stopBattle();
    // A reference to the proxy's own field, so that assigning null below clears the room there and
    // not just a local copy.
    Ref<RoomVO>& room = roomProxy()->room;
    const bool single = !room || room->matchType == 0;
    if (single) room = nullptr;
    // Without the match screen there is nothing to go back to, so the home view replaces all the
    // steps below.
    if (!hasScreen("UISingleMatchMediator")) return sendNotification(Names::MOBILE_SHOW_HOME_VIEW);
    if (single) {
        sendNotifications({Names::DISPOSE_LADDER_RESULT_VIEW, Names::SHOW_CONTAINER_VIEW,
                           Names::MOBILE_SHOW_TOPMENU_VIEW, Names::SHOW_TALK_VIEW, Names::SHOW_LADDER_SM_VIEW});
    } else {
        listenToTeam(false);
        sendNotifications({Names::DISPOSE_LADDER_RESULT_VIEW, Names::SHOW_LOAD_VIEW, Names::SHOW_CHANNEL_ALL});
    }
    sendNotification(Names::SHOW_FANDC_VIEW);
    sendNotification(Names::SHOW_FRIEND_VIEW);
}

// --- An interrupted battle ---------------------------------------------------------------------------------------

void LadderProxy::answerLastBattle(bool goesOn) {
    const auto answer = make<ReconnectLadderBattleResponse>();
    answer->f = goesOn;
    tellServer(answer);
}
void LadderProxy::ignoreLastBattle() { answerLastBattle(false); }

void LadderProxy::continueLastBattle(const Ref<JoinLadderBattleInfo>& info) {
    // Set up before the answer is sent, so that the server's reply cannot arrive unheard. The same
    // message class travels both ways: first with the player's decision, then with the server's.
    awaitMessage<ReconnectLadderBattleResponse>(
        guarded(this, [this, info](const Value& message) { lastBattleAnswered(*info, message); }));
    answerLastBattle(true);
    listenAgain();
}

void LadderProxy::lastBattleAnswered(const JoinLadderBattleInfo& info, const Value& message) {
    // The cast is not tested for null, so this relies on `awaitMessage` to pass on messages of
    // this class only.
    if (!message.as<ReconnectLadderBattleResponse>()->f) {
        // Undoes the `listenAgain` of `continueLastBattle`, since no battle follows.
        removeDispatch();
        sendNotification(Names::DISPOSE_LAST_BATTLE_VIEW);
        return sendNotification(Names::SHOW_LAST_BATTLE_FAIL_VIEW);
    }
    // Asked before `join`, which may itself connect to that server and so change the answer.
    const bool isThere = !ZNetManager::instance().checkIfNeedReconnectBattleServerZNet(
        ZServerConfig::getBattleServerChannelUrls(info.x));
    join(info, guarded(this, [this] {
             // The lobby has to be unlocked in addition to what `matchFailed` does after an
             // ordinary search.
             lockLobby(false);
             matchFailed();
         }));
    if (isThere) closeBusy();
}

} // namespace qm
