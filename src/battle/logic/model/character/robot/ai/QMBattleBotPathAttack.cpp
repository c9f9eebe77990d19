/*
 * Drives the robot along the path's waypoints in rising order with its sensors on, walking
 * forwards or backwards as the current waypoint's `runStyle` says.
 */
#include "battle/logic/model/character/robot/ai/QMBattleBotPathAttack.h"

#include "battle/logic/model/character/robot/QMBattleRobotCharacter.h"

namespace qm {

static constexpr double FORWARD = 1; // `runStyle` of waypoints from which the robot walks forwards, not backwards

void QMBattleBotPathAttack::restart() {
    QMBattleBotPath::restart();
    setSensors(true);
}

void QMBattleBotPathAttack::recoverLastState(int32_t cur, int32_t tar, double disToTarget) {
    QMBattleBotPath::recoverLastState(cur, tar, disToTarget);
    setSensors(true);
}

// With 5 waypoints, 4 leads back to 0; an empty path would divide by zero.
int32_t QMBattleBotPathAttack::successor(int32_t point) const { return (point + 1) % pointNum(); }
double QMBattleBotPathAttack::turnAway(int32_t point) const { return runStyle(point) == FORWARD ? 0 : 180; }

void QMBattleBotPathAttack::adjustActionStatus() {
    // Must be the same test as in `turnAway`, or legs and heading would disagree.
    const bool forward = runStyle(currentPoint()) == FORWARD;
    _bot->setMoveForward(forward);
    _bot->setMoveBackward(!forward);
}

} // namespace qm
