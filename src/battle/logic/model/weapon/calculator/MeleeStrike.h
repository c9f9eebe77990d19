#pragma once
#include "platform/scene/Vector3.h"

#include <string>
#include <vector>

namespace qm {

class IDamageAbility;
class QMBattleCharacter;

/// A strike of the local player with hand, claw or blade. Reports its hits, and leaves a cut on a wall that it hits.
struct MeleeStrike {
    Vector3 radii; // radii of the ellipsoid that hits
    double reach;

    /// `hitNames`: everything that the same swing has hit already, because a swing hits each target only once.
    void strike(const QMBattleCharacter& who, IDamageAbility& ability, std::vector<std::string>& hitNames) const;
};

} // namespace qm
