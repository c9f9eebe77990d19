#pragma once
#include "battle/logic/model/weapon/calculator/QMBattleWeaponExplosionCalculator.h"

#include <functional>

namespace qm {

class QMBattleNetPlayer;
class ThrowAbilityVO;

/// Harms the local player, depending on the distance. Other players' clients do the same for their players. For robots,
/// monsters and NPCs, which have no client, the thrower's client does it.
class QMBattleWeaponGrenadeExplosionCalculator : public QMBattleWeaponExplosionCalculator {
protected:
    void explosionEffect(const Ability& ability, const Vector3& point) override;
    void explosionSound(const Ability& ability, const Vector3& point) override;
    void explosionDamage(const Ability& ability, const Vector3& point) override;

    static const ThrowAbilityVO& row(const Ability& ability);
    /// Reports all hits of an explosion. `damage`: computes the damage from the distance.
    using DamageByDistance = std::function<int32_t(double distance)>;
    void harm(const Ability& ability, const Vector3& point, const DamageByDistance& damage);

private:
    void harmNpcs(const Ability& ability, const Vector3& point, const DamageByDistance& damage);
    void harmMonsters(const Ability& ability, const Vector3& point, const DamageByDistance& damage);
    void harmRobots(const Ability& ability, const Vector3& point);
    void harmRobot(const Ability& ability, const Ref<QMBattleNetPlayer>& robot, int32_t damage);
};

} // namespace qm
