/*
 * Shows the top menu in the lobby container and disposes of it, together with the mediator that
 * handles its buttons. The `UIManager` field tells whether a menu exists, and `handleNotification`
 * tests it because `disposeMenu` needs a menu.
 */
#include "mvc/ui/mobileMenu/UIMobileMenuMediator.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/ui/LogicMediatorManager.h"
#include "mvc/ui/mobileMain/MobileContainerView.h"
#include "mvc/ui/mobileMenu/MobileMenuMediator.h"
#include "mvc/ui/mobileMenu/MobileMenuView.h"
#include "mvc/ui/UIManager.h"

namespace qm {

std::vector<std::string> UIMobileMenuMediator::listNotificationInterests() {
    return {Names::MOBILE_SHOW_TOPMENU_VIEW, Names::DISPOSE_TOPMENU_VIEW};
}

void UIMobileMenuMediator::handleNotification(const Notification& notification) {
    if (notification.name == Names::MOBILE_SHOW_TOPMENU_VIEW) showMenu();
    else if (uiManager().mobileMenuView) disposeMenu();
}

void UIMobileMenuMediator::showMenu() {
    UIManager& ui = uiManager();
    if (!ui.mobileMenuView) ui.mobileMenuView = make<MobileMenuView>();
    // Must follow the creation of the view, since `MobileMenuMediator::onRegister` looks the menu
    // up in the `UIManager`.
    LogicMediatorManager::instance().createMediator<MobileMenuMediator>(MobileMenuMediator::NAME);
    // The container must exist by now; the home mediator sends `SHOW_CONTAINER_VIEW` ahead of the
    // menu's notification.
    ui.mobileContainerView->add(ui.mobileMenuView.as<DisplayObject>());
    sendNotification(Names::CHECK_NEW_MISSION);
}

void UIMobileMenuMediator::disposeMenu() {
    // The mediator goes first, while the menu it listens to still exists.
    LogicMediatorManager::instance().removeMediator(MobileMenuMediator::NAME);
    sendNotification(Names::DISPOSE_SHOOTINGRAGE_TIP);
    Ref<IMobileMenuView> menu = std::exchange(uiManager().mobileMenuView, nullptr);
    menu.as<DisplayObject>()->leaveParent();
    menu->destroy();
}

} // namespace qm
