#pragma once
#include "battle/logic/model/object/QMBattleMapBox.h"

namespace qm {

/// A box of infection battles: supplies for humans only.
class QMBattleEvilBox : public QMBattleMapBox {
public:
    explicit QMBattleEvilBox(int32_t id, int32_t type = 0);
    bool isPickable() const override;

protected:
    void requestPickUp() override;
};

} // namespace qm
