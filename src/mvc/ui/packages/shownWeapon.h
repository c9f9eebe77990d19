#pragma once
#include "platform/data/HashMap.h"

namespace qm {

class PackageVO;

/// What a figure with these weapon packages holds, as an id: the first weapon of the first four. Who has packed none holds
/// the knife that everybody gets in a battle.
std::string shownWeapon(const HashMap<Ref<PackageVO>>& packages, const char* none = "901");

} // namespace qm
