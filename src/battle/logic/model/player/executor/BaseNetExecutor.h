#pragma once
#include "battle/logic/model/player/executor/BaseExecutor.h"

#include <deque>

namespace qm {

/// Keeps a participant's received status units ordered by battle time, and plays them one after the other.
class BaseNetExecutor : public BaseExecutor {
public:
    BaseNetExecutor(std::string xid, std::string bid, std::string accountID)
        : _xid(std::move(xid)), _bid(std::move(bid)), _aid(std::move(accountID)) {}

    const std::string& aid() const { return _aid; }
    /// Queues a unit for playback. Ignores units that are late or too close to another one.
    void setGameStateClosure(const Ref<StatusUnit>& unit);
    void onTick(double deltaTime) override; // advances by one unit at most

protected:
    void clearQueue();
    /// Called when the next unit became the current one a little early and another one follows. `former`: the unit
    /// before, from which the movement should go on without a jump.
    virtual void goOnFrom(const StatusUnit& /*former*/) {}

    std::string _xid, _bid, _aid;
    Ref<StatusUnit> _nextSu; // the one that the current unit moves towards
    std::deque<Ref<StatusUnit>> _toPlaySuList;

private:
    void enqueue(const Ref<StatusUnit>& unit);
    void advance(); // takes the next unit from the queue
};

} // namespace qm
