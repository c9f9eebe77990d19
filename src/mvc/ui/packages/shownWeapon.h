#pragma once
#include "constants/CommodityConstants.h"
#include "platform/core/Numbers.h"
#include "platform/data/HashMap.h"

namespace qm {

class PackageVO;

/// Returns the id of the weapon that a figure with these weapon packages holds: the first one in the first four
/// packages. `none`: the id if there is none, by default that of the knife that everybody gets in a battle.
std::string shownWeapon(const HashMap<Ref<PackageVO>>& packages,
                        const std::string& none = toText(PropIDConstants::QM_KNIFE));

} // namespace qm
