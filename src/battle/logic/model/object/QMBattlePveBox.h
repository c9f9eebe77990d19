#pragma once
#include "battle/logic/model/object/QMBattleMapBox.h"

namespace qm {

/// A box of survival battles. Types: 1 gold, 2 boost, 3 shooting, 4 slowness, 5 ammunition, others health.
class QMBattlePveBox : public QMBattleMapBox {
public:
    QMBattlePveBox(int32_t id, int32_t type);
    int32_t type() const { return _type; }
    bool isPickable() const override;

protected:
    void requestPickUp() override;

private:
    const int32_t _type;
};

} // namespace qm
