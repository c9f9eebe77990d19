#pragma once
#include "platform/loop/EventDispatcher.h"
#include "platform/loop/EventLoop.h"

/// Sends "timer" every `delay` ms, and "timerComplete" after the last of `repeat` ticks (0: endless). A running timer
/// is kept by the loop even if nobody holds it, and ends by itself once all its listeners are gone. After a stall one
/// tick, not a burst.
class Timer : public EventDispatcher {
public:
    explicit Timer(double delayMs, int repeatCount = 0);

    void start(); // while running: changes nothing
    void stop();
    void reset(); // stops and zeroes the count; usable again
    bool running() const { return call_ != 0; }
    int currentCount() const { return count_; }
    double delay() const { return delay_; }
    void setDelay(double ms);
    int repeatCount() const { return repeat_; }
    void setRepeatCount(int count) { repeat_ = count; }

    void addEventListener(std::string_view type, EventHandler handler, bool capture = false, int priority = 0) override;

    static constexpr std::string_view TIMER = "timer";
    static constexpr std::string_view TIMER_COMPLETE = "timerComplete";

private:
    void arm();
    void tick();

    double delay_;
    int repeat_;
    int count_ = 0;
    double due_ = 0;
    bool heard_ = false; // somebody has listened
    CallId call_ = 0;
};

/// Timers and late calls that end together: a battle session cancels all of its own at once when it quits.
class TimerGroup {
public:
    ~TimerGroup();
    Ref<Timer> timer(double delayMs, int repeatCount = 0);
    CallId after(int64_t ms, Function<void()> call);
    void cancelAll();

private:
    std::vector<WeakRef<Timer>> timers_;
    std::vector<CallId> calls_;
};
