#pragma once
#include "battle/logic/model/effect/RibbonTrace.h"

namespace qm {

/// Behind one who speeds up. Stopped, it runs out.
class QMBattleSpeedUpTraceEffect : public RibbonTrace {
public:
    static void artResourceInit() {} // a plain colour
    QMBattleSpeedUpTraceEffect();
    void stop() override { runOut(); }
};

} // namespace qm
