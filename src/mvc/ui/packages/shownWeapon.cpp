/*
 * Searches by package first and by slot second, so a melee weapon in package 1 wins over a primary
 * weapon in package 2; package 5 isn't looked at.
 */
#include "mvc/ui/packages/shownWeapon.h"

#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PackageVO.h"

namespace qm {

std::string shownWeapon(const HashMap<Ref<PackageVO>>& packages, const std::string& none) {
    for (const char* key : {"1", "2", "3", "4"}) {
        const Ref<PackageVO> package = packages.getValue(key);
        if (!package) continue;
        for (const Ref<WeaponVO>& weapon : {package->primaryWeapon, package->secondaryWeapon, package->meleeWeapon})
            if (weapon) return toText(weapon->id);
    }
    return none;
}

} // namespace qm
