/*
 * Starts workers on threads of their own and brings news of them back to their creator. Both
 * threads hold one `Shared` block, whose mutex guards the state, the loop handle, the properties
 * and the channels. The state goes from new to running to terminated, or straight to the last. The
 * creator's `OwnWorkers` keeps each started worker until its thread has ended; posts to the
 * creator carry just a number, which is looked up there, because a Ref must not cross threads.
 */
#include "platform/loop/Worker.h"

#include "platform/core/Log.h"
#include "platform/loop/WorkerShared.h"

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <malloc.h>
#include <thread>

namespace {

struct StartFunction {
    std::mutex mutex;
    std::function<void()> body;
} startFunction;

/// A thread hangs in there: tearing down what it may use would crash, so the program ends without that.
void leaveWithoutTearingDown(int status, void*) {
    // _Exit runs no further exit handlers or destructors and need not flush, so the output is
    // written out first.
    std::fflush(nullptr);
    std::_Exit(status);
}

struct CurrentWorker {
    Ref<Worker> worker = make<Worker>(std::make_shared<Worker::Shared>(true));
};

/// The workers that this one has made, until their threads have ended.
struct OwnWorkers {
    struct Entry {
        Ref<Worker> worker;
        std::thread thread;
    };

    void tellState(int number) {
        if (auto found = entries.find(number); found != entries.end()) {
            Ref<Worker> worker = found->second.worker;
            worker->dispatchEvent(Worker::WORKER_STATE);
        }
    }
    void join(int number) {
        // Out of the map first; the thread asks for this as one of its last steps, so the join is
        // short.
        auto entry = entries.extract(number);
        if (entry.empty()) return;
        entry.mapped().thread.join();
        ::malloc_trim(0); // the C library keeps what the worker has freed, and what others freed with it
    }
    void dispose();

    std::map<int, Entry> entries;
    int last = 0;
};

void OwnWorkers::dispose() {
    for (auto& [number, entry] : entries) entry.worker->shared()->terminate();
    // One deadline for all: three hanging workers cost 2 seconds together, not 6.
    const auto deadline = std::chrono::steady_clock::now() + std::chrono::seconds(2);
    for (auto& [number, entry] : entries) {
        Worker::Shared& shared = *entry.worker->shared();
        std::unique_lock lock(shared.mutex);
        if (shared.end.wait_until(lock, deadline, [&shared] { return shared.ended; })) {
            lock.unlock();
            entry.thread.join();
        } else {
            Log::error("worker " + toText(number) + " does not end; the program ends without it");
            // The thread may go on using what exit would destroy; the handler set here runs before
            // those registered earlier and ends the process.
            entry.thread.detach();
            ::on_exit(&leaveWithoutTearingDown, nullptr);
        }
    }
    entries.clear();
}

void runWorker(const std::shared_ptr<Worker::Shared>& shared, const std::function<void()>& start,
               const std::shared_ptr<void>& inheritance) {
    Log::nameThread("worker " + toText(shared->number));
    {
        EventLoop loop;
        WorkerStatics::current()->inheritance = inheritance;
        Ref<Worker> worker = perWorker<CurrentWorker>().worker = make<Worker>(shared);
        std::unique_lock lock(shared->mutex);
        shared->loop = loop.remote();
        // A terminate before this lock found no loop to stop, and only the state tells of it; a
        // later one finds the handle and stops the loop.
        const bool wanted = shared->state != "terminated";
        lock.unlock();
        if (wanted) {
            loop.guard(start);
            loop.run();
        }
        shared->terminate();
        worker->dispatchEvent(Worker::WORKER_STATE);
        shared->closeChannels();
    }
    // Posted once the loop of this thread is gone. `dispose` goes by `ended` instead, which needs
    // no turn of the creator's loop.
    shared->creator.post([number = shared->number] { perWorker<OwnWorkers>().join(number); });
    std::lock_guard lock(shared->mutex);
    shared->ended = true;
    shared->end.notify_all();
}

} // namespace

// --- What both threads know --------------------------------------------------------------------------------------

void Worker::Shared::terminate() {
    std::lock_guard lock(mutex);
    if (primordial || state == "terminated") return;
    state = "terminated";
    // In this order: the creator hears of the state before the thread's end makes it forget the worker.
    creator.post([number = number] { perWorker<OwnWorkers>().tellState(number); });
    loop.stop();
}

void Worker::Shared::closeChannels() {
    std::vector<std::weak_ptr<Channel::Queue>> ends;
    {
        std::lock_guard lock(mutex);
        ends.swap(channels);
    }
    for (auto& end : ends)
        if (auto queue = end.lock()) queue->close(queue->receiver == this);
}

// --- The worker --------------------------------------------------------------------------------------------------

Worker::Worker(std::shared_ptr<Shared> shared) : shared_(std::move(shared)) {}

Ref<Worker> Worker::current() { return perWorker<CurrentWorker>().worker; }

void Worker::setStart(std::function<void()> start) {
    std::lock_guard lock(startFunction.mutex);
    startFunction.body = std::move(start);
}

/// The package stands for this very program, so there is nothing to read in it.
Ref<Worker> Worker::create(const Ref<ByteArray>&) {
    auto& own = perWorker<OwnWorkers>();
    auto shared = std::make_shared<Shared>(false);
    // No thread exists yet; the number counts from 1 and is unique for this creator only.
    shared->number = ++own.last;
    shared->creator = EventLoop::current().remote();
    return make<Worker>(shared);
}

bool Worker::isPrimordial() const { return shared_->primordial; }
std::string Worker::state() const {
    std::lock_guard lock(shared_->mutex);
    return shared_->state;
}

void Worker::setSharedProperty(const std::string& name, const Value& value) {
    Shared::Property property;
    // A channel is handed over as its queue itself; everything else is packed here, on the calling
    // thread, before the lock is taken.
    if (auto channel = value.as<Channel>()) property = channel->queue();
    else property = Parcel(value);
    std::lock_guard lock(shared_->mutex);
    shared_->properties[name] = std::move(property);
}

Value Worker::getSharedProperty(const std::string& name) const {
    Shared::Property property;
    {
        std::lock_guard lock(shared_->mutex);
        if (auto found = shared_->properties.find(name); found != shared_->properties.end()) property = found->second;
    }
    if (auto* queue = std::get_if<std::shared_ptr<Channel::Queue>>(&property))
        return perWorker<ChannelEnds>().over(*queue);
    // Opening moves the contents out, so it is done on a copy and the property can be read again.
    return std::get<Parcel>(property).open();
}

void Worker::start() {
    {
        std::lock_guard lock(shared_->mutex);
        // A second start, or one after terminate, does nothing.
        if (shared_->state != "new") return;
        shared_->state = "running";
    }
    std::function<void()> start;
    {
        std::lock_guard lock(startFunction.mutex);
        start = startFunction.body;
    }
    shared_->creator.post([number = shared_->number] { perWorker<OwnWorkers>().tellState(number); });
    std::thread thread(runWorker, shared_, start, WorkerStatics::current()->inheritance);
    // Must run on the creator's thread: its loop gets to the posts only after this, so `tellState`
    // and `join` find the entry.
    perWorker<OwnWorkers>().entries[shared_->number] = {Ref(this), std::move(thread)};
}

void Worker::terminate() { shared_->terminate(); }
