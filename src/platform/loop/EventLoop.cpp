/*
 * Runs the callbacks of one thread in turns. Other threads reach it only through the inbox: they
 * queue a job or set the stop flag and ring an eventfd, which ends the poll. A turn waits for the
 * inbox, the earliest due call or a source, notes what is to be done, then runs jobs, due calls
 * and sources in that order, each through `guard`. What lies outside the inbox belongs to the
 * loop's thread and has no lock. The inbox is held jointly with the remotes, so it can outlive the
 * loop.
 */
#include "platform/loop/EventLoop.h"

#include "platform/core/Errors.h"
#include "platform/core/Log.h"
#include "platform/loop/Clock.h"

#include <poll.h>
#include <sys/eventfd.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <deque>
#include <mutex>
#include <set>
#include <string>
#include <unordered_map>
#include <vector>

namespace {
// Loops on one thread nest: the constructor puts the new one here and keeps the former in `outer`,
// the destructor puts that back, so they must end in reverse order.
thread_local EventLoop* threadLoop = nullptr;

// Leaves room for adding the clock's time to a delay without overflow.
constexpr int64_t longestDelayMs = INT64_MAX / 4;
constexpr int64_t longestWaitMs = 3'600'000;
} // namespace

// --- The inbox: all that other threads ever touch ----------------------------------------------------------------

struct EventLoop::Remote::Inbox {
    // Closed with the last holder, so a remote that outlives the loop never writes to a descriptor
    // number given out anew.
    ~Inbox() { ::close(wake); }

    void ring() const {
        const uint64_t one = 1;
        [[maybe_unused]] ssize_t written = ::write(wake, &one, sizeof one); // full means: rung already
    }
    void silence() const {
        uint64_t count;
        [[maybe_unused]] ssize_t got = ::read(wake, &count, sizeof count);
    }

    const int wake = ::eventfd(0, EFD_NONBLOCK | EFD_CLOEXEC);
    std::atomic<bool> stopped{false};
    std::mutex mutex;
    std::vector<std::function<void()>> jobs;
    bool open = true;
};

void EventLoop::Remote::post(std::function<void()> job) const {
    if (!inbox_) return;
    std::lock_guard lock(inbox_->mutex);
    if (!inbox_->open) return;
    inbox_->jobs.push_back(std::move(job));
    // The loop takes all jobs together, so only the first one into an empty inbox needs to ring.
    if (inbox_->jobs.size() == 1) inbox_->ring();
}

void EventLoop::Remote::stop() const {
    if (!inbox_) return;
    inbox_->stopped = true;
    inbox_->ring();
}

// --- What waits in the loop --------------------------------------------------------------------------------------

struct EventLoop::Calls {
    struct Call {
        int64_t due;
        int64_t period; // 0 for a single call
        Function<void()> body;
    };

    // The same due time and id stand in `order` and in `calls`; whoever changes one must change
    // the other, or `disarm` misses the entry. Ids start at 1.
    CallId arm(int64_t delayMs, int64_t periodMs, Function<void()> body) {
        const int64_t due = Clock::runtimeMs() + std::clamp<int64_t>(delayMs, 0, longestDelayMs);
        order.emplace(due, ++lastId);
        calls.emplace(lastId, Call{due, periodMs, std::move(body)});
        return lastId;
    }
    void disarm(CallId id) {
        auto found = calls.find(id);
        if (found == calls.end()) return;
        order.erase({found->second.due, id});
        Function<void()> dropped = std::move(found->second.body); // its end may call back in here
        calls.erase(found);
    }
    // Gives ids and not bodies: `take` looks each one up again, so a call cancelled by an earlier
    // callback of the turn is left out.
    std::vector<CallId> dueNow() const {
        std::vector<CallId> due;
        for (auto call = order.begin(); call != order.end() && call->first <= Clock::runtimeMs(); ++call)
            due.push_back(call->second);
        return due;
    }
    /// What to call now, after the next time has been armed. Empty when it was cancelled meanwhile.
    Function<void()> take(CallId id) {
        auto found = calls.find(id);
        if (found == calls.end()) return {};
        Call& call = found->second;
        // A copy, since a repeating call keeps the original for the next time, and the callback
        // may cancel itself while it runs.
        Function<void()> body = call.body;
        if (call.period == 0 || !body) {
            disarm(id);
            return body;
        }
        order.erase({call.due, id});
        // Due 100, period 40, now 190: 90 / 40 is 2, plus 1 makes 3 periods, so the next is due at
        // 220.
        call.due += call.period * ((Clock::runtimeMs() - call.due) / call.period + 1); // missed ones are not made up
        order.emplace(call.due, id);
        return body;
    }

    // A stop counts only under `run`; asked for earlier it stays set and makes the next `run`
    // return before its first turn.
    bool stopping() const { return running && inbox->stopped; }
    void fetchJobs() {
        std::vector<std::function<void()>> arrived;
        {
            std::lock_guard lock(inbox->mutex);
            if (inbox->jobs.empty()) return;
            arrived.swap(inbox->jobs);
        }
        std::move(arrived.begin(), arrived.end(), std::back_inserter(jobs));
    }
    std::vector<std::shared_ptr<LoopSource>> waitForSources(int64_t waitMs);

    EventLoop* outer = nullptr;
    std::shared_ptr<Remote::Inbox> inbox = std::make_shared<Remote::Inbox>();
    std::deque<std::function<void()>> jobs; // from other threads, taken over and not yet run

    std::unordered_map<CallId, Call> calls;
    std::set<std::pair<int64_t, CallId>> order; // by due time, then by arming
    CallId lastId = 0;

    std::vector<std::shared_ptr<LoopSource>> sources;
    Function<void(const std::exception&)> onError;
    bool running = false;
    bool turning = false;
};

/// Waits until there is something to do, at most so long, and gives the sources that are ready.
std::vector<std::shared_ptr<LoopSource>> EventLoop::Calls::waitForSources(int64_t waitMs) {
    int64_t due = order.empty() ? INT64_MAX : order.begin()->first;
    std::vector<pollfd> descriptors{{inbox->wake, POLLIN, 0}};
    for (auto& source : sources) {
        due = std::min(due, source->nextDue());
        descriptors.push_back({source->fileDescriptor(), POLLIN, 0}); // negative ones are passed over
    }
    // Jobs are left here when a stop cut the last turn short.
    if (!jobs.empty()) waitMs = 0;
    // With now at 500, a due time of 530 gives 30 ms and an overdue 480 gives 0; the inner min
    // keeps the difference from going negative.
    waitMs = std::clamp<int64_t>(std::min(waitMs, due - std::min(due, Clock::runtimeMs())), 0, longestWaitMs);
    ::poll(descriptors.data(), descriptors.size(), static_cast<int>(waitMs));
    // Must come before the jobs are fetched: a ring between fetching and silencing would be lost,
    // and its job would lie there while the loop sleeps.
    if (descriptors[0].revents) inbox->silence();

    std::vector<std::shared_ptr<LoopSource>> ready;
    for (size_t i = 0; i < sources.size(); ++i)
        if (descriptors[i + 1].revents || sources[i]->nextDue() <= Clock::runtimeMs()) ready.push_back(sources[i]);
    return ready;
}

// --- The loop ----------------------------------------------------------------------------------------------------

EventLoop::EventLoop() : calls_(std::make_unique<Calls>()) { calls_->outer = std::exchange(threadLoop, this); }

EventLoop::~EventLoop() {
    statics_.clear(); // while the loop still answers: what ends may cancel its calls
    {
        std::lock_guard lock(calls_->inbox->mutex);
        calls_->inbox->open = false;
    }
    // Jobs that never ran are taken over here, so that they end with the loop on this thread and
    // not with the last remote on another.
    calls_->fetchJobs();
    threadLoop = calls_->outer;
}

EventLoop& EventLoop::current() {
    if (!threadLoop) throw Error("this thread has no event loop");
    return *threadLoop;
}

void EventLoop::run() {
    calls_->running = true;
    while (!calls_->stopping()) turn(longestWaitMs);
    calls_->running = false;
    calls_->inbox->stopped = false;
}
void EventLoop::stop() { remote().stop(); }

bool EventLoop::turn(int64_t maxWaitMs) {
    Calls& calls = *calls_;
    if (calls.turning) throw Error("a loop can't turn within its own turn");
    calls.turning = true;

    // All that belongs to this turn is known before the first of it runs.
    const auto sources = calls.waitForSources(maxWaitMs);
    calls.fetchJobs();
    const size_t jobs = calls.jobs.size();
    const std::vector<CallId> due = calls.dueNow();

    for (size_t i = 0; i < jobs && !calls.stopping(); ++i) {
        auto job = std::move(calls.jobs.front());
        calls.jobs.pop_front();
        guard(job);
    }
    for (size_t i = 0; i < due.size() && !calls.stopping(); ++i)
        if (auto call = calls.take(due[i])) guard([&call] { call(); });
    for (auto& source : sources) {
        if (calls.stopping()) break;
        // An earlier callback may have removed the source; the local list keeps it alive, but it
        // is no longer called.
        if (std::find(calls.sources.begin(), calls.sources.end(), source) != calls.sources.end())
            guard([&source] { source->ready(); });
    }
    calls.turning = false;
    return jobs + due.size() + sources.size() > 0;
}

int64_t EventLoop::nextDue() const {
    int64_t due = calls_->order.empty() ? INT64_MAX : calls_->order.begin()->first;
    for (auto& source : calls_->sources) due = std::min(due, source->nextDue());
    return due;
}

// Each due time moves with the clock, so what remains stays the same: 100 ms ahead before is 100
// ms ahead after. The index is built anew because its keys hold the due times.
void EventLoop::shiftCalls(int64_t ms) {
    if (!threadLoop) return;
    Calls& calls = *threadLoop->calls_;
    calls.order.clear();
    for (auto& [id, call] : calls.calls) calls.order.emplace(call.due += ms, id);
}

// --- Calls and sources -------------------------------------------------------------------------------------------

void EventLoop::post(Function<void()> call) { after(0, std::move(call)); }
CallId EventLoop::after(int64_t ms, Function<void()> call) { return calls_->arm(ms, 0, std::move(call)); }
CallId EventLoop::every(int64_t ms, Function<void()> call) {
    // At least 1, because a period of 0 marks a single call and `take` divides by it.
    const int64_t period = std::clamp<int64_t>(ms, 1, longestDelayMs);
    return calls_->arm(period, period, std::move(call));
}
void EventLoop::cancel(CallId id) { calls_->disarm(id); }
bool EventLoop::pending(CallId id) const { return calls_->calls.contains(id); }

void EventLoop::addSource(std::shared_ptr<LoopSource> source) { calls_->sources.push_back(std::move(source)); }
void EventLoop::removeSource(const LoopSource* source) {
    std::erase_if(calls_->sources, [source](auto& s) { return s.get() == source; });
}

// --- Errors and other threads ------------------------------------------------------------------------------------

void EventLoop::onError(Function<void(const std::exception&)> handler) { calls_->onError = std::move(handler); }

void EventLoop::guard(const std::function<void()>& call) {
    auto report = [this](const std::exception& error) {
        Log::error(std::string("in a callback: ") + error.what());
        try {
            calls_->onError(error);
        } catch (const std::exception& another) { Log::error(std::string("in the error handler: ") + another.what()); }
    };
    try {
        call();
    } catch (const std::exception& error) { report(error); } catch (...) {
        report(Error("unknown error"));
    }
}

EventLoop::Remote EventLoop::remote() const {
    Remote remote;
    remote.inbox_ = calls_->inbox;
    return remote;
}
