#pragma once
#include "platform/core/Errors.h"
#include "platform/core/Ref.h"

#include <cstdint>
#include <memory>
#include <vector>

/// The statics of one thread that has an event loop. Whoever runs such a thread holds one for as long as the thread
/// calls back. At its end every object that has a `dispose()` is told first, then all go in reverse order of making.
class WorkerStatics {
public:
    WorkerStatics();
    ~WorkerStatics();
    WorkerStatics(const WorkerStatics&) = delete;
    WorkerStatics& operator=(const WorkerStatics&) = delete;

    /// Ends all statics now; the next use makes them anew. Tests call it between cases.
    void clear();

    /// This thread's statics, or none.
    static WorkerStatics* current() { return current_; }
    /// A number for each thread, for the checks of `Object`.
    static uint32_t threadNumber();

    /// What the services hand down to the workers that this one starts: settings and storage folder.
    std::shared_ptr<void> inheritance;

    struct Kind {
        void* (*make)();
        void (*dispose)(void*);
        void (*destroy)(void*);
    };
    static int newSlot();
    void* at(int slot, const Kind& kind) {
        if (static_cast<size_t>(slot) < slots_.size() && slots_[static_cast<size_t>(slot)].state == State::ready)
            return slots_[static_cast<size_t>(slot)].object;
        return create(slot, kind);
    }

private:
    enum class State : uint8_t { absent, making, ready, ended };
    struct Slot {
        void* object = nullptr;
        const Kind* kind = nullptr;
        State state = State::absent;
        bool told = false;
    };
    void* create(int slot, const Kind& kind);
    void endAll();

    std::vector<Slot> slots_;
    std::vector<int> order_;
    bool ending_ = false;
    WorkerStatics* outer_;
    static constinit thread_local WorkerStatics* current_; // constinit: read without a guard
};

namespace perWorkerDetail {
template <class T>
inline const int slot = WorkerStatics::newSlot();

template <class T>
void* create() {
    if constexpr (std::is_base_of_v<Object, T>) {
        Ref<T> made = make<T>();
        ObjectCounts::retain(made.object());
        return made.get();
    } else {
        return ::new T();
    }
}
template <class T>
void dispose(void* object) {
    if constexpr (requires(T& t) { t.dispose(); }) static_cast<T*>(object)->dispose();
}
template <class T>
void destroy(void* object) {
    if constexpr (std::is_base_of_v<Object, T>) ObjectCounts::release(static_cast<T*>(object));
    else delete static_cast<T*>(object);
}
template <class T>
inline constexpr WorkerStatics::Kind kind{&create<T>, &dispose<T>, &destroy<T>};
} // namespace perWorkerDetail

/// This worker's own T, made without arguments at first use. Every singleton, static field, cache, pool and counter
/// goes through it: a new worker starts with fresh ones.
template <class T>
T& perWorker() {
    WorkerStatics* statics = WorkerStatics::current();
    if (!statics) throw Error("a worker's static was asked for on a thread without event loop");
    return *static_cast<T*>(statics->at(perWorkerDetail::slot<T>, perWorkerDetail::kind<T>));
}
