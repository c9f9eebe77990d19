#pragma once
#include "constants/CommodityConstants.h"
#include "platform/core/Numbers.h"
#include "platform/data/HashMap.h"

namespace qm {

class PackageVO;

/// Returns the id of the weapon with which a player's figure is shown: the first weapon in packages 1 to 4. If these
/// are empty, returns `none`, by default the id of the knife that everybody gets in a battle.
std::string shownWeapon(const HashMap<Ref<PackageVO>>& packages,
                        const std::string& none = toText(PropIDConstants::QM_KNIFE));

} // namespace qm
