#pragma once
#include "battle/logic/mode/QMBattleAdversarialMode.h"

namespace qm {

/// Grenades and knives; what is thrown never runs out.
class QMBattleGrenadeMode : public QMBattleAdversarialMode {
protected:
    bool isWeaponAllowed(int32_t id) const override;
};

} // namespace qm
