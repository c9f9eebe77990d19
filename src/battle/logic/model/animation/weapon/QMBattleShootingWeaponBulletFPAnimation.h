#pragma once
#include "battle/logic/model/animation/QMBattleAnimation.h"

namespace qm {

/// Animates a spent shell of a `QMBattleLocalShootingWeapon`, which battles don't use.
class QMBattleShootingWeaponBulletFPAnimation : public QMBattleAnimation {
public:
    int32_t animCnt = 0; // number of clips to choose from
};

} // namespace qm
