#pragma once
#include "battle/logic/mode/QMBattleAdversarialMode.h"

namespace qm {

/// Battles with knives only. In duels with knives the client allows every weapon and leaves the rule to the server.
class QMBattleMeleeMode : public QMBattleAdversarialMode {
protected:
    bool isWeaponAllowed(int32_t id) const override;
};

} // namespace qm
