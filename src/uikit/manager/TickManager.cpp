/*
 * Passes the milliseconds since the last frame to each registered object. A pass goes through one
 * list while registering changes another, which then replaces the first. The references are weak,
 * so registering doesn't keep an object alive.
 */
#include "uikit/manager/TickManager.h"

#include "platform/core/PerWorker.h"
#include "platform/loop/Clock.h"
#include "platform/loop/EventLoop.h"

namespace qm {

namespace {
struct Made {
    bool once = false;
};
} // namespace

TickManager& TickManager::instance() { return perWorker<TickManager>(); }

TickManager::TickManager() {
    if (std::exchange(perWorker<Made>().once, true)) throw Error("this is a singleton");
}

void TickManager::start(const Ref<Stage>& stage) {
    stage_ = stage;
    stage_->addEventListener("enterFrame", bind(this, &TickManager::onFrame));
    lastTickTime_ = Clock::runtimeMs();
}
void TickManager::stop() {
    if (stage_) stage_->removeEventListener("enterFrame", bind(this, &TickManager::onFrame));
}

void TickManager::onFrame() {
    curTime_ = Clock::runtimeMs();
    // A negative interval would turn into a huge one in the unsigned cast below.
    const int64_t interval = std::max<int64_t>(curTime_ - lastTickTime_, 0);
    lastTickTime_ = curTime_;
    for (auto& weak : std::vector(tickObjects_))
        if (auto object = weak.lock())
            EventLoop::current().guard([&] { object->tick(static_cast<uint32_t>(interval)); });
    tickObjects_ = newObjects_;
}

void TickManager::registerTick(const Ref<ITick>& object) {
    // Entries of objects that are gone are cleared at the next registration. Until then `onFrame`
    // skips them.
    std::erase_if(newObjects_, [](auto& weak) { return !weak.alive(); });
    newObjects_.push_back(object);
}
void TickManager::unRegisterTick(const Ref<ITick>& object) {
    // Removes one entry, so an object registered twice is still called once.
    auto found = std::find(newObjects_.begin(), newObjects_.end(), WeakRef<ITick>(object));
    if (found != newObjects_.end()) newObjects_.erase(found);
}

} // namespace qm
