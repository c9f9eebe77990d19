/*
 * Lets the store's view set itself up first, then moves its figure into place and scales it to
 * 0.9.
 */
#include "mvc/ui/warehouse/WareHouseRoleView.h"

#include "mvc/ui/common/places.h"
#include "mvc/ui/store/Role3DView.h"

namespace qm {

void WareHouseRoleView::initData(const std::string& weaponId) {
    constexpr double x = 27, y = 43, scale = 0.9;
    StoreShowView::initData(weaponId);
    _role->setPosition(x * places::SCALE, y * places::SCALE);
    _role->setScale(scale);
}

} // namespace qm
