/*
 * Turns the standing robot to a given heading and completes its current task when the turn ends.
 * `turnToDir` switches `watchSwitch` off for the turn, and `quit` switches it on again.
 */
#include "battle/logic/model/character/robot/ai/QMBattleBotTurnDir.h"

#include "battle/logic/model/character/robot/QMBattleRobotCharacter.h"

namespace qm {

void QMBattleBotTurnDir::init(QMBattleRobotCharacter& bot) {
    QMBattleBotTask::init(bot);
    _turn.stop();
}

void QMBattleBotTurnDir::turnToDir(double desDir) {
    _bot->watchSwitch = false;
    _turn.plan(_bot->status.rotZ, desDir);
}

void QMBattleBotTurnDir::update(double deltaTime) {
    // After `init` alone no turn is planned, so the task ends at its first update.
    if (!_turn.isTurning()) return quit();
    _bot->setMoveForward(false);
    _bot->setMoveBackward(false);
    if (_turn.update(deltaTime, _bot->status.rotZ)) quit();
}

void QMBattleBotTurnDir::quit() {
    _bot->watchSwitch = true;
    _bot->setCurrentTaskComplete(true);
}

} // namespace qm
