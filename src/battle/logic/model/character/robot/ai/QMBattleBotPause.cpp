/*
 * Keeps both movement flags off until the ticks given to `pause` are used up, then reports the
 * robot's current task as complete.
 */
#include "battle/logic/model/character/robot/ai/QMBattleBotPause.h"

#include "battle/logic/model/character/robot/QMBattleRobotCharacter.h"

namespace qm {

void QMBattleBotPause::init(QMBattleRobotCharacter& bot) {
    QMBattleBotTask::init(bot);
    // Unless `pause` follows, the first `update` ends the task at once.
    _pauseTime = -1;
}

void QMBattleBotPause::pause(double ticks) {
    _pauseTime = ticks;
    _bot->watchSwitch = true;
}

void QMBattleBotPause::update(double deltaTime) {
    if (_pauseTime <= 0) return quit();
    _bot->setMoveForward(false);
    _bot->setMoveBackward(false);
    _pauseTime -= deltaTime;
}

void QMBattleBotPause::quit() { _bot->setCurrentTaskComplete(true); }

} // namespace qm
