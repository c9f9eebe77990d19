#pragma once
#include "battle/logic/model/weapon/calculator/QMBattleWeaponExplosionCalculator.h"

namespace qm {

/// Blinds the local player if it looks towards the explosion.
class QMBattleWeaponFlashbangExplosionCalculator : public QMBattleWeaponExplosionCalculator {
protected:
    void explosionEffect(const Ability& ability, const Vector3& point) override;
    void explosionSound(const Ability& ability, const Vector3& point) override;

private:
    static bool isHidden(const Vector3& eye, const Vector3& offset);
};

} // namespace qm
