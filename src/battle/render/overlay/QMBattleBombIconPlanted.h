#pragma once
#include "battle/render/overlay/QMBattleWidget.h"

namespace qm {

/// Blinks while a bomb ticks.
class QMBattleBombIconPlanted : public QMBattleWidget {
public:
    static Ref<QMBattleBombIconPlanted> getInstance();

    int32_t bombState = 0;               // of `QMRenderBomb`
    void update(double /*deltaTime*/) {} // in units of 50 ms
};

} // namespace qm
