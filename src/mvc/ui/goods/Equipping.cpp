/*
 * Each check stops at the first reason against equipping and shows one toast for it; the item
 * itself is never changed.
 */
#include "mvc/ui/goods/Equipping.h"

#include "config/LanManager.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/Notices.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/vo/commodity/CharacterVO.h"
#include "mvc/vo/commodity/WeaponVO.h"

namespace qm {

bool canPack(const WeaponVO& weapon) {
    // A `packIndex` of 2 is refused with "2" in the toast; 0 goes on to the expiry check.
    if (weapon.packIndex >= 1) {
        showToast("no_z_w", toText(weapon.packIndex));
        return false;
    }
    if (!weapon.isExpired()) return true;
    showToast("weapon_out_date");
    return false;
}

bool canWear(const CharacterVO& character) {
    const char* reason = character.equipState == 1 ? "e2p_tip" : character.isExpired() ? "r_out_date" : nullptr;
    if (reason) showToast(reason);
    return !reason;
}

} // namespace qm
