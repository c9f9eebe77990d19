/*
 * Runs an explosion's three steps in turn; each is a virtual method that does nothing unless a
 * derived class overrides it.
 */
#include "battle/logic/model/weapon/calculator/QMBattleWeaponExplosionCalculator.h"

#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponThrowExplosionAbility.h"

namespace qm {

void QMBattleWeaponExplosionCalculator::explosionCalculate(const Ability& ability, const Vector3& point) {
    explosionEffect(ability, point);
    explosionSound(ability, point);
    explosionDamage(ability, point);
}

} // namespace qm
