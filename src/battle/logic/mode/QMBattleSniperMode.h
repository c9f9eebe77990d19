#pragma once
#include "battle/logic/mode/QMBattleAdversarialMode.h"

namespace qm {

/// Sniper rifles and knives.
class QMBattleSniperMode : public QMBattleAdversarialMode {
protected:
    bool isWeaponAllowed(int32_t id) const override;
};

} // namespace qm
