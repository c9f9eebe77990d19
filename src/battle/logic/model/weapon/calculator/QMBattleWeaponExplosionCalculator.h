#pragma once
#include "battle/logic/model/weapon/calculator/IQMBattleWeaponCalculator.h"

namespace qm {

/// Handles a thrown weapon's explosion: shows the effect, plays the sound and computes the damage, in this order.
/// Derived classes implement the steps that their weapon needs.
class QMBattleWeaponExplosionCalculator : public Object, public IQMBattleWeaponCalculator {
public:
    using Ability = Ref<QMBattleWeaponThrowExplosionAbility>;

    void explosionCalculate(const Ability& ability, const Vector3& point) override;

protected:
    virtual void explosionEffect(const Ability& /*ability*/, const Vector3& /*point*/) {}
    virtual void explosionSound(const Ability& /*ability*/, const Vector3& /*point*/) {}
    virtual void explosionDamage(const Ability& /*ability*/, const Vector3& /*point*/) {}
};

} // namespace qm
