#pragma once
#include "zgamenet/zgame/executor/io/StatusUnit.h"

namespace qm {

/// Holds a participant's current status unit: the record of its position and actions that clients exchange. `onTick` is
/// called in each logic step; `deltaTime` is the step's length in units of 50 ms.
class BaseExecutor : public Object {
public:
    /// Milliseconds since the battle began.
    static int32_t battleTime();

    virtual void onTick(double deltaTime) { update(deltaTime); }
    virtual void update(double /*deltaTime*/) {}
    virtual void afterSync() {} // called after a status unit was sent, or became the current one

protected:
    Ref<StatusUnit> _currentSu = make<StatusUnit>();
};

} // namespace qm
