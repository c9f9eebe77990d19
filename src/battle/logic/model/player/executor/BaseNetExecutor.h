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
    /// Queues a status unit for playback. Ignores units that are late, or too close in time to another one.
    void setGameStateClosure(const Ref<StatusUnit>& unit);
    void onTick(double deltaTime) override; // advances by one status unit at most

protected:
    void clearQueue();
    /// Called when playback has reached a status unit and the next one has already arrived. To avoid a jump, the
    /// character should move on from the pose of `former`, the previous unit.
    virtual void goOnFrom(const StatusUnit& /*former*/) {}

    std::string _xid, _bid, _aid;
    Ref<StatusUnit> _nextSu; // the status unit towards which the character moves
    std::deque<Ref<StatusUnit>> _toPlaySuList;

private:
    void enqueue(const Ref<StatusUnit>& unit);
    void advance(); // takes the next status unit from the queue
};

} // namespace qm
