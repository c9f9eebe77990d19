#pragma once
#include "battle/logic/model/object/QMBattleMapBox.h"

namespace qm {

/// A box of free-for-all battles, which restores health.
class QMBattlePersonalBox : public QMBattleMapBox {
public:
    explicit QMBattlePersonalBox(int32_t id, int32_t type = 0);
    bool isPickable() const override;

protected:
    void requestPickUp() override;
};

} // namespace qm
