#pragma once
#include "platform/display/tree/Stage.h"
#include "uikit/component/ITick.h"

namespace qm {

/// Hands each stage frame to all who registered, between `start` and `stop`. A change of the registrations shows at the
/// end of the next pass.
class TickManager : public Object {
public:
    static TickManager& instance();
    TickManager(); // a second one fails

    void start(const Ref<Stage>& stage);
    void stop();
    void registerTick(const Ref<ITick>& object); // twice counts twice
    void unRegisterTick(const Ref<ITick>& object);

private:
    void onFrame();

    std::vector<WeakRef<ITick>> tickObjects_, newObjects_; // this pass's, and the next one's
    Ref<Stage> stage_;
    int64_t lastTickTime_ = 0, curTime_ = 0;
};

} // namespace qm
