/*
 * Opens, fills and closes the screen with the rooms of the current channel, driven by
 * notifications. The view lives in a slot of UIManager that the free-mode mediator can fill too,
 * so a null slot means that the screen is closed. Opening starts the matching of rooms and closing
 * stops it. Each list that arrives in between is filtered by the channel's kind before the view
 * gets it.
 */
#include "mvc/ui/mobileChannel/UIMobileChannelViewMediator.h"

#include "constants/SceneStateConstants.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/channel/ChannelProxy.h"
#include "mvc/models/hall/HallProxy.h"
#include "mvc/models/Notices.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/ui/mobileChannel/MobileChannelView.h"
#include "mvc/ui/MobileDisposeView.h"
#include "mvc/ui/mobileMain/MobileContainerView.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/room/RoomVO.h"

namespace qm {

std::vector<std::string> UIMobileChannelViewMediator::listNotificationInterests() {
    return {Names::MOBILE_SHOW_CHANNEL_VIEW, Names::MOBILE_DISPOSE_CHANNEL_VIEW, Names::UPDATE_HALL_LIST,
            Names::GET_PACKAGE_BY_JOIN_HALL, Names::SHOW_ROOM_ALL};
}

void UIMobileChannelViewMediator::handleNotification(const Notification& notification) {
    const std::string& name = notification.name;
    if (name == Names::MOBILE_SHOW_CHANNEL_VIEW) {
        showView();
    } else if (name == Names::MOBILE_DISPOSE_CHANNEL_VIEW) {
        disposeView();
    } else if (name == Names::UPDATE_HALL_LIST) {
        updateRooms(listFrom<RoomVO>(notification.body));
    } else if (name == Names::GET_PACKAGE_BY_JOIN_HALL) {
        // Comes before the check of the view, so the flag is cleared even if the screen has been
        // closed.
        roomProxy()->isInRoom = false;
        if (!uiManager().mobileChannelView) return; // the player may have left the screen meanwhile
        nameChannel();
        sendNotification(Names::MATCH_ROOM_VIEW);
    } else if (name == Names::SHOW_ROOM_ALL) {
        sendNotification(Names::MOBILE_SHOW_PLAYERLIST_VIEW);
    }
}

void UIMobileChannelViewMediator::showView() {
    UIManager& ui = uiManager();
    SceneStateConstants::setState(SceneStateConstants::MOBILE_CHANNEL_STATE);
    // The view may already exist, because entering a channel from the free-mode screen creates it
    // as well.
    if (!ui.mobileChannelView) ui.mobileChannelView = make<MobileChannelView>();
    nameChannel();
    hallProxy()->matchRoom();
    MobileDisposeView::disposeView(ui, MobileChannelView::viewName);
    ui.mobileContainerView->add(ui.mobileChannelView);
}

void UIMobileChannelViewMediator::disposeView() {
    hallProxy()->stopMatch();
    // The slot is emptied before the view is destroyed, so a later list finds null and is ignored.
    // A second call finds null too and ends here.
    Ref<MobileChannelView> view = std::exchange(uiManager().mobileChannelView, nullptr);
    if (!view) return;
    view->leaveParent();
    view->destroy();
}

/// Shows the channel's name. Also passes on the channel's kind, from which new rooms get their settings.
void UIMobileChannelViewMediator::nameChannel() {
    // The view must exist: the callers have created it or checked it.
    uiManager().mobileChannelView->setChannelName(channelProxy()->getChannelName(), channelProxy()->channelType);
}

void UIMobileChannelViewMediator::updateRooms(const List<Ref<RoomVO>>& rooms) {
    const Ref<MobileChannelView> view = uiManager().mobileChannelView;
    if (!view) return;
    // A free channel leaves out the infection rooms and an infection channel leaves out the
    // others. With any other kind both flags are false, and the list passes unfiltered.
    const int32_t kind = channelProxy()->channelType;
    const bool free = kind == ChannelProxy::CHANNEL_FREE, evil = kind == ChannelProxy::CHANNEL_EVIL;
    auto shown = List<Ref<RoomVO>>::of();
    for (const Ref<RoomVO>& room : rooms.items())
        if (room->inEvilChannel() ? !free : !evil) shown.push(room);
    // The filtered list may be empty; the view then has no selected room.
    view->updateRoomInfo(shown);
    nameChannel();
}

} // namespace qm
