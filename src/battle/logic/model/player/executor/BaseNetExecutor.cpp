#include "battle/logic/model/player/executor/BaseNetExecutor.h"

#include "battle/logic/QMBattle.h"
#include "battle/protocol/PoolUtil.h"

namespace qm {

namespace {

// A received status unit is dropped if it is too close in time to those in the queue. At either end of the queue, it
// must be `SPACE` ms away from its neighbour; between two neighbours, `SPACE_IN_QUEUE` ms from at least one of them.
constexpr int32_t SPACE = 100, SPACE_IN_QUEUE = 200;

void giveBack(const Ref<StatusUnit>& unit) { PoolUtil::instance().restoreStatusUnit(unit); }

} // namespace

void BaseNetExecutor::setGameStateClosure(const Ref<StatusUnit>& unit) {
    if (_currentSu->deltaTime == 0) { // no status unit has been received yet
        giveBack(std::exchange(_currentSu, unit));
        afterSync();
        return;
    }
    if (unit->deltaTime <= _currentSu->deltaTime) return giveBack(unit);
    if (_nextSu && unit->deltaTime < _nextSu->deltaTime) {
        if (_nextSu->deltaTime - unit->deltaTime <= SPACE) return giveBack(unit);
        _toPlaySuList.push_front(std::exchange(_nextSu, unit));
        return;
    }
    enqueue(unit);
    if (!_nextSu) advance();
}

void BaseNetExecutor::enqueue(const Ref<StatusUnit>& unit) {
    const int32_t time = unit->deltaTime;
    const auto later = std::find_if(_toPlaySuList.begin(), _toPlaySuList.end(),
                                    [&](const Ref<StatusUnit>& queued) { return queued->deltaTime > time; });
    bool tooClose;
    if (later == _toPlaySuList.end()) {
        tooClose = !_toPlaySuList.empty() && time - _toPlaySuList.back()->deltaTime <= SPACE;
    } else if (later == _toPlaySuList.begin()) {
        tooClose = (*later)->deltaTime - time < SPACE;
    } else {
        tooClose = (*later)->deltaTime - time < SPACE_IN_QUEUE && time - (*(later - 1))->deltaTime < SPACE_IN_QUEUE;
    }
    if (tooClose) giveBack(unit);
    else _toPlaySuList.insert(later, unit);
}

void BaseNetExecutor::advance() {
    _nextSu = {};
    if (_toPlaySuList.empty()) return;
    _nextSu = _toPlaySuList.front();
    _toPlaySuList.pop_front();
}

void BaseNetExecutor::clearQueue() {
    if (_nextSu) giveBack(std::exchange(_nextSu, {}));
    for (const Ref<StatusUnit>& unit : _toPlaySuList) giveBack(unit);
    _toPlaySuList.clear();
}

/// Advances the playback. Switches to the next status unit when its time has come, or up to one logic step earlier if
/// more of them are waiting, so that the character moves on without a pause.
void BaseNetExecutor::onTick(double deltaTime) {
    const int32_t early = _toPlaySuList.empty() ? 0 : QMBattle::deltaMilisecond(deltaTime);
    if (_nextSu && _currentSu->deltaTime >= _nextSu->deltaTime - early) {
        const Ref<StatusUnit> former = std::exchange(_currentSu, _nextSu);
        afterSync();
        advance();
        if (_nextSu) goOnFrom(*former);
        giveBack(former);
    }
    BaseExecutor::onTick(deltaTime);
}

} // namespace qm
