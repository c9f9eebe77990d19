#pragma once
#include "platform/core/Function.h"
#include "platform/core/PerWorker.h"

#include <cstdint>
#include <exception>
#include <functional>
#include <memory>

using CallId = uint64_t; // 0 names no call

/// Something that joins the loop: a window, the web, a link, a socket.
class LoopSource {
public:
    virtual ~LoopSource() = default;
    /// Readable descriptors wake the loop; -1 for none.
    virtual int fileDescriptor() const { return -1; }
    /// When `ready` wants to be called without one, by `Clock::runtimeMs`; INT64_MAX for never.
    virtual int64_t nextDue() const { return INT64_MAX; }
    /// Hands over a bounded share of what waits, so that no source starves the others.
    virtual void ready() = 0;
};

/// One a worker, made at the top of its thread; holds the worker's statics. Nothing is called back inside the call that
/// asked for it, 0 ms and instant failures included; what arrives during a turn belongs to the next. Due calls run in
/// order of due time, then of arming. Whatever a callback throws is logged and passed to `onError`; the loop goes on.
class EventLoop {
public:
    EventLoop();
    ~EventLoop();
    EventLoop(const EventLoop&) = delete;
    EventLoop& operator=(const EventLoop&) = delete;

    static EventLoop& current(); // throws on a thread without one

    void run();  // until stop()
    void stop(); // also from another thread; the callback in progress ends, the others stay where they are
    /// One turn; waits at most so long for something to do. True when anything ran.
    bool turn(int64_t maxWaitMs = 0);

    void post(Function<void()> call);
    CallId after(int64_t ms, Function<void()> call);
    CallId every(int64_t ms, Function<void()> call); // after a stall once, not in a burst; the phase is kept
    void cancel(CallId id);
    bool pending(CallId id) const;

    void addSource(std::shared_ptr<LoopSource> source);
    void removeSource(const LoopSource* source);

    void onError(Function<void(const std::exception&)> handler);
    /// Runs it as a callback of the loop: what it throws is logged and reported.
    void guard(const std::function<void()>& call);

    /// The only call that other threads may make. The job holds plain values and shared bytes, never a Ref, Function,
    /// Value or List. A handle stays valid after the loop is gone, and then does nothing.
    class Remote {
    public:
        void post(std::function<void()> job) const;
        void stop() const;

    private:
        friend class EventLoop;
        struct Inbox;
        std::shared_ptr<Inbox> inbox_;
    };
    Remote remote() const;
    void postFromThread(std::function<void()> job) const { remote().post(std::move(job)); }

private:
    friend class StepClock;
    int64_t nextDue() const;
    static void shiftCalls(int64_t ms); // when this thread's clock changes

    struct Calls;
    WorkerStatics statics_;
    std::unique_ptr<Calls> calls_;
};

/// Pure work on another thread, the answer on this loop. The job holds plain values and shared bytes only; `done` stays
/// here, and is also called when the job threw: that is logged and reported like a callback's error.
void runAside(std::function<void()> job, Function<void()> done);
/// Whether this worker still waits for such work.
bool waitsForWorkAside();

/// One more thread with a loop and statics of its own, counted as primordial: the sample server, a second client.
class LoopThread {
public:
    /// `start` runs on the new thread before its loop does.
    explicit LoopThread(std::function<void()> start, std::string_view name = "loop");
    ~LoopThread(); // stops the loop and waits for the thread
    void post(std::function<void()> job) const;

private:
    struct State;
    std::unique_ptr<State> state_;
};
