/*
 * Passes data and state from notifications on to the strip of packages, and the strip's event back
 * as a notification. It keeps no pointer of its own but asks `UIManager` each time, so
 * notifications without a strip do nothing.
 */
#include "mvc/ui/packages/PackageMediator.h"

#include "mvc/events/GoodsEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/Notices.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/ui/packages/IPackageView.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PackageVO.h"

namespace qm {

std::vector<std::string> PackageMediator::listNotificationInterests() {
    return {Names::INIT_PACKAGE_DATA, Names::MENU_STATUS, Names::UPDATE_DURABLE};
}

void PackageMediator::handleNotification(const Notification& notification) {
    const Ref<IPackageView> strip = uiManager().packageView;
    if (!strip) return;
    if (notification.name == Names::INIT_PACKAGE_DATA) strip->initData(warehouseProxy()->packages);
    else if (notification.name == Names::MENU_STATUS) strip->updateButton(notification.body.isTrue());
    else strip->updateDurable(listFrom<WeaponVO>(notification.body));
}

// The listener is added just once, so the strip must be in `UIManager` before this mediator is
// registered. The cast is needed because `IPackageView` itself has no events.
void PackageMediator::onRegister() {
    if (const auto strip = uiManager().packageView.as<EventDispatcher>())
        strip->addEventListener(GoodsEvent::GO_WAREHOUSE, bind(this, &PackageMediator::goWarehouse));
}
void PackageMediator::goWarehouse() { sendNotification(Names::GO_WAREHOUSE); }

} // namespace qm
