#pragma once
#include "battle/logic/model/object/QMBattleMapBox.h"

namespace qm {

/// A box of survival battles. Types: 1 double gold, 2 faster movement, 3 faster shooting, 4 slower monsters,
/// 5 ammunition, others health.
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
