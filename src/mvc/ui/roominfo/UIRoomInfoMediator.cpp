/*
 * Creates the info panel with its mediator on one notification and removes both on the other. The
 * order matters: the view is stored in `UIManager` before `RoomInfoMediator` is created, because
 * that mediator looks it up there, and on closing the mediator goes first.
 */
#include "mvc/ui/roominfo/UIRoomInfoMediator.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/channel/ChannelProxy.h"
#include "mvc/ui/common/places.h"
#include "mvc/ui/LogicMediatorManager.h"
#include "mvc/ui/main/ContainerView.h"
#include "mvc/ui/roominfo/MorvaneRoomInfoView.h"
#include "mvc/ui/roominfo/RoomInfoMediator.h"
#include "mvc/ui/UIManager.h"

namespace qm {

std::vector<std::string> UIRoomInfoMediator::listNotificationInterests() {
    return {Names::SHOW_ROOM_INFO_VIEW, Names::DISPOSE_ROOM_INFO_VIEW};
}

void UIRoomInfoMediator::handleNotification(const Notification& notification) {
    if (notification.name == Names::SHOW_ROOM_INFO_VIEW) show();
    else dispose();
}

void UIRoomInfoMediator::show() {
    UIManager& ui = uiManager();
    // A panel that is already open is used again.
    if (!ui.roomInfoView) ui.roomInfoView = make<MorvaneRoomInfoView>();
    LogicMediatorManager::instance().createMediator<RoomInfoMediator>(RoomInfoMediator::NAME);
    const auto panel = ui.roomInfoView.as<DisplayObject>();
    panel->setPosition(places::SIDE.x, places::SIDE.y);
    if (ui.containerView) ui.containerView->add(panel);
    ui.roomInfoView->showChannel(channelProxy()->getChannelName());
}

void UIRoomInfoMediator::dispose() {
    LogicMediatorManager::instance().removeMediator(RoomInfoMediator::NAME);
    // The reference in `UIManager` is cleared before the view is destroyed, so nothing can find a
    // destroyed view there. If no panel is open, nothing is destroyed.
    if (const auto view = std::exchange(uiManager().roomInfoView, nullptr)) view->destroy();
}

} // namespace qm
