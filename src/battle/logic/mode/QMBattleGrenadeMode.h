#pragma once
#include "battle/logic/mode/QMBattleAdversarialMode.h"

namespace qm {

/// Battles with grenades and knives only. Grenades never run out.
class QMBattleGrenadeMode : public QMBattleAdversarialMode {
protected:
    bool isWeaponAllowed(int32_t id) const override;
};

} // namespace qm
