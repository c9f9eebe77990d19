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

    int32_t bid;
    Ref<MStatusUnit> msu, nextMsu; // played now, and after it
    std::deque<Ref<MStatusUnit>> toPlayMsuList;

protected:
    virtual void onGameTick(double /*deltaTime*/) {}
    void clearUnits();
};

} // namespace qm
