/*
 * Moves a robot from waypoint to waypoint, turning on the spot at each one before it walks on.
 * Subclasses choose the order of the points, the side the robot faces and its walking flags.
 * `reloadPathWayPoint` must fill the path before `restart` or a resume can set the robot going.
 */
#include "battle/logic/model/character/robot/ai/QMBattleBotPath.h"

#include "battle/logic/model/character/robot/QMBattleRobotCharacter.h"
#include "config/MapWayPointConfig.h"

namespace qm {

static double squared(double dx, double dy) { return dx * dx + dy * dy; }

// An index outside the map's paths leaves the path empty, and `restart` and `update` then don't
// move the robot.
void QMBattleBotPath::reloadPathWayPoint(int32_t pathIndex) {
    const MapWayPointConfig& ways = MapWayPointConfig::instance();
    const auto path = static_cast<size_t>(pathIndex);
    _points.clear();
    if (pathIndex >= 0 && path < ways.wpx.size())
        for (size_t i = 0; i < ways.wpx[path].size(); ++i)
            _points.push_back({ways.wpx[path][i], ways.wpy[path][i], ways.runStyle[path][i]});
    // Needs a second pass, because a point's successor may come later in the list and must already
    // be loaded.
    for (int32_t i = 0; i < pointNum(); ++i) {
        Point& point = _points[static_cast<size_t>(i)];
        const Point& next = at(successor(i));
        point.heading = QMBattleBotSight::headingTo({point.x, point.y}, {next.x, next.y}) + turnAway(i);
        point.dis = squared(next.x - point.x, next.y - point.y);
    }
    _currentPoint = _targetPoint = 0;
}

double QMBattleBotPath::getDisLastMove() const {
    return _points.empty() ? 0 : at(_currentPoint).dis - disToTargetLastMove;
}

void QMBattleBotPath::setSensors(bool on) { _bot->watchSwitch = _bot->listenSwitch = _bot->feelSwitch = on; }

// --- Starting and resuming ---------------------------------------------------------------------------------------

void QMBattleBotPath::restart() {
    _bot->status.isSquatingDown = _bot->status.isFiring = false;
    _turn.stop();
    _currentPoint = 0;
    if (_points.empty()) return;
    _targetPoint = successor(0);
    disToTargetLastMove = at(0).dis;
    _bot->status.rotZ = at(0).heading;
    adjustActionStatus();
}

// `disToTarget` must be a squared distance, as `walk` compares it with one.
void QMBattleBotPath::recoverLastState(int32_t cur, int32_t tar, double disToTarget) {
    _currentPoint = cur;
    _targetPoint = tar;
    disToTargetLastMove = disToTarget;
    recoverLastState2();
}

void QMBattleBotPath::recoverLastState2() {
    _bot->status.isSquatingDown = _bot->status.isFiring = false;
    if (!_points.empty()) turnAndWalk();
}

void QMBattleBotPath::turnAndWalk() {
    _turn.plan(_bot->status.rotZ, at(_currentPoint).heading);
    adjustActionStatus();
}

// --- Walking -----------------------------------------------------------------------------------------------------

void QMBattleBotPath::update(double deltaTime) {
    if (_points.empty()) return;
    if (!_turn.isTurning()) return walk(deltaTime);
    // `turnAndWalk` may already have set these flags for the next stretch, so they are held off
    // until the turn ends and `adjustActionStatus` sets them again.
    _bot->setMoveForward(false);
    _bot->setMoveBackward(false);
    if (_turn.update(deltaTime, _bot->status.rotZ)) adjustActionStatus();
}

/// Moves towards the target point. The height doesn't change.
void QMBattleBotPath::walk(double deltaTime) {
    QMBattleBotStatus& status = _bot->status;
    const Point& target = at(_targetPoint);
    status.rotZ = at(_currentPoint).heading;
    const Vector3 next = _bot->calcTargetPos(deltaTime);
    const double left = squared(target.x - next.x, target.y - next.y);
    // A step that brings the robot no nearer means that it has passed the point. From 2 units
    // before it, a step of 5 ends 3 beyond: 9 >= 4, so the robot is put exactly on the point.
    if (left >= disToTargetLastMove) return arrive();
    status.posX = next.x, status.posY = next.y;
    disToTargetLastMove = left;
}

void QMBattleBotPath::arrive() {
    const Point& reached = at(_targetPoint);
    _bot->status.posX = reached.x, _bot->status.posY = reached.y;
    // The order matters: the successor and the new distance are both taken from the point just
    // reached.
    _currentPoint = _targetPoint;
    _targetPoint = successor(_currentPoint);
    disToTargetLastMove = at(_currentPoint).dis;
    turnAndWalk();
}

} // namespace qm
