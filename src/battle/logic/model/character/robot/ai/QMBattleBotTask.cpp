/*
 * Plans and steps a turn to a target heading along the shorter arc.
 */
#include "battle/logic/model/character/robot/ai/QMBattleBotTask.h"

#include <cmath>

namespace qm {

void QMBattleBotTurn::plan(double currentHeading, double targetHeading) {
    auto reduced = [](double heading) {
        heading = std::fmod(heading, 360);
        return heading <= 0 ? heading + 360 : heading;
    };
    _target = targetHeading;
    const double difference = reduced(targetHeading) - reduced(currentHeading), way = std::abs(difference);
    const bool direct = way < 180;
    _timeRest = (direct ? way : 360 - way) / STEP;
    _turnDir = direct == (difference > 0) ? -1 : 1;
}

bool QMBattleBotTurn::update(double deltaTime, double& heading) {
    _timeRest -= deltaTime;
    // Sets the exact target, which removes any rounding or overshoot of the steps.
    if (_timeRest < 0) heading = _target;
    else heading -= _turnDir * STEP * deltaTime;
    return _timeRest < 0;
}

} // namespace qm
