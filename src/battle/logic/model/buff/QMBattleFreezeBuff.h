#pragma once
#include "battle/logic/model/buff/QMBattleBuff.h"

namespace qm {

/// Holds the character where it is.
class QMBattleFreezeBuff : public QMBattleBuff {
public:
    using QMBattleBuff::QMBattleBuff;
    void active() override;
    void deactive() override;

private:
    void setFreeze(bool on);
};

} // namespace qm
