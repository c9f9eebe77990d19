#include "battle/logic/model/player/executor/BaseNPCExecutor.h"

namespace qm {

void BaseNPCExecutor::setGameStateClosure(const Ref<MStatusUnit>& unit) {
    if (!msu || msu->deltaTime == -1) { // never given a time
        clearUnits();
        msu = unit;
        return;
    }
    if (unit->deltaTime <= msu->deltaTime) return;
    if (nextMsu && unit->deltaTime < nextMsu->deltaTime) {
        toPlayMsuList.push_front(std::exchange(nextMsu, unit));
        return;
    }
    const auto later = std::find_if(toPlayMsuList.begin(), toPlayMsuList.end(), [&](const Ref<MStatusUnit>& listed) {
        return listed->deltaTime > unit->deltaTime;
    });
    toPlayMsuList.insert(later, unit);
    if (nextMsu) return;
    nextMsu = toPlayMsuList.front();
    toPlayMsuList.pop_front();
}

void BaseNPCExecutor::clearUnits() {
    msu = nextMsu = {};
    toPlayMsuList.clear();
}

} // namespace qm
