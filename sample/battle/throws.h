#pragma once
#include "platform/scene/Vector3.h"

namespace qm {
struct FireInTheHole;
class WeaponVO;
} // namespace qm

namespace qm::sample {

class Terrain;

/// Where a thrown weapon is when its fuse is over: clients let it fly the same way.
Vector3 burstOf(const FireInTheHole& thrown, const WeaponVO& weapon, const Terrain& terrain);
/// A throw that ends as near to a place as it gets. Both places are those of feet.
FireInTheHole aimedThrow(const Vector3& goal, const Vector3& from, const WeaponVO& weapon, const Terrain& terrain);

} // namespace qm::sample
