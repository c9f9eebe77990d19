#include "mvc/vo/commodity/WeaponRatings.h"

#include "config/LanManager.h"
#include "mvc/vo/commodity/WeaponVO.h"

namespace qm {

std::vector<WeaponRating> weaponRatings(const CommodityVO& goods) {
    auto* weapon = dynamic_cast<const WeaponVO*>(&goods);
    if (!weapon) return {};
    const WeaponVO& w = *weapon;
    auto row = [](const char* key, double value, double full = 100) { return WeaponRating{text(key), value, full}; };
    const int32_t type = w.type;
    if ((type >= 1 && type <= 6) || type == 19)
        return {row("weapon_info_damage", w.killability_s), row("weapon_info_moti", w.flexible_s),
                row("weapon_info_acc", w.accurate_s),       row("weapon_info_frate1", w.fRate_s),
                row("weapon_info_pen", w.penetrate_s),      row("weapon_info_ammo", w.bulletsCarryingCapacity, 200)};
    if (type >= 7 && type <= 9)
        return {row("weapon_info_damage", w.killability_s), row("weapon_info_scope", w.scope_s)};
    if (type == 10)
        return {row("weapon_info_damage", w.killability_s), row("weapon_info_moti", w.flexible_s),
                row("weapon_info_frate", w.fRate_s), row("weapon_info_scope", w.scope_s),
                row("weapon_info_fdis", w.distance_s)};
    return {};
}

} // namespace qm
