/*
 * Keeps the hall's room list up to date by polling, and handles the ways into and out of the hall.
 * matchRoom starts a timer whose ticks request the list; the answers arrive as server
 * notifications in onRooms, which rebuilds, sorts and announces _matchRooms. stopMatch undoes this
 * and has to run when the hall is left, as onLeft does. buildAIRoomData fills the same list
 * without the server. Searches and competitions are single requests that don't touch it.
 */
#include "mvc/models/hall/HallProxy.h"

#include "config/LanManager.h"
#include "config/RoomConfig.h"
#include "constants/ProtocolConstants.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/channel/ChannelProxy.h"
#include "mvc/models/Notices.h"
#include "mvc/models/room/RoomModes.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/models/ScreenSide.h"
#include "mvc/models/ServerReply.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "zgamenet/logicServerData/Competition.h"
#include "zgamenet/logicServerData/Hall.h"

namespace qm {

namespace {

Ref<RoomVO> roomOf(const RoomInfo& info) {
    Ref<RoomVO> room = make<RoomVO>();
    room->id = info.id;
    room->name = info.n;
    room->hasPwd = info.pwd;
    // A second reference to the room's own settings, so filling mode below fills the room too.
    Ref<RoomSetVO> mode = room->mode = make<RoomSetVO>();
    mode->roomName = info.n;
    mode->modeId = info.mt;
    mode->setModeName(RoomSetVO::modeNameByIndex(info.mt));
    // The map id is looked up within the mode, so both have to come from the same info.
    mode->map = mapOfMode(modeById(info.mt), info.mid);
    mode->currentPlayerNum = info.pN;
    mode->playerNum = info.tN;
    mode->roomState = info.st;
    mode->ownerName = info.oN;
    mode->winTarget = static_cast<uint32_t>(info.wT);
    mode->winRule = RoomSetVO::winRuleByIndex(info.wR);
    mode->isAdd = info.ia == 1;
    mode->isBalanceOpen = info.ib;
    return room;
}

/// Lists rooms of paying members first, by the quality and level of the owner's membership; then older rooms first.
bool listedBefore(const Ref<RoomVO>& a, const Ref<RoomVO>& b) {
    // Swapping a and b in the first two places sorts those downwards, while the id sorts upwards.
    // Quality 2 with id 9 comes before quality 1 with id 3; at equal quality and vip, id 3 comes
    // before id 9.
    return std::tuple(b->vipQuality, b->vip, a->id) < std::tuple(a->vipQuality, a->vip, b->id);
}

} // namespace

HallProxy::HallProxy() : BaseProxy(NAME), _timer(make<Timer>(MATCH_TIME)) {}

// --- The room list -----------------------------------------------------------------------------------------------

void HallProxy::matchRoom() {
    // Ends an earlier round first, so that a second call doesn't register the handler and the
    // timer listener twice.
    stopMatch();
    // Registered before the first request, so that its answer finds the handler in place.
    ZNetManager::instance().registerServerNotifyHandler(bind(this, &HallProxy::onRooms));
    // The timer first fires after MATCH_TIME; without this call nothing would be requested for ten
    // seconds.
    matchFrame();
    _timer->addEventListener(Timer::TIMER, bind(this, &HallProxy::matchFrame));
    _timer->start();
}

void HallProxy::matchFrame() { ZNetManager::instance().notifyServer("ListRoom"); }

void HallProxy::stopMatch() {
    // The running timer stands for both registrations, since matchRoom makes them together. A call
    // without a round under way therefore does nothing.
    if (!_timer->running()) return;
    _timer->removeEventListener(Timer::TIMER, bind(this, &HallProxy::matchFrame));
    _timer->reset();
    ZNetManager::instance().removeServerNotifyHandler(bind(this, &HallProxy::onRooms));
}

void HallProxy::onRooms(const Value& message) {
    // The handler is registered for server notifications in general, so messages of other types
    // are passed over.
    if (!message.is<ListRoomRe>()) return;
    ZNetManager::s().ServerMsgStackInfo = "ListRoomRe";
    _matchRooms = List<Ref<RoomVO>>::of();
    for (const Ref<RoomInfo>& info : message.as<ListRoomRe>()->rms.items()) {
        Ref<RoomVO> room = roomOf(*info);
        // roomOf leaves the membership fields alone. They must be set before the sort below, which
        // compares them.
        room->vip = info->vip;
        room->vipQuality = info->vq;
        _matchRooms.push(room);
    }
    _matchRooms.sort(listedBefore);
    sendNotification(Names::UPDATE_HALL_LIST, toBody(_matchRooms));
}

void HallProxy::joinRoomSearch(int32_t roomId, const Function<void(const Ref<RoomVO>&)>& callback) {
    Ref<FindRm> request = make<FindRm>();
    request->id = roomId;
    askServer<FindRmRe>(request, [callback](const FindRmRe& reply) {
        // The room info is read only after a success; any other result becomes the null that the
        // caller expects.
        callback(reply.rlt == ProtocolConstants::SUCCESS ? roomOf(*reply.ri) : Ref<RoomVO>());
    });
}

// --- Out of the hall ---------------------------------------------------------------------------------------------

static Ref<LeaveHall> ownExit() {
    const auto request = make<LeaveHall>();
    request->bID = toInt32(ZNetManager::instance().selfBroadcastID());
    return request;
}

void HallProxy::exitHall() {
    // Made before the request and asked only after the hall has been refreshed. If it no longer
    // holds by then, the screens stay as they are and only the busy sign is closed.
    const StillHere stillHere;
    askServer<LeaveHallRe>(ownExit(), guarded(this, [this, stillHere](const LeaveHallRe& reply) {
                               if (reply.rlt != ProtocolConstants::SUCCESS) return refuse("e_c_fail");
                               // Cleared only once the server has agreed; after a refusal the
                               // player still counts as being in the hall.
                               channelProxy()->isInHall = false;
                               channelProxy()->refreshHall(
                                   channelProxy()->channelType,
                                   guarded(this, [this, stillHere] { stillHere() ? onLeft() : closeBusy(); }));
                           }));
}

void HallProxy::abandonHall() {
    // The flag is cleared in the same step as it is read, so a second call sends nothing. Unlike
    // exitHall, this doesn't wait for an answer.
    if (std::exchange(channelProxy()->isInHall, false)) tellServer(ownExit());
}

void HallProxy::onLeft() {
    stopMatch();
    sendNotifications({Names::DISPOSE_ROOM_INFO_VIEW, Names::DISPOSE_HALL_VIEW, Names::DISPOSE_FRIEND_VIEW,
                       Names::MOBILE_SHOW_FREE_MODEL_VIEW});
}

// --- A room against the computer ---------------------------------------------------------------------------------

void HallProxy::buildAIRoomData() {
    constexpr int32_t teamBattle = 0, kills = 0, mapId = 2;

    Ref<RoomSetVO> mode = make<RoomSetVO>();
    // The fields that roomOf would copy from a server reply are set by hand here, with the mode
    // name, win rule and map looked up in the same way.
    mode->modeId = teamBattle;
    mode->setModeName(RoomSetVO::modeNameByIndex(teamBattle));
    mode->roomName = text("room_aimode_name");
    mode->ownerName = text("room_aimode_player1_name");
    mode->winRule = RoomSetVO::winRuleByIndex(kills);
    mode->winTarget = 40;
    mode->invincibleTime = static_cast<int32_t>(RoomConfig::instance().invincibleTime);
    mode->birthTime = 3;
    mode->totalTime = 1200;
    mode->map = mapOfMode(modeById(teamBattle), mapId);
    mode->playerNum = 10;
    // Nine of ten, so the room counts one place as free.
    mode->currentPlayerNum = 9;
    mode->roomState = 2;
    mode->isAdd = true;

    Ref<RoomVO> room = make<RoomVO>();
    room->id = 1;
    room->hID = 1;
    room->name = mode->roomName;
    room->vip = -1;
    room->mode = mode;

    // Replaces the list received from the server, leaving this room as the only one shown.
    _matchRooms = {room};
    roomProxy()->buildAIPlayers();
    roomProxy()->room = room;
    showRooms(_matchRooms);
}

// --- Competitions ------------------------------------------------------------------------------------------------

void HallProxy::participateCompetition(int32_t id, int32_t r) {
    Ref<IfPcpCmp> request = make<IfPcpCmp>();
    request->cID = id;
    request->r = r;
    tellServer(request);
}

void HallProxy::registCompetition(int32_t id, const Function<void(RegCmpRe&)>& callback) {
    Ref<RegCmp> request = make<RegCmp>();
    request->cID = id;
    askServer<RegCmpRe>(request, [callback](RegCmpRe& reply) {
        // The reply is passed on whatever its result, so the callback has to check it. The busy
        // sign stays up until the callback has returned.
        callback(reply);
        closeBusy();
    });
    showBusy();
}

} // namespace qm
