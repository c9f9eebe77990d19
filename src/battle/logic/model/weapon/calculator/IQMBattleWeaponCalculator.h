#pragma once
#include "platform/core/Ref.h"
#include "platform/scene/Vector3.h"

namespace qm {

class QMBattleWeaponThrowExplosionAbility;

/// Computes the effects of a thrown weapon's explosion.
class IQMBattleWeaponCalculator {
public:
    virtual ~IQMBattleWeaponCalculator() = default;
    virtual void explosionCalculate(const Ref<QMBattleWeaponThrowExplosionAbility>& ability, const Vector3& point) = 0;
};

} // namespace qm
