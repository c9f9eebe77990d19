#pragma once
#include "battle/logic/model/weapon/calculator/QMBattleWeaponGrenadeExplosionCalculator.h"

class Timer;

namespace qm {

/// Pulls the players infected first towards the grenade for a while, then harms them; more after a longer pull.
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
