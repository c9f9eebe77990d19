#pragma once
#include "battle/logic/model/animation/QMBattleAnimation.h"

namespace qm {

/// A skin of a weapon in the first-person hands, or of its muzzle.
class QMBattleShootingWeaponFPAnimation : public QMBattleAnimation {
public:
};

} // namespace qm
