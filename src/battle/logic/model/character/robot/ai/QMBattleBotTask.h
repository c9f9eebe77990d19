#pragma once
#include "platform/core/Ref.h"

namespace qm {

class QMBattleRobotCharacter;

/// Something that a robot does for a while. The robot owns its tasks.
class QMBattleBotTask {
public:
    virtual ~QMBattleBotTask() = default;
    virtual void init(QMBattleRobotCharacter& bot) { _bot = &bot; }
    virtual void update(double deltaTime) = 0;
    virtual void quit() {}

protected:
    QMBattleRobotCharacter* _bot = nullptr;
};

/// Turns to a heading the shorter way round, at a full turn per second.
class QMBattleBotTurn {
public:
    void plan(double currentHeading, double targetHeading);
    /// Turns `heading` by one step. Returns true once it has reached the target heading.
    bool update(double deltaTime, double& heading);
    void stop() { _timeRest = -1; }
    bool isTurning() const { return _timeRest >= 0; }

private:
    static constexpr double STEP = 18; // degrees per tick of 50 ms

    double _target = 0;
    double _timeRest = -1; // remaining ticks
    int _turnDir = 1;      // 1: the heading's degrees decrease; -1: they increase
};

} // namespace qm
