#pragma once
#include "battle/logic/model/player/executor/BaseExecutor.h"

#include <deque>

namespace qm {

/// Keeps the status units that arrive for a participant in the order of battle time, and plays them one after the other.
class BaseNetExecutor : public BaseExecutor {
public:
    BaseNetExecutor(std::string xid, std::string bid, std::string accountID)
        : _xid(std::move(xid)), _bid(std::move(bid)), _aid(std::move(accountID)) {}

    const std::string& aid() const { return _aid; }
    /// Takes a unit over: for its turn, or not at all when it is late or too close to another one.
    void setGameStateClosure(const Ref<StatusUnit>& unit);
    void onTick(double deltaTime) override; // at most one unit further

protected:
    void clearQueue();
    /// The next unit is due a little early, and another one follows: the way there need not jump.
    virtual void goOnFrom(const StatusUnit& /*former*/) {}

    std::string _xid, _bid, _aid;
    Ref<StatusUnit> _nextSu; // the one that the current unit moves towards
    std::deque<Ref<StatusUnit>> _toPlaySuList;

private:
    void enqueue(const Ref<StatusUnit>& unit);
    void advance(); // the next unit is the queue's first
};

} // namespace qm
