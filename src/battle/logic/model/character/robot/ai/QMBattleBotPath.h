#pragma once
#include "battle/logic/model/character/robot/ai/QMBattleBotTask.h"

#include <vector>

namespace qm {

/// Walks along a closed path of the map's waypoints.
class QMBattleBotPath : public QMBattleBotTask {
public:
    static constexpr int32_t PATH_GROUP_NUM = 3; // number of paths from which each robot chooses at random

    void update(double deltaTime) override;

    void reloadPathWayPoint(int32_t pathIndex);
    virtual void restart();
    /// Takes over from the task that walks the path in the other direction. The robot was on its way to `cur`, and now
    /// returns to `tar`.
    virtual void recoverLastState(int32_t cur, int32_t tar, double disToTarget);
    void recoverLastState2(); // continues from where this task itself stopped

    int32_t currentPoint() const { return _currentPoint; }
    int32_t targetPoint() const { return _targetPoint; }
    double getDisLastMove() const;
    // Squared horizontal distance to the target point after the last step.
    double disToTargetLastMove = 0;

protected:
    virtual int32_t successor(int32_t point) const = 0;
    virtual double turnAway(int32_t point) const = 0; // degrees; 0: walks forwards from this waypoint; 180: backwards
    virtual void adjustActionStatus() = 0;            // sets the robot's walking flags at a waypoint
    int32_t pointNum() const { return static_cast<int32_t>(_points.size()); }
    double runStyle(int32_t point) const { return _points[static_cast<size_t>(point)].runStyle; }
    void setSensors(bool on);

private:
    struct Point {
        double x, y, runStyle;
        /// `heading`: where the robot looks on its way to the next point, in degrees. `dis`: squared distance to it.
        double heading = 0, dis = 0;
    };
    const Point& at(int32_t point) const { return _points[static_cast<size_t>(point)]; }
    void turnAndWalk();
    void walk(double deltaTime);
    void arrive();

    std::vector<Point> _points;
    int32_t _currentPoint = 0, _targetPoint = 0;
    QMBattleBotTurn _turn;
};

} // namespace qm
