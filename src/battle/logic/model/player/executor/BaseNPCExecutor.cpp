/*
 * Sorts arriving monster units into the current one, the next one and a waiting list, and returns
 * units that are played or late to the pool.
 */
#include "battle/logic/model/player/executor/BaseNPCExecutor.h"

#include "battle/protocol/PoolUtil.h"

namespace qm {

void BaseNPCExecutor::setGameStateClosure(const Ref<MStatusUnit>& unit) {
    if (!msu || msu->deltaTime == -1) { // no state of the monster has arrived yet
        clearUnits();
        msu = unit;
        return;
    }
    if (unit->deltaTime <= msu->deltaTime) return PoolUtil::instance().restoreMStatusUnit(unit);
    // The displaced next unit is earlier than the whole list, so the front is its place.
    if (nextMsu && unit->deltaTime < nextMsu->deltaTime) {
        toPlayMsuList.push_front(std::exchange(nextMsu, unit));
        return;
    }
    const auto later = std::find_if(toPlayMsuList.begin(), toPlayMsuList.end(), [&](const Ref<MStatusUnit>& listed) {
        return listed->deltaTime > unit->deltaTime;
    });
    // With 300 and 500 waiting, 400 goes before 500; a unit with an equal time goes after its
    // equal.
    toPlayMsuList.insert(later, unit);
    if (!nextMsu) advance();
}

void BaseNPCExecutor::advance() {
    nextMsu = {};
    if (toPlayMsuList.empty()) return;
    nextMsu = toPlayMsuList.front();
    toPlayMsuList.pop_front();
}

void BaseNPCExecutor::playNext(int32_t posIndex) {
    // Needs a next unit: it becomes `msu`, which is written to below.
    PoolUtil::instance().restoreMStatusUnit(std::exchange(msu, nextMsu));
    advance();
    msu->posIndex = posIndex;
}

void BaseNPCExecutor::clearUnits() {
    for (Ref<MStatusUnit>* unit : {&msu, &nextMsu})
        if (*unit) PoolUtil::instance().restoreMStatusUnit(std::exchange(*unit, {}));
    for (const Ref<MStatusUnit>& unit : toPlayMsuList) PoolUtil::instance().restoreMStatusUnit(unit);
    toPlayMsuList.clear();
}

} // namespace qm
