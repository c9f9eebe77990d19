#pragma once
#include "battle/logic/model/weapon/QMBattleWeapon.h"

namespace qm {

class QMBattleWeaponDeviationCalculator;

/// A weapon that only the local player holds.
class QMBattleLocalWeapon : public QMBattleWeapon {
public:
    explicit QMBattleLocalWeapon(const Ref<QMBattleCharacter>& holdBy);
    ~QMBattleLocalWeapon() override;

protected:
    // --- ms
    int32_t _attackStatusTimer = 0, _holdingGunStatusTimer = 0, _reloadStatusTimer = 0, _specialAttackStatusTimer = 0;
    Ref<QMBattleAnimation> _fireEffectAnimation;
    Ref<QMBattleWeaponAbility> _rightClickAbility;
    Ref<Skin> _fireEffect;
    Ref<QMBattleWeaponDeviationCalculator> _deviationCalculator;
};

} // namespace qm
