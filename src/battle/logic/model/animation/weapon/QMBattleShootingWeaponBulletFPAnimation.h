#pragma once
#include "battle/logic/model/animation/QMBattleAnimation.h"

namespace qm {

/// A spent shell of a `QMBattleLocalShootingWeapon`, which battles don't use.
class QMBattleShootingWeaponBulletFPAnimation : public QMBattleAnimation {
public:
    int32_t animCnt = 0; // kinds of clips for it
};

} // namespace qm
