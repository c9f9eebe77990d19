#pragma once
#include "battle/logic/model/effect/RibbonTrace.h"

namespace qm {

/// A thrown grenade's trail.
class QMBattleGrenadeTraceEffect : public RibbonTrace {
public:
    static void artResourceInit() {} // nothing to load: the trail has a plain colour
    QMBattleGrenadeTraceEffect();
    void stop() override { remove(); }
};

} // namespace qm
