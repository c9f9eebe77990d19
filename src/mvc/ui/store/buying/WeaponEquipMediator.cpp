/*
 * Takes the weapon and the package's number from a notification and has the warehouse store them.
 * Only the server's answer sends the notifications that close the choice and reset the warehouse's
 * figure.
 */
#include "mvc/ui/store/buying/WeaponEquipMediator.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/Notices.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/ui/goods/Equipping.h"
#include "mvc/vo/commodity/WeaponVO.h"

namespace qm {

std::vector<std::string> WeaponEquipMediator::listNotificationInterests() { return {Names::WEAPON_EQUIP}; }

void WeaponEquipMediator::handleNotification(const Notification& notification) {
    const Ref<WeaponVO> weapon = notification.body["weapon"].as<WeaponVO>();
    // If the weapon is missing or can't be packed, nothing is sent, not even the notification that
    // closes the view.
    if (!weapon || !canPack(*weapon)) return;
    showBusy();
    // Packages count from 1 here, as `WeaponEquipView` sends them.
    warehouseProxy()->setWeaponToPackage(weapon, notification.body["index"].toInt32(),
                                         guarded(this, [](const Ref<WeaponVO>&) {
                                             sendNotification(Names::DISPOSE_WEAPON_EQUIP_VIEW);
                                             sendNotification(Names::RESET_WAREHOUSE_ROLE);
                                         }));
}

} // namespace qm
