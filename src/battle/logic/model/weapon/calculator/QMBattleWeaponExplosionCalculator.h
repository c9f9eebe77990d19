#pragma once
#include "battle/logic/model/weapon/calculator/IQMBattleWeaponCalculator.h"

namespace qm {

/// Effect, sound and harm, in this order; each kind fills in what it has.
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
