#pragma once
#include "battle/logic/model/weapon/calculator/QMBattleWeaponExplosionCalculator.h"

#include <functional>

namespace qm {

class QMBattleNetPlayer;
class ThrowAbilityVO;

/// Harms the local player by distance; others work out their own harm. Robots, monsters and a challenge's enemies have
/// nobody who would do it for them: the thrower does.
class QMBattleWeaponGrenadeExplosionCalculator : public QMBattleWeaponExplosionCalculator {
protected:
    void explosionEffect(const Ability& ability, const Vector3& point) override;
    void explosionSound(const Ability& ability, const Vector3& point) override;
    void explosionDamage(const Ability& ability, const Vector3& point) override;

    static const ThrowAbilityVO& row(const Ability& ability);
    /// Everything but the damage, which may depend on the distance.
    using DamageByDistance = std::function<int32_t(double distance)>;
    void harm(const Ability& ability, const Vector3& point, const DamageByDistance& damage);

private:
    void harmNpcs(const Ability& ability, const Vector3& point, const DamageByDistance& damage);
    void harmMonsters(const Ability& ability, const Vector3& point, const DamageByDistance& damage);
    void harmRobots(const Ability& ability, const Vector3& point);
    void harmRobot(const Ability& ability, const Ref<QMBattleNetPlayer>& robot, int32_t damage);
};

} // namespace qm
