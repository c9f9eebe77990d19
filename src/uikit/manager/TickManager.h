#pragma once
#include "platform/display/tree/Stage.h"
#include "uikit/component/ITick.h"

namespace qm {

/// Calls all registered objects on each stage frame, between `start` and `stop`. Registering and unregistering take
/// effect at the end of a pass.
class TickManager : public Object {
public:
    static TickManager& instance();
    TickManager(); // throws if there is one already

    void start(const Ref<Stage>& stage);
    void stop();
    void registerTick(const Ref<ITick>& object); // an object registered twice is called twice
    void unRegisterTick(const Ref<ITick>& object);

private:
    void onFrame();

    // `tickObjects_`: the objects to call on the next frame. `newObjects_`: all registered objects, copied to
    // `tickObjects_` at the end of each pass.
    std::vector<WeakRef<ITick>> tickObjects_, newObjects_;
    Ref<Stage> stage_;
    int64_t lastTickTime_ = 0, curTime_ = 0;
};

} // namespace qm
