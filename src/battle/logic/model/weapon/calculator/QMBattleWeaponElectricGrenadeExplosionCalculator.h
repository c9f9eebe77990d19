#pragma once
#include "battle/logic/model/weapon/calculator/QMBattleWeaponGrenadeExplosionCalculator.h"

class Timer;

namespace qm {

/// Explodes like a normal grenade, then pulls the first infected players towards it for a while, and harms them at the
/// end. Players who were infected later aren't pulled.
class QMBattleWeaponElectricGrenadeExplosionCalculator : public QMBattleWeaponGrenadeExplosionCalculator {
public:
    void explosionCalculate(const Ability& ability, const Vector3& point) override;

protected:
    void explosionEffect(const Ability& ability, const Vector3& point) override;

private:
    static constexpr int32_t PULL_INTERVAL = 200; // ms

    void pull(const Ability& ability, const Vector3& point);
    void stopPull();

    Ref<Timer> _pullTimer;
    int32_t _pullTime = 0; // ms since the pull began
};

} // namespace qm
