#pragma once
#include "battle/logic/model/animation/QMBattleAnimation.h"

namespace qm {

/// Animates an ejected shell. Only `QMBattleLocalShootingWeapon` uses this class, and battles don't use that weapon.
class QMBattleShootingWeaponBulletFPAnimation : public QMBattleAnimation {
public:
    int32_t animCnt = 0; // number of clips to choose from
};

} // namespace qm
