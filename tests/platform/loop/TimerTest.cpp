/*
 * Checks timers and groups of them against a stepped clock. Listeners log the type of each event
 * with the milliseconds since the test began, so one comparison covers both order and phase.
 */
#include "platform/loop/Timer.h"

#include "platform/loop/Clock.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

class TimerTest : public testing::Test {
protected:
    Ref<Timer> listened(Ref<Timer> timer) {
        for (auto type : {Timer::TIMER, Timer::TIMER_COMPLETE})
            timer->addEventListener(type, [this](Event& event) {
                log.push_back(event.type + " " + std::to_string(Clock::runtimeMs() - begin));
            });
        // Hands the same timer back, so that making, listening and starting fit into one
        // expression.
        return timer;
    }

    StepClock clock;
    const int64_t begin = Clock::runtimeMs();
    std::vector<std::string> log;
};

} // namespace

TEST_F(TimerTest, TicksThenCompletesAndRunsAgainAfterAReset) {
    auto timer = listened(make<Timer>(100, 2));
    timer->start();
    clock.advance(50);
    timer->start(); // runs already: the phase stays
    clock.advance(1000);
    EXPECT_THAT(log, ElementsAre("timer 100", "timer 200", "timerComplete 200"));
    EXPECT_FALSE(timer->running());
    EXPECT_EQ(timer->currentCount(), 2);

    log.clear();
    timer->reset();
    timer->start();
    clock.advance(100);
    // The timer was started again at 1050, so its first tick came at 1150. The new delay counts
    // from there, and 1180 is the second and last tick.
    timer->setDelay(30);
    clock.advance(30);
    EXPECT_THAT(log, ElementsAre("timer 1150", "timer 1180", "timerComplete 1180"));
}

TEST_F(TimerTest, KeepsAFractionalPhaseOverTime) {
    auto timer = listened(make<Timer>(1000.0 / 30));
    timer->start();
    clock.advance(10'000);
    // A delay cut to 33 ms would give 303 ticks in these 10 seconds.
    EXPECT_EQ(timer->currentCount(), 300);
}

TEST_F(TimerTest, TicksOnceAfterAStallAndKeepsThePhase) {
    auto timer = listened(make<Timer>(100));
    timer->start();
    clock.stall(350);
    EXPECT_TRUE(log.empty());
    clock.advance(100);
    // The ticks at 100, 200 and 300 become a single one at 350, and the next keeps to the
    // hundreds.
    EXPECT_THAT(log, ElementsAre("timer 350", "timer 400"));
}

TEST_F(TimerTest, RunsWithoutAHolderUntilItsListenersAreGone) {
    struct Owner : Object {
        int ticks = 0;
        void onTick() { ++ticks; }
    };
    auto owner = make<Owner>();
    auto timer = make<Timer>(10);
    WeakRef<Timer> watched = timer;
    timer->addEventListener(Timer::TIMER, bind(owner, &Owner::onTick));
    timer->start();
    // A running timer lives on without a reference from outside.
    timer = nullptr;
    clock.advance(30);
    EXPECT_EQ(owner->ticks, 3);
    // The timer's only listener is bound to this owner, so the next tick finds nobody left and
    // lets the timer go.
    owner = nullptr;
    clock.advance(10);
    EXPECT_FALSE(watched.alive());
}

TEST_F(TimerTest, AStoppedTimerIsSilentAlsoWithinItsLastTick) {
    auto timer = make<Timer>(10, 1);
    // Added before the logging listeners: they still hear this tick, but no completion follows it.
    timer->addEventListener(Timer::TIMER, [&] { timer->stop(); });
    listened(timer)->start();
    clock.advance(100);
    EXPECT_THAT(log, ElementsAre("timer 10"));
}

TEST_F(TimerTest, AGroupEndsAllItsTimersAndCallsAtOnce) {
    TimerGroup group;
    auto timer = listened(group.timer(10));
    timer->start();
    // Armed after the timer and due with it, so the tick is logged first. The call behind this one
    // is cancelled although its moment has come.
    group.after(10, [&] { group.cancelAll(); });
    group.after(10, [&] { log.push_back("too late"); });
    {
        // The block ends before any time passes, and the group's end cancels its call.
        TimerGroup shortLived;
        shortLived.after(5, [&] { log.push_back("too late"); });
    }
    clock.advance(50);
    EXPECT_THAT(log, ElementsAre("timer 10"));
    EXPECT_FALSE(timer->running());
}
