#pragma once
#include "battle/logic/model/effect/RibbonTrace.h"

namespace qm {

/// The trail behind a character that speeds up. After `stop`, it shortens until it is gone.
class QMBattleSpeedUpTraceEffect : public RibbonTrace {
public:
    static void artResourceInit() {} // nothing to load: the trail has a plain colour
    QMBattleSpeedUpTraceEffect();
    void stop() override { runOut(); }
};

} // namespace qm
