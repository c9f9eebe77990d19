#pragma once
#include "uikit/data/FunctionObject.h"

#include <vector>

namespace qm {

class IQueue;

/// Something that a queue runs. It calls `result` when it is done.
class IOper : public Object {
public:
    virtual void execuse() = 0;
    virtual void result() = 0;
    virtual void commit(const Ref<IQueue>& parent) = 0;
    virtual void setParent(const Ref<IQueue>& parent) = 0;
};
class IQueue : public IOper {
public:
    virtual void push(const Ref<IOper>& oper) = 0;
    virtual Ref<IOper> shift() = 0; // takes out the first waiting operation; null if there is none
};

/// Base of single operations.
class Oper : public IOper {
public:
    explicit Oper(const Ref<IQueue>& parent = {});
    void execuse() override {}
    void result() override;                             // starts the queue's next operation
    void commit(const Ref<IQueue>& parent) override;    // joins that queue
    void setParent(const Ref<IQueue>& parent) override; // only the first parent counts

protected:
    WeakRef<IQueue> parent_;
};

/// Calls a function after `delay` milliseconds.
class DelayOper : public Oper {
public:
    DelayOper(int delay, FunctionObject fun);
    void execuse() override;

private:
    int delay_;
    FunctionObject fun_;
};

/// Runs operations one after another. A queue can itself be an operation in another queue.
///
///     tips->push(make<DelayOper>(300, bind(this, &Mail::showTip)));
///     tips->execuse();   // starts the next waiting operation, even if another is still running
class Queue : public IQueue {
public:
    explicit Queue(const Ref<IQueue>& parent = {});
    const std::vector<Ref<IOper>>& arr() const { return arr_; } // operations not started yet
    void clear() { arr_.clear(); }
    void push(const Ref<IOper>& oper) override;
    Ref<IOper> shift() override;
    void execuse() override;
    void result() override;
    void commit(const Ref<IQueue>& parent) override;
    void setParent(const Ref<IQueue>& parent) override;

protected:
    std::vector<Ref<IOper>> arr_;
    WeakRef<IQueue> parent_;
};

} // namespace qm
