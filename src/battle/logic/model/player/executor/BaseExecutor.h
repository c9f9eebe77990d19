#pragma once
#include "zgamenet/zgame/executor/io/StatusUnit.h"

namespace qm {

/// Holds a participant's current status unit and is stepped once a logic step. Steps are in units of 50 ms.
class BaseExecutor : public Object {
public:
    /// Milliseconds since the battle began.
    static int32_t battleTime();

    virtual void onTick(double deltaTime) { update(deltaTime); }
    virtual void update(double /*deltaTime*/) {}
    virtual void afterSync() {} // a unit was sent, or taken over

protected:
    Ref<StatusUnit> _currentSu = make<StatusUnit>();
};

} // namespace qm
