#pragma once
#include "zgamenet/zgame/executor/io/MStatusArray.h"

#include <deque>

namespace qm {

/// Keeps the status units of a monster in the order of time; its character plays them.
class BaseNPCExecutor : public Object {
public:
    explicit BaseNPCExecutor(int32_t bid) : bid(bid) {}

    void setGameStateClosure(const Ref<MStatusUnit>& unit);
    void onTick(double deltaTime) { onGameTick(deltaTime); }
    /// The current unit has been played; of the next one, this point of the path is walked to first.
    void playNext(int32_t posIndex = 0);

    int32_t bid;
    Ref<MStatusUnit> msu, nextMsu; // played now, and after it
    std::deque<Ref<MStatusUnit>> toPlayMsuList;

protected:
    virtual void onGameTick(double /*deltaTime*/) {}
    void clearUnits();

private:
    void advance(); // the next unit is the list's first
};

} // namespace qm
