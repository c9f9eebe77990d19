/*
 * Makes a thread's statics at first request and ends them together. `create` takes a slot from
 * absent through making to ready and notes it in `order_`, which `endAll` walks from the back,
 * first to dispose and then to destroy. Slot numbers are counted across all threads, while the
 * slots belong to one `WorkerStatics`.
 */
#include "platform/core/PerWorker.h"

#include "platform/core/Log.h"

#include <atomic>
#include <exception>

constinit thread_local WorkerStatics* WorkerStatics::current_ = nullptr;

WorkerStatics::WorkerStatics() : outer_(current_) { current_ = this; }

WorkerStatics::~WorkerStatics() {
    // Must come before `current_` is restored, as a dispose may still ask for statics.
    endAll();
    current_ = outer_;
}

void WorkerStatics::clear() {
    endAll();
    slots_.clear();
    ending_ = false;
}

uint32_t WorkerStatics::threadNumber() {
    static std::atomic<uint32_t> last{0};
    static thread_local uint32_t number = ++last;
    return number;
}

int WorkerStatics::newSlot() {
    static std::atomic<int> last{0};
    return last++;
}

void* WorkerStatics::create(int slot, const Kind& kind) {
    size_t index = static_cast<size_t>(slot);
    if (index >= slots_.size()) slots_.resize(index + 1);
    if (slots_[index].state == State::making) throw Error("a worker's static was asked for while it is being made");
    if (slots_[index].state == State::ended || ending_) throw Error("a worker's static was asked for after its end");
    // Set before `make` runs, so a constructor that needs its own static gets an error instead of
    // endless recursion.
    slots_[index].state = State::making;
    void* made;
    try {
        made = kind.make();
    } catch (...) {
        slots_[index].state = State::absent;
        throw;
    }
    // Looked up again by index, since `make` may have created others and moved `slots_`.
    slots_[index] = {made, &kind, State::ready, false};
    order_.push_back(slot);
    return made;
}

void WorkerStatics::endAll() {
    auto guarded = [](void (*f)(void*), void* object) {
        try {
            f(object);
        } catch (const std::exception& e) {
            Log::line(Log::Level::error, std::string("at a worker's end: ") + e.what());
        }
    };
    // Newest first; a dispose may still make others, which are told as well.
    for (size_t i = order_.size(); i > 0;) {
        Slot& entry = slots_[static_cast<size_t>(order_[--i])];
        if (entry.told) continue;
        // Set before the call, because the search starts over from the newest after each dispose.
        entry.told = true;
        guarded(entry.kind->dispose, entry.object);
        i = order_.size();
    }
    ending_ = true;
    for (size_t i = order_.size(); i-- > 0;) {
        Slot& entry = slots_[static_cast<size_t>(order_[i])];
        entry.state = State::ended;
        guarded(entry.kind->destroy, entry.object);
    }
    order_.clear();
}
