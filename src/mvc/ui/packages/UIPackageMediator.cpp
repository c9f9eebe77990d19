/*
 * Creates and removes the strip together with the `PackageMediator` that feeds it. `show` depends
 * on its order: the strip goes into `UIManager` first, because the mediator looks for it there on
 * registering, and the request for data comes last, because the mediator has to be there to answer
 * it.
 */
#include "mvc/ui/packages/UIPackageMediator.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/ui/common/places.h"
#include "mvc/ui/LogicMediatorManager.h"
#include "mvc/ui/main/ContainerView.h"
#include "mvc/ui/packages/MorvanePackageView.h"
#include "mvc/ui/packages/PackageMediator.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PackageVO.h"

namespace qm {

std::vector<std::string> UIPackageMediator::listNotificationInterests() {
    return {Names::SHOW_PACKAGE_VIEW, Names::DISPOSE_PACKAGE_VIEW};
}

void UIPackageMediator::handleNotification(const Notification& notification) {
    if (notification.name == Names::SHOW_PACKAGE_VIEW) show();
    else dispose();
}

void UIPackageMediator::show() {
    UIManager& ui = uiManager();
    // The old strip has to be gone before `ui.packageView` is set below, or `dispose` would take
    // the new one.
    if (ui.packageView) sendNotification(Names::DISPOSE_PACKAGE_VIEW);
    const auto strip = make<MorvanePackageView>();
    strip->setPosition(places::LOADOUT.x, places::LOADOUT.y);
    ui.packageView = strip;
    LogicMediatorManager::instance().createMediator<PackageMediator>(PackageMediator::NAME);
    if (ui.containerView) ui.containerView->addAt(strip, 1); // just above the background, so that menus can cover it
    sendNotification(Names::INIT_PACKAGE_DATA);
}

void UIPackageMediator::dispose() {
    LogicMediatorManager::instance().removeMediator(PackageMediator::NAME);
    if (const auto view = std::exchange(uiManager().packageView, nullptr)) view->destroy();
}

} // namespace qm
