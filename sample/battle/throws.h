#pragma once
#include "platform/scene/Vector3.h"

namespace qm {
struct FireInTheHole;
class WeaponVO;
} // namespace qm

namespace qm::sample {

class Terrain;

/// Where a thrown weapon is when its fuse ends. Clients work out the same flight by themselves.
Vector3 burstOf(const FireInTheHole& thrown, const WeaponVO& weapon, const Terrain& terrain);
/// The throw of a player who looks along `view`. `from` is the position of his feet.
FireInTheHole thrownAlong(const Vector3& view, const Vector3& from, const WeaponVO& weapon, const Terrain& terrain);
/// The throw that ends closest to `goal`. `goal` and `from` are positions of feet.
FireInTheHole aimedThrow(const Vector3& goal, const Vector3& from, const WeaponVO& weapon, const Terrain& terrain);

} // namespace qm::sample
