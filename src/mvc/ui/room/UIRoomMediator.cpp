/*
 * Opens and closes the desktop room screen together with its RoomMediator, and launches the battle
 * on START_GAME. showRoom replaces the hall, builds view and mediator, and then sends the
 * notifications that fill the screen and the panels around it.
 */
#include "mvc/ui/room/UIRoomMediator.h"

#include "constants/SceneStateConstants.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/battle/startBattle.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/ui/common/places.h"
#include "mvc/ui/LogicMediatorManager.h"
#include "mvc/ui/main/ContainerView.h"
#include "mvc/ui/room/MorvaneRoomView.h"
#include "mvc/ui/room/RoomMediator.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/room/RoomVO.h"

namespace qm {

std::vector<std::string> UIRoomMediator::listNotificationInterests() {
    return {Names::SHOW_ROOM_ALL, Names::DISPOSE_ROOM_VIEW, Names::START_GAME};
}

void UIRoomMediator::handleNotification(const Notification& notification) {
    if (notification.name == Names::SHOW_ROOM_ALL) showRoom();
    else if (notification.name == Names::DISPOSE_ROOM_VIEW) disposeRoom();
    else startBattle();
}

void UIRoomMediator::showRoom() {
    const Ref<RoomProxy> model = roomProxy();
    // The player has left or was kicked while another screen covered the room.
    if (!model->room || model->players.size() == 0) return model->goHall();
    sendNotification(Names::DISPOSE_HALL_VIEW);
    SceneStateConstants::setState(SceneStateConstants::ROOM_STATE);
    // Removes an earlier screen and its mediator, so that showing the room twice leaves one of
    // each.
    disposeRoom();
    UIManager& ui = uiManager();
    const auto view = make<MorvaneRoomView>();
    view->setPosition(places::MAIN.x, places::MAIN.y);
    ui.roomView = view;
    if (ui.containerView) ui.containerView->add(view);
    // Comes after ui.roomView is set, because RoomMediator attaches its listeners on registration,
    // and before SHOW_ROOM_LIST, which it answers by filling the view.
    LogicMediatorManager::instance().createMediator<RoomMediator>(RoomMediator::NAME);
    // The hall opens this panel, but invited players skip the hall.
    if (!ui.roomInfoView) sendNotification(Names::SHOW_ROOM_INFO_VIEW);
    sendNotification(Names::SHOW_ROOM_RIGHT_INFO_VIEW, model->room);
    sendNotification(Names::SHOW_PACKAGE_VIEW);
    sendNotification(Names::SHOW_ROOM_LIST);
    model->checkWeapons();
}

void UIRoomMediator::disposeRoom() {
    LogicMediatorManager::instance().removeMediator(RoomMediator::NAME);
    // roomView is emptied before dispose, so nobody finds a view there that is being taken down.
    // Without a screen nothing is disposed.
    if (const auto view = std::exchange(uiManager().roomView, nullptr)) view->dispose();
}

} // namespace qm
