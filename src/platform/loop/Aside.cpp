/*
 * Runs jobs on a few threads shared by the process and reports the end of each to the worker that
 * asked. runAside leaves the callback with its worker under a number; only that number and a
 * failure text travel back through the worker's loop. So the callback is never touched by a pool
 * thread.
 */
#include "platform/core/Errors.h"
#include "platform/core/Log.h"
#include "platform/loop/EventLoop.h"

#include <algorithm>
#include <chrono>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <string>
#include <thread>
#include <unordered_map>

namespace {

/// A few threads for all workers, started as they are needed.
struct Pool {
    void add(std::function<void()> job, const std::shared_ptr<Pool>& self) {
        std::lock_guard lock(mutex);
        jobs.push_back(std::move(job));
        // A woken thread counts as idle until it has the lock again, so idle is compared with the
        // jobs waiting, not with zero: one idle thread and two jobs start another. Each thread
        // holds self, which keeps the pool alive after the process lets go of it.
        if (idle < jobs.size() && threads < limit) {
            ++threads;
            std::thread([self] { self->work(); }).detach();
        } else {
            changed.notify_one();
        }
    }

    void work() {
        Log::nameThread("aside");
        std::unique_lock lock(mutex);
        for (;;) {
            // A thread just started is in threads but not yet in idle, so finish can't take the
            // pool for done too early.
            if (++idle == threads && jobs.empty()) finished.notify_all();
            changed.wait(lock, [this] { return !jobs.empty(); });
            --idle;
            auto job = std::move(jobs.front());
            jobs.pop_front();
            lock.unlock();
            job();
            // What the job held is destroyed while the lock is open, since a destructor may be
            // slow or add work.
            job = nullptr;
            lock.lock();
        }
    }

    /// What was asked for is still done at the program's end, unless it hangs.
    void finish() {
        std::unique_lock lock(mutex);
        if (!finished.wait_for(lock, std::chrono::seconds(2), [this] { return jobs.empty() && idle == threads; }))
            Log::warning("work aside did not end with the program");
    }

    // 8 hardware threads give 4; 2, or an unknown number told as 0, give 2.
    const size_t limit = std::clamp(std::thread::hardware_concurrency() / 2, 2u, 4u);
    std::mutex mutex;
    std::condition_variable changed, finished;
    std::deque<std::function<void()>> jobs;
    size_t threads = 0, idle = 0;
};

struct PoolOfProcess {
    ~PoolOfProcess() { pool->finish(); }
    std::shared_ptr<Pool> pool = std::make_shared<Pool>();
} process;

/// The answers that this worker waits for: they never leave its thread.
struct Answers {
    std::unordered_map<uint64_t, Function<void()>> waiting;
    uint64_t last = 0;

    void arrived(uint64_t id, const std::string& failure) {
        // Taken out before it is called, so the callback can start more work without disturbing
        // the map.
        auto done = waiting.extract(id);
        if (!failure.empty()) EventLoop::current().guard([&failure] { throw Error(failure); });
        if (!done.empty()) done.mapped()();
    }
};

// An exception that left a pool thread would end the process. Empty means success, so an error
// without text gets one.
std::string failureOf(const std::function<void()>& job) {
    try {
        job();
        return {};
    } catch (const std::exception& error) { return *error.what() ? error.what() : "unknown error"; } catch (...) {
        return "unknown error";
    }
}

} // namespace

void runAside(std::function<void()> job, Function<void()> done) {
    auto& answers = perWorker<Answers>();
    const uint64_t id = ++answers.last;
    answers.waiting.emplace(id, std::move(done));
    auto work = [job = std::move(job), loop = EventLoop::current().remote(), id]() mutable {
        const std::string failure = failureOf(job);
        job = nullptr; // what it held is let go before the answer
        loop.post([id, failure] { perWorker<Answers>().arrived(id, failure); });
    };
    process.pool->add(std::move(work), process.pool);
}

bool waitsForWorkAside() { return !perWorker<Answers>().waiting.empty(); }
