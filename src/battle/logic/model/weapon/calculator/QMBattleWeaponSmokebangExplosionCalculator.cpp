/*
 * Shows an explosion as smoke: a particle effect is created, moved to the point and then added to
 * the battle's world. The ability isn't used, so the smoke doesn't depend on the weapon.
 */
#include "battle/logic/model/weapon/calculator/QMBattleWeaponSmokebangExplosionCalculator.h"

#include "battle/logic/model/ability/weaponAbility/QMBattleWeaponThrowExplosionAbility.h"
#include "battle/logic/model/effect/particles/SmokebangEffect.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/QMBattle.h"

namespace qm {

void QMBattleWeaponSmokebangExplosionCalculator::explosionEffect(const Ability& /*ability*/, const Vector3& point) {
    const auto smoke = make<SmokebangEffect>(20);
    smoke->setPosition(point);
    QMBattle::getInstance()->world->addParticleEffect(smoke);
}

} // namespace qm
