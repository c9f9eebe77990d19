#pragma once
#include "battle/logic/model/effect/RibbonTrace.h"

namespace qm {

/// A trail in the colours of the rainbow. After `stop`, it gets shorter until it is gone.
class QMBattleGrenadeRainbowTraceEffect : public RibbonTrace {
public:
    static void artResourceInit();
    QMBattleGrenadeRainbowTraceEffect();
    void stop() override { runOut(); }
    void stopImmediately() { remove(); }
};

} // namespace qm
