#pragma once
#include <string>
#include <vector>

namespace qm {

class CommodityVO;
class WeaponVO;

/// One of a weapon's ratings, as panels show them.
struct WeaponRating {
    std::string label;
    double value;
    double full; // what fills its bar
};

/// By the kind of weapon: six of a gun, the last its ammunition; five of a melee weapon; two of a grenade. None of
/// anything else.
std::vector<WeaponRating> weaponRatings(const CommodityVO& goods);
/// Those of a gun, of any weapon.
std::vector<WeaponRating> gunRatings(const WeaponVO& weapon);

} // namespace qm
