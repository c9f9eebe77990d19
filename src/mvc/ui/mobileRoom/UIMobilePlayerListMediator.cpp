/*
 * Opens, fills and closes the mobile room screen and its settings popup as notifications ask for
 * it. The screen is held in the UI manager: showRoom puts it there, the other handlers look it up,
 * and disposeRoom takes it out. Requests to change a setting come up from the views as CHANGE_INFO
 * events and are passed to the room proxy. staysInRoom_ links startBattle with disposeRoom, so
 * that closing the screen for a battle doesn't leave the room.
 */
#include "mvc/ui/mobileRoom/UIMobilePlayerListMediator.h"

#include "constants/GameStateConstants.h"
#include "constants/SceneStateConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/RoomSetEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/battle/startBattle.h"
#include "mvc/models/channel/ChannelProxy.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/ui/LogicMediatorManager.h"
#include "mvc/ui/MobileDisposeView.h"
#include "mvc/ui/mobileMain/MobileContainerView.h"
#include "mvc/ui/mobileRoom/MobilePlayerListView.h"
#include "mvc/ui/mobileRoom/SetModelView.h"
#include "mvc/ui/room/RoomMediator.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/room/RoomVO.h"

namespace qm {

std::vector<std::string> UIMobilePlayerListMediator::listNotificationInterests() {
    return {
        Names::MOBILE_SHOW_PLAYERLIST_VIEW, Names::MOBILE_DISPOSE_PLAYERLIST_VIEW, Names::START_GAME,
        Names::UPDATE_ROOM_RIGHT_INFO_VIEW, Names::MOBILE_SHOW_ROOM_SET_VIEW,      Names::MOBILE_DISPOSE_ROOM_SET_VIEW};
}

// The first three names are handled without a screen. The rest need one, and the popup handlers
// use it unchecked, relying on the test here. The last branch takes whatever name is left, so a
// new name in the list of interests needs a branch of its own before it.
void UIMobilePlayerListMediator::handleNotification(const Notification& notification) {
    const std::string& name = notification.name;
    if (name == Names::MOBILE_SHOW_PLAYERLIST_VIEW) return showRoom();
    if (name == Names::MOBILE_DISPOSE_PLAYERLIST_VIEW) return disposeRoom();
    if (name == Names::START_GAME) return startBattle();
    const Ref<MobilePlayerListView> view = uiManager().mobilePlayerListView;
    if (!view) return;
    if (name == Names::MOBILE_SHOW_ROOM_SET_VIEW) showSettings();
    else if (name == Names::MOBILE_DISPOSE_ROOM_SET_VIEW) disposeSettings();
    else if (const Ref<RoomVO>& room = roomProxy()->room)
        view->resetRoomSetView(notification.body.toInt32(), room->mode);
}

// --- The screen --------------------------------------------------------------------------------------------------

void UIMobilePlayerListMediator::showRoom() {
    SceneStateConstants::setState(SceneStateConstants::MOBILE_ROOM_STATE);
    UIManager& ui = uiManager();
    // A screen that is still open is used again. The listener is added only to a new one, so
    // showing the room twice doesn't send each change twice.
    if (!ui.mobilePlayerListView) {
        ui.mobilePlayerListView = make<MobilePlayerListView>();
        ui.mobilePlayerListView->addEventListener(RoomSetEvent::CHANGE_INFO,
                                                  bind(this, &UIMobilePlayerListMediator::onChangeInfo));
    }
    MobileDisposeView::disposeView(ui, MobilePlayerListView::viewName);
    if (ui.mobileContainerView) ui.mobileContainerView->add(ui.mobilePlayerListView);
    LogicMediatorManager::instance().createMediator<RoomMediator>(RoomMediator::NAME);
    roomProxy()->checkWeapons();
    fillRoom();
}

// Without a room or players there is nothing to show, so the player goes back to the hall before
// the game state is touched.
void UIMobilePlayerListMediator::fillRoom() {
    const Ref<RoomProxy> model = roomProxy();
    if (!model->room || model->players.size() == 0) return model->goHall();
    QMGameEngine::s().gameState = GameStateConstants::ModuleState;
    sendNotification(Names::DISPOSE_LOAD_VIEW);
    const Ref<MobilePlayerListView> view = uiManager().mobilePlayerListView;
    view->updatePlayerList(model->players, model->room);
    view->setChannelName(channelProxy()->getChannelName());
}

void UIMobilePlayerListMediator::disposeRoom() {
    // The manager's pointer is emptied before anything else, so a nested call finds no screen to
    // close a second time. The local reference keeps the screen alive until it is destroyed.
    if (const Ref<MobilePlayerListView> view = std::exchange(uiManager().mobilePlayerListView, nullptr)) {
        // If `room` is null, the player has already left: another request to leave would take him out of the next room.
        if (!staysInRoom_ && roomProxy()->room) roomProxy()->leaveRoom();
        view->leaveParent();
        view->removeEventListener(RoomSetEvent::CHANGE_INFO, bind(this, &UIMobilePlayerListMediator::onChangeInfo));
        view->destroy();
    }
    LogicMediatorManager::instance().removeMediator(RoomMediator::NAME);
}

// The event names the setting and its new value, for example 1 and a mode's id from SetModelView.
void UIMobilePlayerListMediator::onChangeInfo(RoomSetEvent& event) { roomProxy()->setRoom(event.tp, event.value); }

// --- The battle --------------------------------------------------------------------------------------------------

void UIMobilePlayerListMediator::startBattle() {
    // Only covers a disposal that happens during the call below.
    staysInRoom_ = true;
    // The qualifier is needed: a plain startBattle() would call this method again without end.
    qm::startBattle();
    // From here on, closing the screen leaves the room again.
    staysInRoom_ = false;
}

// --- The settings popup ------------------------------------------------------------------------------------------

void UIMobilePlayerListMediator::showSettings() {
    UIManager& ui = uiManager();
    const Ref<MobilePlayerListView> view = ui.mobilePlayerListView;
    // At most one popup is open; a further request leaves it as it is.
    if (view->roomSetView()) return;
    const auto popup = make<SetModelView>();
    view->setRoomSetView(popup);
    view->initSetView();
    if (const auto& container = ui.mobileContainerView) {
        // Converts the container's size into the popup's unscaled units. With a width of 1920, a
        // scale of 1.5 and a popup 800 wide, x is (1280 - 800) / 2 = 240.
        const double scale = QMGameEngine::s().scaling;
        popup->setPosition((container->width() / scale - popup->width()) / 2,
                           (container->height() / scale - popup->height()) / 2);
    }
    view->add(popup);
}

void UIMobilePlayerListMediator::disposeSettings() {
    const Ref<MobilePlayerListView> view = uiManager().mobilePlayerListView;
    // The popup's own confirm button leads here, so this reference must keep it alive after the
    // view has let go of it.
    const Ref<SetModelView> popup = view->roomSetView();
    if (!popup) return;
    view->setRoomSetView({});
    popup->leaveParent();
    popup->destroy();
}

} // namespace qm
