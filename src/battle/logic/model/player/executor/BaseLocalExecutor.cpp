/*
 * Runs the subclass's update, sends the status unit if it is due, and only then stamps it with the
 * new battle time, so a sent unit carries the stamp it had before this step's end.
 */
#include "battle/logic/model/player/executor/BaseLocalExecutor.h"

#include "battle/logic/QMBattle.h"
#include "battle/protocol/frame/NetData.h"
#include "battle/protocol/frame/QMNetDataCollector.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/player/PlayerVO.h"

namespace qm {

int32_t BaseExecutor::battleTime() {
    return toInt32(QMGameEngine::getServerTime() - QMBattle::getInstance()->beginTime);
}

BaseLocalExecutor::BaseLocalExecutor() { _currentSu->deltaTime = battleTime(); }

void BaseLocalExecutor::onTick(double deltaTime) {
    BaseExecutor::onTick(deltaTime);
    if (QMBattle::hasServer()) broadcast();
    _currentSu->deltaTime = battleTime();
}

void BaseLocalExecutor::broadcast() {
    const int32_t time = _currentSu->deltaTime;
    // Widened to 64 bits so that a huge interval such as NEVER can't overflow the sum.
    if (time >= int64_t(_lastSendTime) + STATE_SYNC_FREQ) {
        const int32_t bid = QMGameEngine::s().chaPlayer->bID;
        QMNetDataCollector::instance().addNetData(make<BroadcastSUData>(_currentSu->toSendableSU(bid)));
        _lastSendTime = time;
        afterSync();
    } else if (time < _lastSendTime) { // the battle's start time was changed
        // Otherwise nothing would be sent until the clock had passed the old time again.
        _lastSendTime = time;
    }
}

} // namespace qm
