/*
 * Turns events of the desktop hall and notifications into requests to create, find or join rooms.
 * Both sources end in the same private methods, so the checks are the same for desktop and mobile.
 * Joining from a list takes several steps: `joinRoom` searches, `joinFound` checks the answer,
 * `askPassword` steps in if needed, and `sureJoinRoom` sends the request. `JOIN_ROOM` and
 * invitations go straight to the last step, without those checks.
 */
#include "mvc/ui/hall/HallMediator.h"

#include "config/LanManager.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/CreateRoomEvent.h"
#include "mvc/events/HallEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/channel/ChannelProxy.h"
#include "mvc/models/hall/HallProxy.h"
#include "mvc/models/invite/InviteProxy.h"
#include "mvc/models/Notices.h"
#include "mvc/models/player/PlayerProxy.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/models/ScreenSide.h"
#include "mvc/ui/alert/AlertInputView.h"
#include "mvc/ui/hall/IHallView.h"
#include "mvc/ui/LogicMediatorManager.h"
#include "mvc/ui/room/CreateRoomView2.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/display/event/ListEvents.h"
#include "zgamenet/logicServerData/Root.h"

namespace qm {

// --- Notifications -----------------------------------------------------------------------------------------------

std::vector<std::string> HallMediator::listNotificationInterests() {
    return {Names::MATCH_ROOM_VIEW,  Names::JOIN_ROOM,         Names::INVITE_JOIN_ROOM,  Names::SHOW_ROOM,
            Names::UPDATE_HALL_LIST, Names::MOBILE_ENTER_ROOM, Names::MOBILE_CREATE_ROOM};
}

void HallMediator::handleNotification(const Notification& notification) {
    const std::string& name = notification.name;
    const Value& body = notification.body;
    if (name == Names::MATCH_ROOM_VIEW) {
        constexpr int32_t inHall = 1;
        // Needs a logged-in player: `chaPlayer` is used here without a null check.
        playerProxy()->getAllPlayers(inHall, true, QMGameEngine::s().chaPlayer->friends);
        hallProxy()->matchRoom();
    } else if (name == Names::JOIN_ROOM) {
        // Joins at once, whereas `MOBILE_ENTER_ROOM` below goes through the search, the checks and
        // the password prompt.
        sureJoinRoom(body.as<RoomVO>(), false);
    } else if (name == Names::INVITE_JOIN_ROOM) {
        joinInvited(body.as<RoomVO>());
    } else if (name == Names::SHOW_ROOM) {
        // Ends the matching before the room appears.
        hallProxy()->stopMatch();
        sendNotification(Names::SHOW_ROOM_ALL);
    } else if (name == Names::UPDATE_HALL_LIST) {
        updateRooms(listFrom<RoomVO>(body));
    } else if (name == Names::MOBILE_ENTER_ROOM) {
        joinRoom(body.as<RoomVO>());
    } else if (name == Names::MOBILE_CREATE_ROOM) {
        createRoom(body.as<RoomSetVO>());
    }
}

// --- The desktop hall --------------------------------------------------------------------------------------------

void HallMediator::onRegister() {
    inviteProxy()->removeGetInvite();
    inviteProxy()->regiterGetInvite();
    Ref<EventDispatcher> view = uiManager().hallView.as<EventDispatcher>();
    // Without a desktop hall there is nothing to listen to, and the mediator works from
    // notifications alone.
    if (!view) return;
    view->addEventListener(HallEvent::JOIN_ROOM_CLICK, bind(this, &HallMediator::onJoinClick));
    view->addEventListener(CreateRoomEvent::CREATE_CLICK, bind(this, &HallMediator::onCreateClick));
    view->addEventListener(VListEvent::HOVER_ITEM, bind(this, &HallMediator::onHover));
    view->addEventListener(HallEvent::CHALLENGE_CLICK, bind(this, &HallMediator::onChallenge));
}
// The prompt's handlers call back into this mediator, so it must not stay open after the removal.
void HallMediator::onRemove() { closePrompt(); }

void HallMediator::onJoinClick(HallEvent& event) { joinRoom(event.room); }
void HallMediator::onCreateClick(CreateRoomEvent& event) { createRoom(event.roomSetVo); }
void HallMediator::onHover(VListEvent& event) { sendNotification(Names::UPDATE_HALL_INFO_VIEW, event.datas); }
void HallMediator::onChallenge() { sendNotification(Names::SHOW_CHALLENGE_VIEW); }

void HallMediator::updateRooms(const List<Ref<RoomVO>>& rooms) {
    Ref<IHallView> view = uiManager().hallView;
    if (!view) return;
    const int32_t type = channelProxy()->channelType;
    auto shown = List<Ref<RoomVO>>::of();
    for (const Ref<RoomVO>& room : rooms.items()) {
        // Hides evil rooms in the free channel and the other rooms in the evil channel. In a
        // channel of any other type all rooms are shown.
        const bool elsewhere = room->inEvilChannel() ? type == ChannelProxy::CHANNEL_FREE //
                                                     : type == ChannelProxy::CHANNEL_EVIL;
        if (!elsewhere) shown.push(room);
    }
    view->updateRooms(shown);
}

// --- Into a room -------------------------------------------------------------------------------------------------

void HallMediator::createRoom(const Ref<RoomSetVO>& settings) {
    if (hallProxy()->_matchRooms.size() > MAX_ROOM) return showToast("h_max");
    showBusy();
    roomProxy()->createRoom(settings);
}

void HallMediator::joinRoom(const Ref<RoomVO>& room) {
    if (!room) return;
    showBusy();
    // Passes only the id; the checks in `joinFound` then use the room from the answer, not the
    // list's copy, which may be out of date.
    hallProxy()->joinRoomSearch(room->id, hold(this, &HallMediator::joinFound));
}

/// Joins the room that the server has found, or says why that fails. `room` is null if it no longer exists.
void HallMediator::joinFound(const Ref<RoomVO>& room) {
    constexpr int32_t fighting = 2;
    if (!room) return refuse("n_t_r");
    const RoomSetVO& mode = *room->mode;
    // The order of the checks decides the message: a room that is both full and in a closed battle
    // is refused for the battle. A battle with `isAdd` set goes on to the next check.
    if (mode.roomState == fighting && !mode.isAdd) return refuse("j_r_limit");
    // With 8 of 8 players the room is full; with 7 of 8 it passes.
    if (mode.currentPlayerNum >= mode.playerNum) return refuse("g_r_lose");
    if (room->hasPwd != 1) return sureJoinRoom(room, false);
    // The wait is over for now, as the player has to type; `sureJoinRoom` shows the busy state
    // again.
    closeBusy();
    askPassword(room);
}

/// Joins the room from an invitation. First requests the room's list entry, as only the entry tells whether the sides
/// are kept balanced. Needn't wait for the entry: the server answers in order, so the entry arrives before the player
/// has joined.
void HallMediator::joinInvited(const Ref<RoomVO>& room) {
    hallProxy()->joinRoomSearch(room->id, [room](const Ref<RoomVO>& listed) {
        // Writes into the same room object that is handed to `sureJoinRoom` below, so the value
        // reaches whoever holds that room. If the search finds nothing, the invitation's own value
        // stays.
        if (listed) room->mode->isBalanceOpen = listed->mode->isBalanceOpen;
    });
    sureJoinRoom(room, true);
}

// Sends the room as it is, so a password must already be in `room->mode->pwd`. The last argument
// is 1 for an invitation and 2 for any other way in.
void HallMediator::sureJoinRoom(const Ref<RoomVO>& room, bool invited) {
    showBusy();
    roomProxy()->joinRoom(room, {}, invited ? 1 : 2);
}

// --- The password ------------------------------------------------------------------------------------------------

void HallMediator::askPassword(const Ref<RoomVO>& room) {
    // Keeps at most one prompt open. `prompt_` is overwritten below, and an earlier prompt could
    // then no longer be closed through it.
    closePrompt();
    auto sure = guarded(this, [this, room](const std::string& typed) {
        // Must be stored before the join, which takes the password from the room's settings and
        // not as an argument.
        room->mode->pwd = typed;
        closePrompt();
        sureJoinRoom(room, false);
    });
    prompt_ = make<AlertInputView>(text("input_r_pwd"), sure, "", bind(this, &HallMediator::closePrompt));
    prompt_->txtInput->setPassword(true);
    prompt_->txtInput->setMaxChars(CreateRoomView2::PASSWORD_LENGTH); // the host's input had the same limit
    uiManager().addPopup(prompt_);
}

// Also runs when no prompt was ever opened, as on the first `askPassword` or on removal, so
// `closePopup` has to accept an empty reference.
void HallMediator::closePrompt() { uiManager().closePopup(prompt_); }

void showRooms(const List<Ref<RoomVO>>& rooms) {
    // Must come first: the next line uses the retrieved mediator without a null check, so it has
    // to be registered by then.
    LogicMediatorManager::instance().createMediator<HallMediator>(HallMediator::NAME);
    ApplicationFacade::getInstance().retrieveMediator(HallMediator::NAME).as<HallMediator>()->updateRooms(rooms);
}

} // namespace qm
