#pragma once
#include "battle/logic/mode/QMBattleAdversarialMode.h"

namespace qm {

/// Pistols and knives.
class QMBattlePistolMode : public QMBattleAdversarialMode {
protected:
    bool isWeaponAllowed(int32_t id) const override;
};

} // namespace qm
