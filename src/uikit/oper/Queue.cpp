/*
 * Runs operations in order by passing control back and forth. A queue's `execuse` takes out its
 * first operation and starts it, and the operation's `result` calls the queue's `execuse` again.
 * An empty queue calls its own `result`, which lets the queue around it go on. A queue owns its
 * waiting operations, while they refer to it weakly.
 */
#include "uikit/oper/Queue.h"

#include "hub/QMGameEngine.h"
#include "platform/loop/EventLoop.h"

namespace qm {

namespace {

// A parent that no longer exists counts as none, so the operation can then join another queue.
void takeParent(WeakRef<IQueue>& present, const Ref<IQueue>& parent) {
    if (!present.alive()) present = parent;
    else if (present.lock() != parent) debugLine("error, parent set only once!");
}

/// Sets the parent; false if there is a different one already.
bool joins(WeakRef<IQueue>& present, const Ref<IQueue>& parent) {
    takeParent(present, parent);
    return present.lock() == parent;
}

void goOn(const WeakRef<IQueue>& parent) {
    if (auto queue = parent.lock()) queue->execuse();
}

} // namespace

// --- Operations --------------------------------------------------------------------------------------------------

Oper::Oper(const Ref<IQueue>& parent) {
    if (parent) commit(parent);
}
void Oper::result() { goOn(parent_); }
void Oper::commit(const Ref<IQueue>& parent) {
    // An operation that belongs to another living queue isn't pushed. `push` sets the parent once
    // more, which changes nothing as it is the same one.
    if (joins(parent_, parent)) parent->push(Ref(this));
}
void Oper::setParent(const Ref<IQueue>& parent) { takeParent(parent_, parent); }

DelayOper::DelayOper(int delay, FunctionObject fun) : delay_(delay), fun_(std::move(fun)) {}
void DelayOper::execuse() {
    // The timer keeps the operation and its queue alive, as there may be no other reference to them.
    EventLoop::current().after(delay_, [self = Ref(this), queue = parent_.lock()] {
        // The next operation starts only after the function has returned.
        self->fun_.execuse();
        self->result();
    });
}

// --- Queue -------------------------------------------------------------------------------------------------------

Queue::Queue(const Ref<IQueue>& parent) {
    if (parent) commit(parent);
}

void Queue::push(const Ref<IOper>& oper) {
    oper->setParent(Ref(this));
    arr_.push_back(oper);
}

Ref<IOper> Queue::shift() {
    if (arr_.empty()) return {};
    Ref<IOper> first = arr_.front();
    arr_.erase(arr_.begin());
    return first;
}

void Queue::execuse() {
    // The operation has left the list before it runs, so its `result` starts the one after it.
    if (auto next = shift()) next->execuse();
    else result();
}
void Queue::result() { goOn(parent_); }
void Queue::commit(const Ref<IQueue>& parent) {
    if (joins(parent_, parent)) parent->push(Ref(this));
}
void Queue::setParent(const Ref<IQueue>& parent) { takeParent(parent_, parent); }

} // namespace qm
