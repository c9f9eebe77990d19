/*
 * Checks how elapsed time is cut into battle steps and how the stage's frame rate follows the
 * speed of the passes. The clock moves only when a test stalls it, so the results are exact.
 */
#include "battle/render/FramePacer.h"
#include "config/ToolConfig.h"
#include "hub/QMGameEngine.h"
#include "platform/loop/Clock.h"

#include <gmock/gmock.h>

using namespace qm;

namespace {
struct Pacing : testing::Test {
    StepClock clock;
    FramePacer pacer;
    Ref<ToolConfig> settings = make<ToolConfig>();
    // Lets the time pass and returns the step in milliseconds; the pacer counts in units of 50 ms,
    // so 0.8 becomes 40.
    double stepAfter(int64_t ms) {
        clock.stall(ms);
        return pacer.getDeltaTime() * 50;
    }
};
} // namespace

TEST_F(Pacing, StepsAreEqualUntilTheBacklogGrowsTooLarge) {
    QMGameEngine::s().BATTLE_FRAMERATE = 25; // steps of 40 ms
    pacer.beginBattle(settings);
    EXPECT_DOUBLE_EQ(stepAfter(60), 40);
    // The pool began with 20: 20 + 60 - 40 = 40.
    EXPECT_DOUBLE_EQ(pacer.deltaPool(), 40);
    EXPECT_DOUBLE_EQ(stepAfter(10), 40);
    EXPECT_DOUBLE_EQ(pacer.deltaPool(), 10);
    EXPECT_DOUBLE_EQ(stepAfter(250), 40);
    EXPECT_DOUBLE_EQ(pacer.deltaPool(), 220);
    // With 220 waiting, the step takes the elapsed time as it is and the pool stays level. Of the
    // next 100 ms only 70 are used, and the other 30 are dropped.
    EXPECT_DOUBLE_EQ(stepAfter(55), 55);
    EXPECT_DOUBLE_EQ(stepAfter(100), 70) << "no step is longer";
    EXPECT_DOUBLE_EQ(pacer.deltaPool(), 220);
}

TEST_F(Pacing, StartsWithTheFrameRateFromTheSettings) {
    settings->defaultFps = 50;
    pacer.beginBattle(settings);
    EXPECT_EQ(pacer.frameRate(), 50);
    settings->defaultFps = 10;
    pacer.beginBattle(settings);
    EXPECT_EQ(pacer.frameRate(), 50) << "not a sensible one";
}

TEST_F(Pacing, AdjustsTheStagesFrameRateToGet27PassesPerSecond) {
    pacer.beginBattle(settings);
    pacer.restart();
    // Called before the clock moves, so ten later passes span ten full intervals.
    pacer.frameMonitor();
    auto passes = [&](int count, int64_t ms) {
        for (int i = 0; i < count; ++i) {
            clock.stall(ms);
            pacer.frameMonitor();
        }
        return QMGameEngine::s().FAKE_BATTLE_FRAMERATE;
    };
    EXPECT_EQ(passes(10, 50), 81); // 20 a second
    EXPECT_EQ(passes(10, 37), 81); // 27
    EXPECT_EQ(passes(10, 10), 40); // 100
    EXPECT_EQ(passes(20, 200), 280);
}
