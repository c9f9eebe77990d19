/*
 * Replaces only the visible effect of an explosion; sound and damage are left to the base class.
 */
#pragma once
#include "battle/logic/model/weapon/calculator/QMBattleWeaponExplosionCalculator.h"

namespace qm {

class QMBattleWeaponSmokebangExplosionCalculator : public QMBattleWeaponExplosionCalculator {
protected:
    void explosionEffect(const Ability& ability, const Vector3& point) override;
};

} // namespace qm
