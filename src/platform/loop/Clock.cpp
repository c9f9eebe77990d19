#include "platform/loop/Clock.h"

#include "platform/loop/EventLoop.h"

#include <algorithm>
#include <chrono>

namespace {
const auto processBegin = std::chrono::steady_clock::now();

struct SteppedTime {
    bool on = false;
    int64_t runtimeMs = 0;
    int64_t wallMs = 0;

    void moveTo(int64_t runtime) {
        wallMs += runtime - runtimeMs;
        runtimeMs = runtime;
    }
};
thread_local SteppedTime stepped;

template <class Duration>
int64_t inMs(Duration duration) {
    return std::chrono::duration_cast<std::chrono::milliseconds>(duration).count();
}

/// Turns until nothing is left to do at this moment. Something that asks for every turn there is must not hold it up.
void settle(EventLoop& loop) {
    constexpr int turnsAtOneMoment = 64;
    for (int i = 0; i < turnsAtOneMoment && loop.turn(); ++i) {}
}
} // namespace

int64_t Clock::runtimeMs() {
    return stepped.on ? stepped.runtimeMs : inMs(std::chrono::steady_clock::now() - processBegin);
}
int64_t Clock::wallMs() {
    return stepped.on ? stepped.wallMs : inMs(std::chrono::system_clock::now().time_since_epoch());
}

StepClock::StepClock(int64_t wallMs) {
    // The same moment in every run, so that no test depends on when it was started.
    constexpr int64_t firstRuntimeMs = 100'000;
    const int64_t before = Clock::runtimeMs();
    stepped = {true, firstRuntimeMs, wallMs};
    EventLoop::shiftCalls(firstRuntimeMs - before);
}
StepClock::~StepClock() {
    const int64_t before = Clock::runtimeMs();
    stepped = {};
    EventLoop::shiftCalls(Clock::runtimeMs() - before);
}

void StepClock::advance(int64_t ms) {
    EventLoop& loop = EventLoop::current();
    const int64_t end = Clock::runtimeMs() + std::max<int64_t>(ms, 0);
    settle(loop);
    while (Clock::runtimeMs() < end) {
        stepped.moveTo(std::clamp(loop.nextDue(), Clock::runtimeMs() + 1, end));
        settle(loop);
    }
}

void StepClock::stall(int64_t ms) { stepped.moveTo(stepped.runtimeMs + ms); }
void StepClock::setWall(int64_t wallMs) { stepped.wallMs = wallMs; }
