#include "platform/loop/EventLoop.h"

#include "platform/loop/Clock.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {
struct Source : LoopSource {
    int64_t due = INT64_MAX;
    std::function<void()> body;
    int64_t nextDue() const override { return due; }
    void ready() override { body(); }
};
} // namespace

class EventLoopTest : public testing::Test {
protected:
    std::function<void()> note(std::string text) {
        return [this, text] { log.push_back(text); };
    }
    StepClock clock;
    EventLoop& loop = EventLoop::current();
    std::vector<std::string> log;
};

TEST_F(EventLoopTest, CallsInOrderOfDueTimeThenOfArming) {
    loop.after(20, note("20"));
    loop.after(10, note("10 first"));
    loop.after(10, note("10 second"));
    loop.after(-5, note("at once"));
    loop.post(note("posted"));
    const CallId cancelled = loop.after(15, note("never"));
    loop.after(10, [&] { loop.cancel(cancelled); });
    EXPECT_TRUE(log.empty());
    clock.advance(30);
    EXPECT_THAT(log, ElementsAre("at once", "posted", "10 first", "10 second", "20"));
}

TEST_F(EventLoopTest, WhatArrivesDuringATurnWaitsForTheNext) {
    CallId second = 0;
    loop.post([&] {
        loop.post(note("later"));
        loop.cancel(second);
        log.push_back("first");
    });
    second = loop.after(0, note("cancelled by the one before"));
    EXPECT_TRUE(loop.turn());
    EXPECT_THAT(log, ElementsAre("first"));
    EXPECT_TRUE(loop.turn());
    EXPECT_THAT(log, ElementsAre("first", "later"));
    EXPECT_FALSE(loop.turn());
}
