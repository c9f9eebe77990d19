#pragma once
#include "zgamenet/zgame/executor/io/MStatusArray.h"

#include <deque>

namespace qm {

/// Keeps a monster's status units (records of its actions, sent by the server) ordered by time, for the monster's
/// character to play.
class BaseNPCExecutor : public Object {
public:
    explicit BaseNPCExecutor(int32_t bid) : bid(bid) {}

    void setGameStateClosure(const Ref<MStatusUnit>& unit);
    void onTick(double deltaTime) { onGameTick(deltaTime); }
    /// Makes the next status unit the current one. `posIndex`: the point of its path to walk to first.
    void playNext(int32_t posIndex = 0);

    int32_t bid;
    Ref<MStatusUnit> msu, nextMsu; // the current status unit and the next one
    std::deque<Ref<MStatusUnit>> toPlayMsuList;

protected:
    virtual void onGameTick(double /*deltaTime*/) {}
    void clearUnits();

private:
    void advance(); // takes the next status unit from the list
};

} // namespace qm
