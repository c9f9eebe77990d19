#pragma once
#include "battle/logic/model/buff/QMBattleBuff.h"

namespace qm {

/// Multiplies the character's speed by `rate`.
class QMBattleSpeedBuff : public QMBattleBuff {
public:
    using QMBattleBuff::QMBattleBuff;
    void active() override;
    void deactive() override;

    double rate = 1;
};

} // namespace qm
