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

    std::vector<WeakRef<ITick>> tickObjects_, newObjects_; // objects for the next frame; objects for the frame after it
    Ref<Stage> stage_;
    int64_t lastTickTime_ = 0, curTime_ = 0;
};

} // namespace qm
