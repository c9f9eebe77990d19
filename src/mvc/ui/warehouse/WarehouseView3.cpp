/*
 * Passes updates on to the two halves of the screen: `show` with the packages and the character,
 * and `warehouse` with the list of goods. It keeps no goods itself: `init` hands over the maps,
 * and `redraw` has both halves draw again. Updates about a single item, such as `fixUpdate`, also
 * redraw both halves.
 */
#include "mvc/ui/warehouse/WarehouseView3.h"

#include "mvc/ui/warehouse/list/WarehouseListView.h"
#include "mvc/ui/warehouse/WarehouseShowView.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PackageVO.h"
#include "uikit/component/ScrollList.h"

namespace qm {

RECORD_TABLE(WarehouseView3)

void WarehouseView3::init(const HashMap<Ref<WeaponVO>>& weapons, const HashMap<Ref<PropsVO>>& props,
                          const HashMap<Ref<PropsVO>>& materials, const HashMap<Ref<CommodityVO>>& equipments,
                          const HashMap<Ref<PackageVO>>& packages, bool first) {
    warehouse->initData(weapons, props, materials, equipments, first);
    show->setPackages(packages);
    show->setRoles(equipments);
}

void WarehouseView3::refreshCurPage(const HashMap<Ref<WeaponVO>>& weapons, const HashMap<Ref<PropsVO>>& props,
                                    const HashMap<Ref<PropsVO>>& materials, const HashMap<Ref<CommodityVO>>& equipments,
                                    const HashMap<Ref<PackageVO>>& packages, bool first, bool hasBombPackage) {
    // Read before `init` fills the list anew and set again after the last redraw, so that the
    // player stays where he had scrolled. The package is not kept: `setPackages` selects the
    // first.
    const double position = getListPos();
    init(weapons, props, materials, equipments, packages, first);
    refresh(hasBombPackage);
    setListPos(position);
}

double WarehouseView3::getListPos() const { return warehouse->list->position(); }
void WarehouseView3::setListPos(double position) { warehouse->scrollTo(position); }

void WarehouseView3::refresh(bool hasBombPackage) {
    redraw();
    show->setHasBombPackage(hasBombPackage);
}

void WarehouseView3::redraw() {
    warehouse->refresh();
    show->refresh();
}

void WarehouseView3::updateMoney() { warehouse->showMoney(); }

void WarehouseView3::showRight(int32_t weaponSize, int32_t propSize, int32_t materialSize, int32_t lock) {
    warehouse->setWarehouseSize(weaponSize, propSize, materialSize, lock);
}
// Passes no state of the lock, unlike `showRight`, and redraws the goods but not the packages.
void WarehouseView3::resetWsSize(int32_t weaponSize, int32_t propSize, int32_t materialSize) {
    warehouse->setWarehouseSize(weaponSize, propSize, materialSize);
    warehouse->refresh();
}
void WarehouseView3::resetPack(int32_t package) { show->resetPack(package); }

void WarehouseView3::levelupWeapon() {
    warehouse->levelupWeapon();
    // The weapon may also be in the package on display, so that half is drawn again too.
    show->refresh();
}

} // namespace qm
