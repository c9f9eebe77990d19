/*
 * Links the invite popup to the proxies. `INIT_INVITE_DATA` starts the loading, and the list comes
 * back as `SHOW_FRIEND_DATA`, which fills the view. The view's events close the popup, reload the
 * friends or send the invitations.
 */
#include "mvc/ui/invite/InviteMediator.h"

#include "hub/QMGameEngine.h"
#include "mvc/events/InviteEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/invite/InviteProxy.h"
#include "mvc/models/Notices.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/ui/invite/InviteView2.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "zgamenet/logicServerData/Invite.h"
#include "zgamenet/logicServerData/Root.h"

namespace qm {

static bool hasFriends() { return !QMGameEngine::s().chaPlayer->friends.empty(); }

std::vector<std::string> InviteMediator::listNotificationInterests() {
    return {Names::INIT_INVITE_DATA, Names::SHOW_FRIEND_DATA};
}

void InviteMediator::handleNotification(const Notification& notification) {
    if (notification.name == Names::INIT_INVITE_DATA) {
        // Without friends there is nothing to ask for, so an empty reply takes the same way back
        // and ends in the branch below.
        if (hasFriends()) inviteProxy()->getFriends();
        else sendNotification(Names::SHOW_FRIEND_DATA, make<GetFriendListRe>());
        return;
    }
    const auto friends = notification.body.as<GetFriendListRe>();
    if (!friends) return; // a notification without a list is meant for the friend panel
    // A reply without a list becomes an empty list, which makes the view show its text for no
    // friends.
    uiManager().inviteView->setDataProvider(friends->gfi.none() ? List<Ref<GetFriendListInfo>>::of() : friends->gfi);
}

void InviteMediator::onRegister() {
    // The popup must already be stored in the UI manager when this mediator is registered.
    Ref<InviteView2> view = uiManager().inviteView;
    view->addEventListener(InviteEvent::CANCEL, guarded(this, [] { sendNotification(Names::DISPOSE_INVITE_VIEW); }));
    view->addEventListener(InviteEvent::SURE, bind(this, &InviteMediator::onSure));
    view->addEventListener(InviteEvent::TAB_SELECT, bind(this, &InviteMediator::onTab));
}

void InviteMediator::onSure(InviteEvent& event) {
    const Ref<RoomVO>& room = roomProxy()->room;
    if (!room || !room->mode) return;
    // Five accounts pass, and six bring up the toast. As this returns before the popup is closed,
    // the marks stay and the player can remove some.
    if (event.ids.size() > MOST) return showToast("invite_max");
    auto ids = List<std::string>::of();
    for (const Value& account : event.ids.items()) ids.push(account.toText());
    sendNotification(Names::DISPOSE_INVITE_VIEW);
    inviteProxy()->inviteFriend(ids);
}

void InviteMediator::onTab(InviteEvent& event) {
    constexpr int32_t friendsTab = 0;
    if (event.index == friendsTab && hasFriends()) inviteProxy()->getFriends();
}

} // namespace qm
