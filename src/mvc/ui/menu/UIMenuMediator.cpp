#include "mvc/ui/menu/UIMenuMediator.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/manager/LogicMediatorManager.h"
#include "mvc/manager/MenuMediator.h"
#include "mvc/ui/UIManager.h"
#include "mvc/ui/common/places.h"
#include "mvc/ui/main/ContainerView.h"
#include "mvc/ui/menu/MorvaneMenuView.h"

namespace qm {

using Names = ApplicationConstants;

std::vector<std::string> UIMenuMediator::listNotificationInterests() {
    return {Names::SHOW_TOPMENU_VIEW, Names::DISPOSE_TOPMENU_VIEW, Names::HAS_NEW_EMAIL};
}

void UIMenuMediator::handleNotification(const Notification& notification) {
    if (notification.name == Names::SHOW_TOPMENU_VIEW) showMenu();
    else if (!uiManager().menuView) return;
    else if (notification.name == Names::DISPOSE_TOPMENU_VIEW) disposeMenu();
    else uiManager().menuView.as<MorvaneMenuView>()->mailAlert->setVisible(true);
}

void UIMenuMediator::showMenu() {
    UIManager& ui = uiManager();
    if (!ui.menuView) {
        ui.menuView = make<MorvaneMenuView>();
        LogicMediatorManager::instance().createMediator<MenuMediator>(MenuMediator::NAME);
    }
    const auto menu = ui.menuView.as<DisplayObject>();
    menu->setPosition(places::MENU.x, places::MENU.y);
    ui.containerView->add(menu);
    for (const char* news : {Names::SHOW_SHOOTINGRAGE_TIP, Names::CHECK_NEW_MISSION, Names::SHOW_TASK_TIP})
        sendNotification(news);
}

void UIMenuMediator::disposeMenu() {
    LogicMediatorManager::instance().removeMediator(MenuMediator::NAME);
    sendNotification(Names::DISPOSE_SHOOTINGRAGE_TIP);
    const Ref<IMenuView> menu = std::exchange(uiManager().menuView, nullptr);
    menu.as<DisplayObject>()->leaveParent();
    menu->destroy();
}

} // namespace qm
