/*
 * Turns the events of the top menu into changes of screen. The listeners are attached once, on
 * registration, to the menu then found in the `UIManager`; the way back is chosen from the current
 * scene state.
 */
#include "mvc/ui/mobileMenu/MobileMenuMediator.h"

#include "constants/SceneStateConstants.h"
#include "mvc/events/MenuEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/hall/HallProxy.h"
#include "mvc/models/Notices.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/ui/menu/MenuScreens.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/display/input/Input.h"
#include "platform/display/tree/Sprite.h"

namespace qm {

void MobileMenuMediator::onRegister() {
    // The menu must be stored in the `UIManager` before this mediator is registered. If it is null
    // here, no listener is attached and the store, profile and return buttons have no effect.
    Ref<EventDispatcher> menu = uiManager().mobileMenuView.as<EventDispatcher>();
    if (!menu) return;
    menu->addEventListener(MenuEvent::STORE_CLICK, bind(this, &MobileMenuMediator::onStore));
    menu->addEventListener(MenuEvent::INFO_CLICK, Function<void()>(showOwnProfile));
    menu->addEventListener(MenuEvent::RETURN_CLICK, bind(this, &MobileMenuMediator::onReturn));
}

void MobileMenuMediator::onStore() {
    closeSceneScreens(true);
    sendNotification(Names::DISPOSE_ROOM_INFO_VIEW);
    sendNotification(Names::MOBILE_SHOW_STORE_VIEW);
}

void MobileMenuMediator::onReturn() {
    using Scenes = SceneStateConstants;
    // So that a double tap goes back only one step.
    if (const auto menu = uiManager().mobileMenuView.as<Sprite>()) Input::replaced(*menu);
    // A room or a channel has to be left through its proxy, with the busy display up first. These
    // two cases do not show the next screen themselves.
    switch (Scenes::state()) {
    case Scenes::MOBILE_ROOM_STATE: showBusy(); return roomProxy()->leaveRoom();
    case Scenes::MOBILE_CHANNEL_STATE: showBusy(); return hallProxy()->exitHall();
    // These three states share one step, straight to the home screen. In a state not listed, a tap
    // on return does nothing.
    case Scenes::MOBILE_FREE_MODEL_STATE:
    case Scenes::MOBILE_STORAGE_STATE:
    case Scenes::MOBILE_STORE_STATE: sendNotification(Names::MOBILE_SHOW_HOME_VIEW);
    }
}

} // namespace qm
