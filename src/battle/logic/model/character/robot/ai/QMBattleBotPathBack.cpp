/*
 * Leads the robot through the waypoints in falling order, with its sensors off and its movement
 * set to backwards.
 */
#include "battle/logic/model/character/robot/ai/QMBattleBotPathBack.h"

#include "battle/logic/model/character/robot/QMBattleRobotCharacter.h"
#include "platform/services/Random.h"

namespace qm {

void QMBattleBotPathBack::restart() {
    QMBattleBotPath::restart();
    setSensors(false);
}

void QMBattleBotPathBack::recoverLastState(int32_t cur, int32_t tar, double disToTarget) {
    QMBattleBotPath::recoverLastState(cur, tar, disToTarget);
    setSensors(false);
}

// `pointNum()` is added because `%` keeps the sign: with 5 waypoints, 0 gives 4 instead of -1.
int32_t QMBattleBotPathBack::successor(int32_t point) const { return (point - 1 + pointNum()) % pointNum(); }
double QMBattleBotPathBack::turnAway(int32_t) const { return 180; }

void QMBattleBotPathBack::adjustActionStatus() {
    _bot->setMoveForward(false);
    _bot->setMoveBackward(true);
    // Drawn anew on each call, so about half the calls make the robot squat.
    _bot->status.isSquatingDown = Random::random() < 0.5;
}

} // namespace qm
