#pragma once
#include "platform/scene/Vector3.h"

#include <string>
#include <vector>

namespace qm {

class IDamageAbility;
class QMBattleCharacter;

/// A blow of the local player, by hand, claw or blade: proposes its hits, and shows a cut on the ground that it meets.
struct MeleeStrike {
    Vector3 radii; // of what is swung
    double reach;

    /// `hitNames`: whom the same swing has hit already; each is hit once.
    void strike(const QMBattleCharacter& who, IDamageAbility& ability, std::vector<std::string>& hitNames) const;
};

} // namespace qm
