/*
 * Passes on the answer to an invitation: a refusal closes the popup, and a yes closes it and asks
 * to join the room.
 */
#include "mvc/ui/invite/ReInviteMediator.h"

#include "mvc/events/InviteEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/channel/ChannelProxy.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/loop/EventDispatcher.h"

namespace qm {

void ReInviteMediator::onRegister() {
    Ref<EventDispatcher> view = uiManager().recevieInviteView.as<EventDispatcher>();
    view->addEventListener(InviteEvent::CANCEL,
                           guarded(this, [] { sendNotification(Names::DISPOSE_RECEIVE_INVITE_VIEW); }));
    view->addEventListener(InviteEvent::SURE, bind(this, &ReInviteMediator::onSure));
}

void ReInviteMediator::onSure(InviteEvent& event) {
    // Holds its own reference, as the popup is closed before the room is sent on.
    const Ref<RoomVO> room = event.room;
    // A room in another channel isn't joined, and the popup stays open.
    if (room->hID != channelProxy()->channelIndex) return;
    sendNotification(Names::DISPOSE_RECEIVE_INVITE_VIEW);
    sendNotification(Names::INVITE_JOIN_ROOM, room);
}

} // namespace qm
