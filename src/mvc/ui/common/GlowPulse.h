#pragma once
#include "platform/display/tree/DisplayObject.h"
#include "platform/loop/Timer.h"

namespace qm {

/// A glow that swells and fades around a button, to draw the player's attention to it.
class GlowPulse : public Object {
public:
    explicit GlowPulse(const Ref<DisplayObject>& target) : target_(target) {}

    /// Asked every 100 ms whether the glow goes on; if it isn't set, the glow lasts until `stop`.
    Function<bool()> goesOn;

    void start() {
        if (timer_) return;
        timer_ = make<Timer>(100);
        timer_->addEventListener(Timer::TIMER, bind(this, &GlowPulse::step));
        timer_->start();
    }
    void stop() {
        if (timer_) timer_->stop();
        timer_ = {};
        size_ = 0, growth_ = 2;
        if (const Ref<DisplayObject> target = target_.lock()) target->setFilters({});
    }
    bool running() const { return bool(timer_); }

private:
    void step() {
        constexpr int32_t widest = 12;
        const Ref<DisplayObject> target = target_.lock();
        if (!target || (goesOn && !goesOn())) return stop();
        size_ += growth_;
        if (size_ >= widest || size_ <= 0) growth_ = -growth_;
        target->setFilters({Filter::glow(0xFFFF88, 1, size_, size_)});
    }

    WeakRef<DisplayObject> target_;
    Ref<Timer> timer_;
    int32_t size_ = 0, growth_ = 2;
};

} // namespace qm
