#pragma once
#include "battle/logic/mode/QMBattleAdversarialMode.h"

namespace qm {

/// Knives. Duels with knives leave the rest to the server.
class QMBattleMeleeMode : public QMBattleAdversarialMode {
protected:
    bool isWeaponAllowed(int32_t id) const override;
};

} // namespace qm
