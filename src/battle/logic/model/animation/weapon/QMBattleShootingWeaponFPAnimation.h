#pragma once
#include "battle/logic/model/animation/QMBattleAnimation.h"

namespace qm {

/// Animates one part (skin) of a weapon in the first-person hands, or of its muzzle flash.
class QMBattleShootingWeaponFPAnimation : public QMBattleAnimation {
public:
};

} // namespace qm
