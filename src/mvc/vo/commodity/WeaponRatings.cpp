/*
 * Turns a weapon's rating fields into labelled values for display, with the weapon's kind choosing
 * which ones and in what order.
 */
#include "mvc/vo/commodity/WeaponRatings.h"

#include "config/LanManager.h"
#include "constants/CommodityTypeConstants.h"
#include "mvc/vo/commodity/WeaponVO.h"

namespace qm {

static WeaponRating row(const char* key, double value, double full = 100) { return {text(key), value, full}; }

std::vector<WeaponRating> gunRatings(const WeaponVO& w) {
    // The last row measures spare rounds against 200 instead of 100, so 90 rounds come to 45% of
    // the bar. It takes the plain field, without the multiple of survival battles.
    return {row("weapon_info_damage", w.killability_s), row("weapon_info_moti", w.flexible_s),
            row("weapon_info_acc", w.accurate_s),       row("weapon_info_frate1", w.fRate_s),
            row("weapon_info_pen", w.penetrate_s),      row("weapon_info_ammo", w.bulletsCarryingCapacity, 200)};
}

std::vector<WeaponRating> weaponRatings(const CommodityVO& goods) {
    // Goods that are not a weapon make the cast null and so have no ratings.
    auto* weapon = dynamic_cast<const WeaponVO*>(&goods);
    if (!weapon) return {};
    const WeaponVO& w = *weapon;
    const int32_t type = w.type;
    if (CommodityTypeConstants::isGun(type)) return gunRatings(w);
    if (CommodityTypeConstants::isThrown(type))
        return {row("weapon_info_damage", w.killability_s), row("weapon_info_scope", w.scope_s)};
    if (type == CommodityTypeConstants::KNIFE)
        return {row("weapon_info_damage", w.killability_s), row("weapon_info_moti", w.flexible_s),
                row("weapon_info_frate", w.fRate_s), row("weapon_info_scope", w.scope_s),
                row("weapon_info_fdis", w.distance_s)};
    return {};
}

} // namespace qm
