/*
 * Makes ticks out of single loop calls: each tick arms the next and then tells the listeners. The
 * exact due time is kept with its fraction, so rounding up to whole ms does not add up. A group
 * holds its timers weakly and its late calls by id, and can cancel them together.
 */
#include "platform/loop/Timer.h"

#include "platform/core/Numbers.h"
#include "platform/loop/Clock.h"

#include <algorithm>
#include <cmath>

Timer::Timer(double delayMs, int repeatCount) : delay_(delayMs), repeat_(repeatCount) {}

void Timer::addEventListener(std::string_view type, EventHandler handler, bool capture, int priority) {
    EventDispatcher::addEventListener(type, std::move(handler), capture, priority);
    heard_ = true;
}

void Timer::start() {
    if (running()) return;
    due_ = static_cast<double>(Clock::runtimeMs());
    arm();
}

void Timer::stop() {
    if (running()) EventLoop::current().cancel(std::exchange(call_, 0));
}

void Timer::reset() {
    stop();
    count_ = 0;
}

void Timer::setDelay(double ms) {
    delay_ = ms;
    if (!running()) return;
    stop();
    start();
}

/// The next tick lies whole delays after the last one, also when the delay is no whole number or ticks were missed.
void Timer::arm() {
    const double now = static_cast<double>(Clock::runtimeMs());
    const double period = std::max(1.0, delay_);
    // Due 1000, delay 100, now 1350: floor(3.5) + 1 gives 4 delays, so 1400. With the clock behind
    // the due time it still moves on by one.
    due_ += period * std::max(1.0, std::floor((now - due_) / period) + 1);
    call_ = EventLoop::current().after(toInt64(std::ceil(due_ - now)), hold(this, &Timer::tick));
}

void Timer::tick() {
    call_ = 0;
    // Not arming again lets go of the loop's hold; a timer never listened to keeps counting.
    if (heard_ && !hasEventListener(TIMER) && !hasEventListener(TIMER_COMPLETE)) return;
    ++count_;
    // Armed before the listeners run, so that they can stop or restart it; the check of `running`
    // below relies on that.
    arm();
    dispatchEvent(TIMER);
    if (!running() || repeat_ <= 0 || count_ < repeat_) return;
    stop();
    dispatchEvent(TIMER_COMPLETE);
}

TimerGroup::~TimerGroup() {
    try {
        cancelAll();
    } catch (const Error&) {
        // The loop is gone, and all timers with it.
    }
}

Ref<Timer> TimerGroup::timer(double delayMs, int repeatCount) {
    std::erase_if(timers_, [](auto& timer) { return !timer.alive(); });
    auto made = make<Timer>(delayMs, repeatCount);
    timers_.push_back(made);
    return made;
}

CallId TimerGroup::after(int64_t ms, Function<void()> call) {
    EventLoop& loop = EventLoop::current();
    std::erase_if(calls_, [&loop](CallId id) { return !loop.pending(id); });
    return calls_.emplace_back(loop.after(ms, std::move(call)));
}

void TimerGroup::cancelAll() {
    for (auto& timer : std::exchange(timers_, {}))
        if (auto running = timer.lock()) running->stop();
    for (CallId id : std::exchange(calls_, {})) EventLoop::current().cancel(id);
}
