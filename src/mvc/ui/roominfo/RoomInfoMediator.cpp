/*
 * Passes notifications about halls and rooms to the info panel, and the panel's change events to
 * `RoomProxy`. The hall view and the room view replace each other: before one is shown, the other
 * is removed. The panel has to be in `UIManager` before this mediator is registered and for as
 * long as it gets notifications, since `onRegister` and `handleNotification` take it from there.
 */
#include "mvc/ui/roominfo/RoomInfoMediator.h"

#include "mvc/events/RoomSetEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/ui/roominfo/IRoomInfoView.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"

namespace qm {

std::vector<std::string> RoomInfoMediator::listNotificationInterests() {
    return {Names::SHOW_HALL_INFO_VIEW, Names::UPDATE_HALL_INFO_VIEW, Names::SHOW_ROOM_RIGHT_INFO_VIEW,
            Names::UPDATE_ROOM_RIGHT_INFO_VIEW, Names::OPEN_ROOM_RIGHT_INFO_SET};
}

void RoomInfoMediator::handleNotification(const Notification& notification) {
    const std::string& name = notification.name;
    IRoomInfoView& view = *uiManager().roomInfoView;
    if (name == Names::SHOW_HALL_INFO_VIEW) {
        view.removeRoomSetView();
        view.showHallSetView();
    } else if (name == Names::UPDATE_HALL_INFO_VIEW) {
        view.showHallDynamicInfo(notification.body.as<RoomVO>()->mode);
    } else if (name == Names::SHOW_ROOM_RIGHT_INFO_VIEW) {
        view.removeHallSetView();
        view.showRoomSetView(notification.body.as<RoomVO>()->mode, roomProxy()->room->isHost);
        // `showRoomSetView` learns only whether the player is host. This call also takes the
        // room's state into account, so it has to come second.
        setPermission();
    } else if (name == Names::UPDATE_ROOM_RIGHT_INFO_VIEW) {
        // Here the body is the type of the changed setting, not a room; the settings come from the
        // proxy.
        view.resetRoomSetView(notification.body.toInt32(), roomProxy()->room->mode);
    } else {
        setPermission();
    }
}

void RoomInfoMediator::onRegister() {
    uiManager().roomInfoView.as<EventDispatcher>()->addEventListener(RoomSetEvent::CHANGE_INFO,
                                                                     bind(this, &RoomInfoMediator::onChange));
}

void RoomInfoMediator::onChange(RoomSetEvent& event) { roomProxy()->setRoom(event.tp, event.value); }

void RoomInfoMediator::setPermission() {
    constexpr int32_t waiting = 1;
    const RoomVO& room = *roomProxy()->room;
    // A host gets true while the state is 1. With another state, or for a guest, the result is
    // false.
    uiManager().roomInfoView->openPermission(room.isHost && room.mode->roomState == waiting);
}

} // namespace qm
