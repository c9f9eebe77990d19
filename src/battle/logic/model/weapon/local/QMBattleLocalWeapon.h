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
    double _reloadStatusTimer = 0;                 // ms since the holder began to reload
    Ref<QMBattleWeaponAbility> _rightClickAbility; // the ability for the right mouse button
    Ref<QMBattleWeaponDeviationCalculator> _deviationCalculator;
};

} // namespace qm
