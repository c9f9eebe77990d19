#pragma once
#include "battle/logic/model/weapon/calculator/QMBattleWeaponExplosionCalculator.h"

namespace qm {

/// Blinds the player whose view is shown, for longer if the explosion is near and in view, but not through walls.
class QMBattleWeaponFlashbangExplosionCalculator : public QMBattleWeaponExplosionCalculator {
protected:
    void explosionEffect(const Ability& ability, const Vector3& point) override;
    void explosionSound(const Ability& ability, const Vector3& point) override;

private:
    static bool isHidden(const Vector3& eye, const Vector3& offset);
};

} // namespace qm
