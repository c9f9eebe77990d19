/*
 * Brings the player into a room and back out. `createRoom` and `joinRoom` stop the hall's matching
 * and send a request. On success `created` or `joined` renews the lists through `enterRoom`, fills
 * `players`, registers the message handlers and shows the room; a refusal calls `matchRoom` and
 * tells the player why. `forgetRoom` drops all of that state, for `abandonRoom` as well as for
 * `goHall`, which may then show the hall. Entries in `players` are keyed by the player's battle id
 * as text.
 */
#include "mvc/models/room/RoomProxy.h"

#include "config/LanManager.h"
#include "config/RoomConfig.h"
#include "constants/ProtocolConstants.h"
#include "constants/SceneStateConstants.h"
#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/battle/leaveLobby.h"
#include "mvc/models/channel/ChannelProxy.h"
#include "mvc/models/hall/HallProxy.h"
#include "mvc/models/Notices.h"
#include "mvc/models/room/RoomModes.h"
#include "mvc/models/room/RoomPlayer.h"
#include "mvc/models/ServerReply.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/core/PerWorker.h"
#include "platform/loop/Clock.h"
#include "zgamenet/logicServerData/Hall.h"
#include "zgamenet/logicServerData/Room.h"

// Into a room and out of it. What happens inside is in RoomProxyMessages.cpp, its battles in RoomProxyBattle.cpp.
namespace qm {

namespace {

/// What a toast says when the server refuses entry. The chat shows the text, too, except for a wrong password.
constexpr struct {
    int32_t rlt;
    const char* text;
    bool inChat;
} joinRefusals[] = {
    {8, "r_not_h", true},   {9, "r_max", true},      {0, "rq_r_fail", true},
    {10, "pwd_e_r", false}, {11, "j_r_limit", true}, {1, "j_shr_limit", true},
};

} // namespace

RoomProxy::Statics& RoomProxy::s() { return perWorker<Statics>(); }

// Replaces both lists and sets `hasLists_`, without which `abandonRoom` does nothing.
void RoomProxy::enterRoom() {
    players = Players();
    roomPlayers = Players();
    hasLists_ = true;
    inBattle_ = false;
}

// The own id is kept as text, hence the conversion. The same text is the key in the player lists,
// so `self` can look it up directly.
bool RoomProxy::isSelf(int32_t battleId) { return toText(battleId) == ZNetManager::instance().selfBroadcastID(); }
Ref<PlayerBattleVO> RoomProxy::self(const Players& list) {
    return list.getValue(ZNetManager::instance().selfBroadcastID());
}

// --- A new room --------------------------------------------------------------------------------------------------

void RoomProxy::createRoom(const Ref<RoomSetVO>& settings) {
    hallProxy()->stopMatch();
    Ref<CreateRoom> request = make<CreateRoom>();
    request->rNm = settings->roomName;
    request->pwd = {settings->pwd};
    request->wR = settings->currentWinRuleIndex();
    request->wT = static_cast<int32_t>(settings->winTarget);
    request->mN = settings->modeId;
    request->pMN = settings->playerNum;
    request->tT = static_cast<int32_t>(settings->totalTime);
    request->ia = settings->isAddIndex();
    // 0 tells the server that no map is set.
    request->mid = settings->map ? settings->map->id : 0;
    request->ib = settings->isBalanceOpen;
    askServer<CreateRoomRe>(request, guarded(this, [this, settings](const CreateRoomRe& reply) {
                                if (reply.rlt == ProtocolConstants::SUCCESS) created(reply.rId, settings);
                                else createRefused(reply.rlt);
                            }));
}

// The answer supplies only the id; the rest of the room is put together here from the settings
// that were sent. The room keeps that same settings object.
void RoomProxy::created(int32_t id, const Ref<RoomSetVO>& settings) {
    enterRoom();
    room = make<RoomVO>();
    room->mode = settings;
    room->isHost = true;
    room->id = id;
    room->hID = channelProxy()->channelIndex;

    Ref<PlayerBattleVO> host = make<PlayerBattleVO>();
    // This is the player's profile itself, not a copy, so `isFromBox` in the next line is changed
    // there, too.
    host->player = QMGameEngine::s().chaPlayer;
    host->player->isFromBox = PreLoader::s().isFB;
    host->status = PlayerBattleVO::PREPARED;
    host->index = 1;
    host->team = PlayerBattleVO::CONQUEROR;
    host->isHost = true;
    players.push(toText(host->player->bID), host);

    // Registered after room and list are filled, so that a handler never meets a half-built room.
    regHandlers();
    sendNotification(Names::SHOW_ROOM);
    showChatLine(text("c_r_success"));
}

// A full hall and a data error only get their own message; any other code gets the general one,
// which also goes to the chat.
void RoomProxy::createRefused(int32_t rlt) {
    constexpr int32_t hallFull = 2;
    hallProxy()->matchRoom();
    if (rlt == hallFull) return refuse("h_max");
    if (rlt == ProtocolConstants::DATA_ERROR) return refuse("data_er");
    refuse("c_r_fail");
    showChatLine(text("c_r_fail"));
}

// --- Somebody's room ---------------------------------------------------------------------------------------------

void RoomProxy::joinRoom(const Ref<RoomVO>& rm, const Function<void()>& callback, int32_t isInvite) {
    hallProxy()->stopMatch();
    room = rm;
    Ref<JoinRoom> request = make<JoinRoom>();
    request->rID = rm->id;
    request->pwd = {rm->mode->pwd};
    request->inv = isInvite;
    // The wait is set up before the request goes out at the end, so the answer can't arrive
    // unnoticed.
    awaitMessage<JoinRoomReSelf, JoinRoomReFailSelf>(guarded(this, [this, rm, callback](const Value& reply) {
        constexpr int32_t entered = 2;
        if (auto refusal = reply.as<JoinRoomReFailSelf>()) return joinRefused(refusal->rlt);
        ZNetManager::s().ServerMsgStackInfo = "JoinRoomReSelf";
        if (reply.as<JoinRoomReSelf>()->rl != entered) return;
        // Set once more, because `room` may have changed while the answer was under way;
        // `forgetRoom`, for one, sets it to null.
        room = rm;
        joined(*reply.as<JoinRoomReSelf>(), callback);
    }));
    tellServer(request);
}

void RoomProxy::joined(const JoinRoomReSelf& reply, const Function<void()>& callback) {
    // Neither the announced number nor the list's length is relied on alone: with 5 entries and a
    // `pl` of 3, three are read.
    const int32_t count = std::min(reply.pls.size(), reply.pl);
    takeSettings(*reply.r, count);
    room->isHost = false;

    enterRoom();
    const PlayerVO& own = *QMGameEngine::s().chaPlayer;
    for (int32_t i = 0; i < count; ++i) {
        // The size before the push gives places from 1: the third player finds two entries and
        // gets 3.
        Ref<PlayerBattleVO> entry = roomPlayerOf(*reply.pls.at(i), players.size() + 1);
        // Unlike in `created`, the own entry has a `PlayerVO` of its own, made from the message.
        // `roomPlayerOf` doesn't fill these two values, so they are copied from the profile.
        if (entry->player->account == own.account) {
            entry->player->setVipTimeout(own.vipTimeout());
            entry->player->realMoney = own.realMoney;
        }
        players.push(toText(entry->player->bID), entry);
    }

    regHandlers();
    sendNotification(Names::SHOW_ROOM);
    // A reference, so the assignment below changes the channel proxy. A free or infection channel
    // is matched to the room that was entered; other channel types stay as they are.
    int32_t& type = channelProxy()->channelType;
    if (type == ChannelProxy::CHANNEL_FREE || type == ChannelProxy::CHANNEL_EVIL)
        type = room->inEvilChannel() ? ChannelProxy::CHANNEL_EVIL : ChannelProxy::CHANNEL_FREE;
    callback();
}

// Writes into the settings object that `room` already holds, so both `room` and its `mode` must be
// set before the call. The time of invincibility comes from the local table, not from the answer.
void RoomProxy::takeSettings(const JoinRoomReInfo& info, int32_t playerCount) {
    RoomSetVO& mode = *room->mode;
    mode.birthTime = info.bT;
    mode.totalTime = static_cast<uint32_t>(info.tT);
    mode.modeId = info.mN;
    mode.setModeName(RoomSetVO::modeNameByIndex(info.mN));
    mode.winRule = RoomSetVO::winRuleByIndex(info.wR);
    mode.winTarget = static_cast<uint32_t>(info.wT);
    mode.playerNum = info.pMN;
    mode.isAdd = info.ia == 1;
    mode.currentPlayerNum = playerCount;
    mode.invincibleTime = static_cast<int32_t>(RoomConfig::instance().invincibleTime);
    mode.roomState = info.rs;
    room->hID = channelProxy()->channelIndex;

    Ref<ModeConfig> row = modeById(info.mN);
    // For an unknown mode id the table's last mode is used to find the map. If that has no such
    // map either, the room keeps the one it had.
    if (!row) row = RoomConfig::instance().modes.getValueAtIndex(RoomConfig::instance().modes.size() - 1);
    if (Ref<MapConfig> map = mapOfMode(row, info.mID)) mode.map = map;
}

void RoomProxy::joinRefused(int32_t rlt) {
    sendNotification(Names::DISPOSE_AUTO_ENTER_VIEW);
    if (PreLoader::s().isInvite) sendNotification(Names::INVITE_STEP, 4);
    hallProxy()->matchRoom();
    // A code that isn't in the table shows no text. Each code occurs there once, so the loop can
    // run on without showing two.
    for (const auto& refusal : joinRefusals) {
        if (refusal.rlt != rlt) continue;
        refuse(refusal.text);
        if (refusal.inChat) showChatLine(text(refusal.text));
    }
}

// --- Back to the hall --------------------------------------------------------------------------------------------

void RoomProxy::leaveRoom() { ZNetManager::instance().notifyServer(servletOf<PlayerLeaveRoom>()); }

// Leaves without waiting for the server's answer. `forgetRoom` clears `hasLists_`, so a second
// call sends nothing.
void RoomProxy::abandonRoom() {
    if (!hasLists_) return;
    leaveRoom();
    forgetRoom();
}

// Works only on local state and sends the server nothing. The timer has to end here, or it would
// go on sending `RESET_ROOM_TIME` for a room that is gone. `room` is null afterwards.
void RoomProxy::forgetRoom() {
    cleanTimer();
    isSurvivalTip = false;
    quitFromBattle = false;
    players.removeAll();
    roomPlayers.removeAll();
    hasLists_ = false;
    inBattle_ = false;
    room = nullptr;
    removeHandlers();
}

void RoomProxy::goHall() {
    forgetRoom();
    // In the mobile lobby the player may have gone to another page before the server's answer: he stays there.
    const int32_t scene = SceneStateConstants::state();
    if (scene != SceneStateConstants::MOBILE_HOME_STATE && scene != SceneStateConstants::MOBILE_FREE_MODEL_STATE)
        showHall();
}

/// Shows the hall, unless the warehouse, the store or the clan screen lies over the lobby.
void RoomProxy::showHall() {
    using Scenes = SceneStateConstants;
    const int32_t overlay = Scenes::fuState();
    if (overlay == Scenes::WAREHOUSE_STATE || overlay == Scenes::STORE_STATE || overlay == Scenes::TEAM_STATE) return;
    sendNotifications({Names::DISPOSE_WAREHOUSE_VIEW, Names::DISPOSE_TEAM_VIEW, Names::DISPOSE_ACHI_VIEW,
                       Names::DISPOSE_TASK_VIEW, Names::DISPOSE_TOP_VIEW, Names::DISPOSE_ACT_VIEW,
                       Names::DISPOSE_SET_VIEW, Names::DISPOSE_FRIEND_VIEW, Names::DISPOSE_SURVIVALREWARD_VIEW,
                       Names::DISPOSE_INFO_VIEW, Names::DISPOSE_STORE_VIEW, Names::DISPOSE_INVITE_VIEW,
                       Names::DISPOSE_PACKAGE_VIEW, Names::DISPOSE_ROOM_VIEW, Names::DISPOSE_LOAD_VIEW,
                       Names::DISPOSE_ROOM_INFO_VIEW});
    const int32_t scene = Scenes::state();
    // On these two pages the player stays where he is; the views above are disposed of and the
    // menu status is sent all the same.
    if (scene != Scenes::MOBILE_STORE_STATE && scene != Scenes::MOBILE_STORAGE_STATE) {
        closePages();
        sendNotification(Names::MOBILE_SHOW_CHANNEL_VIEW);
    }
    sendNotification(Names::MENU_STATUS, false);
}

// --- How long the host lets the room wait ------------------------------------------------------------------------

void RoomProxy::startOprTimer() {
    // A call while the timer runs doesn't begin the count again; `cleanTimer` has to come first.
    if (timer_) return;
    startTime_ = Clock::runtimeMs();
    timer_ = make<Timer>(1000);
    timer_->addEventListener(Timer::TIMER, bind(this, &RoomProxy::onTimer));
    timer_->start();
}

void RoomProxy::cleanTimer() {
    if (timer_) timer_->stop();
    timer_ = nullptr;
}

void RoomProxy::onTimer() {
    constexpr int64_t longest = 120;
    // Measured by the clock and not by counting ticks, so late ticks don't add up to an error.
    // Fractions are dropped: 119400 ms give 119 and the timer goes on.
    const int64_t seconds = (Clock::runtimeMs() - startTime_) / 1000;
    // The last value is still sent after the timer has stopped: at 120300 ms the room is told 120,
    // and no more ticks follow.
    if (seconds >= longest) cleanTimer();
    sendNotification(Names::RESET_ROOM_TIME, seconds);
}

// --- Against the computer ----------------------------------------------------------------------------------------

void RoomProxy::buildAIPlayers() {
    // Seats 0 to 4 form one team and 5 to 9 the other, so the player has the last seat of the
    // first team. The host is seat 0, a computer player.
    constexpr int32_t seats = 10, ownSeat = 4;
    const Ref<PlayerVO>& own = QMGameEngine::s().chaPlayer;
    players = Players();
    for (int32_t seat = 0; seat < seats; ++seat) {
        Ref<PlayerBattleVO> entry = make<PlayerBattleVO>();
        entry->index = seat + 1;
        entry->team = seat < seats / 2 ? PlayerBattleVO::CONQUEROR : PlayerBattleVO::REVENGER;
        entry->isHost = seat == 0;
        if (seat == ownSeat) {
            entry->player = own;
        } else {
            // Numbers the names from 1 to 9 without a gap at the player's seat: seat 3 gets 4,
            // seat 5 gets 5, seat 9 gets 9.
            const int32_t number = seat < ownSeat ? seat + 1 : seat;
            entry->status = PlayerBattleVO::INBATTLE;
            entry->player = make<PlayerVO>();
            entry->player->setVipIntegral(-1);
            // Gives each computer player an id that differs from the others and from the player's,
            // as the ids are the keys of the list. With an own id of 1000, seat 0 gets 1001 and
            // seat 9 gets 1010.
            entry->player->bID = own->bID + seat + 1;
            entry->player->name = text("room_aimode_player" + toText(number) + "_name");
        }
        players.push(toText(entry->player->bID), entry);
    }
}

} // namespace qm
