#pragma once
#include "constants/CommodityConstants.h"
#include "platform/core/Numbers.h"
#include "platform/data/HashMap.h"

namespace qm {

class PackageVO;

/// What a figure with these weapon packages holds, as an id: the first weapon of the first four. Who has packed none holds
/// the knife that everybody gets in a battle.
std::string shownWeapon(const HashMap<Ref<PackageVO>>& packages,
                        const std::string& none = toText(PropIDConstants::QM_KNIFE));

} // namespace qm
