/*
 * Pins down the order in which a loop makes its calls, and what becomes of them after errors,
 * stalls and the end of their owners. Tests with the fixture drive the loop by a stepped clock, so
 * that times are exact and nobody waits; callbacks write into a log, often with the time since the
 * test began. The tests at the end use real threads and real time, where run() returns only once
 * something has stopped the loop.
 */
#include "platform/loop/EventLoop.h"

#include "platform/loop/Clock.h"

#include <gmock/gmock.h>
#include <unistd.h>

#include <thread>

using testing::ElementsAre;

namespace {

struct Source : LoopSource {
    // With these defaults a source has no descriptor and is never due; a test sets the one it
    // needs.
    int descriptor = -1;
    int64_t due = INT64_MAX;
    std::function<void()> body;
    int fileDescriptor() const override { return descriptor; }
    int64_t nextDue() const override { return due; }
    void ready() override { body(); }
};

struct Owner : Object {
    int calls = 0;
    void call() { ++calls; }
};

class EventLoopTest : public testing::Test {
protected:
    std::function<void()> note(std::string text) {
        return [this, text] { log.push_back(text); };
    }
    std::function<void()> noteTime(std::string text) {
        return [this, text] { log.push_back(text + " " + std::to_string(Clock::runtimeMs() - begin)); };
    }

    StepClock clock;
    EventLoop& loop = EventLoop::current();
    // Initialised after the clock, so that it is read from the stepped time that the log counts
    // from.
    const int64_t begin = Clock::runtimeMs();
    std::vector<std::string> log;
};

} // namespace

TEST_F(EventLoopTest, CallsInOrderOfDueTimeThenOfArming) {
    loop.after(20, noteTime("c"));
    loop.after(10, noteTime("a"));
    loop.after(10, noteTime("b"));
    // A delay below 0 counts as 0. It comes before the posted call only because it was armed
    // earlier.
    loop.after(-5, noteTime("at once"));
    loop.post(noteTime("posted"));
    const CallId cancelled = loop.after(15, note("never"));
    // Armed behind "b" for the same moment, so it runs third at 10, early enough to cancel the
    // call due at 15.
    loop.after(10, [&] {
        loop.cancel(cancelled);
        loop.post(noteTime("posted late"));
    });
    EXPECT_TRUE(log.empty());
    clock.advance(30);
    EXPECT_THAT(log, ElementsAre("at once 0", "posted 0", "a 10", "b 10", "posted late 10", "c 20"));
}

TEST_F(EventLoopTest, WhatArrivesDuringATurnWaitsForTheNext) {
    // Captured by reference, since the number exists only after the first callback has been
    // posted.
    CallId second = 0;
    auto source = std::make_shared<Source>();
    // Due at once and in every turn from its adding to its removal.
    source->due = 0;
    source->body = note("source");
    loop.post([&] {
        loop.post(note("later"));
        loop.cancel(second);
        loop.addSource(source);
        log.push_back("first");
    });
    second = loop.after(0, note("cancelled by the one before"));
    EXPECT_TRUE(loop.turn());
    EXPECT_THAT(log, ElementsAre("first"));
    // The call runs in the second turn before the source is asked, so "source" never gets into the
    // log although it was due.
    loop.post([&] { loop.removeSource(source.get()); });
    EXPECT_TRUE(loop.turn());
    EXPECT_THAT(log, ElementsAre("first", "later"));
    // The result tells whether the turn had anything to do.
    EXPECT_FALSE(loop.turn());
}

TEST_F(EventLoopTest, RepeatedCallsKeepTheirPhaseAndMakeUpForNothing) {
    const CallId tick = loop.every(10, noteTime("tick"));
    loop.after(15, [this] { clock.advance(0); }); // no turns within turns: reported, nothing else is hurt
    clock.advance(20);
    EXPECT_THAT(log, ElementsAre("tick 10", "tick 20"));

    log.clear();
    // Moves the time from 20 to 55 without a turn, so the ticks at 30, 40 and 50 are missed.
    clock.stall(35);
    clock.advance(10);
    // One late call stands for all that were missed, and the next is back on the phase at 60. The
    // one at 70 lies beyond the 65 reached here.
    EXPECT_THAT(log, ElementsAre("tick 55", "tick 60"));
    loop.cancel(tick);
    EXPECT_FALSE(loop.pending(tick));
    clock.advance(100);
    EXPECT_EQ(log.size(), 2);
}

TEST_F(EventLoopTest, AnErrorEndsOnlyItsOwnCallback) {
    std::vector<std::string> errors;
    loop.onError([&](const std::exception& error) {
        errors.push_back(error.what());
        // An error from the error handler itself must not leave the turn either, or "next" would
        // never run.
        throw Error("the handler too");
    });
    // A call through an empty reference throws an error that can be reported.
    loop.post([] { Ref<Owner>()->call(); });
    // Not an exception class, so there is no text to pass on and the handler gets a general one.
    loop.post([] { throw 1; });
    loop.post(note("next"));
    loop.turn();
    EXPECT_THAT(errors, ElementsAre("null reference", "unknown error"));
    EXPECT_THAT(log, ElementsAre("next"));
}

TEST_F(EventLoopTest, ACallEndsWithItsOwner) {
    auto owner = make<Owner>();
    auto other = make<Owner>();
    const CallId endless = loop.every(10, bind(owner, &Owner::call));
    loop.after(5, guarded(owner, note("guarded")));
    // Unlike bind and guarded, hold owns its object: it lives until the call at 5 ms has been
    // made, and ends with it.
    loop.after(5, hold(other, &Owner::call));
    WeakRef<Owner> held = other;
    other = nullptr;
    EXPECT_TRUE(held.alive());
    owner = nullptr;
    clock.advance(10);
    EXPECT_FALSE(held.alive());
    // Nobody cancels the repeated call; it is dropped because its owner is gone.
    EXPECT_FALSE(loop.pending(endless));
    EXPECT_TRUE(log.empty());
}

TEST_F(EventLoopTest, SomethingThatIsAlwaysDueDoesNotStopTheClock) {
    auto busy = std::make_shared<Source>();
    // Due in every turn, so a clock that waited until nothing was due would never move on.
    busy->due = 0;
    busy->body = [] {};
    loop.addSource(busy);
    loop.after(50, noteTime("reached"));
    clock.advance(60);
    EXPECT_THAT(log, ElementsAre("reached 50"));
    EXPECT_EQ(Clock::runtimeMs() - begin, 60);
}

// --- In real time, with real threads -----------------------------------------------------------------------------

TEST(EventLoopThreads, RunsUntilStoppedAndWakesForDescriptorsAndJobs) {
    EventLoop& loop = EventLoop::current();
    int ends[2];
    ASSERT_EQ(::pipe(ends), 0);
    std::vector<std::string> log;
    auto source = std::make_shared<Source>();
    source->descriptor = ends[0];
    source->body = [&] {
        char byte;
        ASSERT_EQ(::read(ends[0], &byte, 1), 1);
        log.push_back("descriptor");
        loop.stop();
        // Posted after the stop, so run() returns without it and it waits for the next turn.
        loop.post([&] { log.push_back("after the stop"); });
    };
    loop.addSource(source);
    // The thread only posts. The job runs in the loop's own thread, as does the source, so the log
    // needs no lock.
    std::thread other([remote = loop.remote(), &log, end = ends[1]] {
        remote.post([&log, end] {
            log.push_back("job");
            ASSERT_EQ(::write(end, "x", 1), 1);
        });
    });
    loop.run();
    other.join();
    EXPECT_THAT(log, ElementsAre("job", "descriptor"));
    loop.turn();
    EXPECT_THAT(log, ElementsAre("job", "descriptor", "after the stop"));
    ::close(ends[0]);
    ::close(ends[1]);
}

TEST(EventLoopThreads, WorkAsideAnswersHereEvenWhenItFails) {
    EventLoop& loop = EventLoop::current();
    std::vector<std::string> errors;
    loop.onError([&](const std::exception& error) { errors.push_back(error.what()); });
    const auto here = std::this_thread::get_id();
    constexpr int jobs = 20;
    std::vector<int> results(jobs);
    int answers = 0;
    for (int i = 0; i < jobs; ++i)
        runAside(
            [&result = results[static_cast<size_t>(i)], i, here] {
                // Thrown before the result is written, which therefore stays 0. The error is
                // reported here and the answer still comes, so the count reaches 20.
                if (i == 3) throw IoError("no such file");
                result = std::this_thread::get_id() == here ? -1 : i * i;
            },
            [&, i] {
                EXPECT_EQ(results[static_cast<size_t>(i)], i == 3 ? 0 : i * i);
                if (++answers == jobs) loop.stop();
            });
    // Answers come through the loop, so none can be there before it turns.
    EXPECT_EQ(answers, 0);
    loop.run();
    EXPECT_EQ(answers, jobs);
    EXPECT_THAT(errors, ElementsAre("no such file"));
}

TEST(EventLoopThreads, AThreadWithALoopHasItsOwnStatics) {
    struct Count {
        int value = 0;
    };
    perWorker<Count>().value = 1;
    EventLoop::Remote left;
    int seen = -1;
    {
        LoopThread thread([&] {
            // Sees the thread's own 0 and not the 1 set above, and leaves 1 behind. The first
            // posted job then adds 1 * 10, so seen ends as 10.
            seen = perWorker<Count>().value++;
            left = EventLoop::current().remote();
            // Is never cancelled, so the thread has to end with a call still armed.
            EventLoop::current().every(1, [] {});
        });
        thread.post([&] { seen += perWorker<Count>().value * 10; });
        // Posted last, so this thread's loop stops only after the job before has run.
        thread.post([remote = EventLoop::current().remote()] { remote.stop(); });
        EventLoop::current().run();
    }
    EXPECT_EQ(seen, 10);
    EXPECT_EQ(perWorker<Count>().value, 1);
    // A remote may outlive its loop; what is posted to it then is dropped.
    left.post([] { FAIL() << "its loop is gone"; });
}
