#pragma once
#include "battle/logic/model/buff/QMBattleBuff.h"

namespace qm {

/// Absorbs a share of the damage.
class QMBattleShieldBuff : public QMBattleBuff {
public:
    using QMBattleBuff::QMBattleBuff;
    void active() override;
    void deactive() override;

    double rate = 1;
};

} // namespace qm
