#pragma once
#include "battle/logic/model/buff/QMBattleBuff.h"

namespace qm {

/// Holds the character where it is.
class QMBattleFreezeBuff : public QMBattleBuff {
public:
    using QMBattleBuff::QMBattleBuff;
    void active() override { setFreeze(true); }
    void deactive() override { setFreeze(false); }

private:
    void setFreeze(bool on);
};

} // namespace qm
