/*
 * Looks for living enemies at fixed intervals and reports the heading of the first one in sight
 * through `seeAEnemy`.
 */
#include "battle/logic/model/character/robot/ai/QMBattleBotWatch.h"

#include "battle/logic/model/character/robot/QMBattleRobotCharacter.h"
#include "battle/logic/model/player/QMBattleRobotPlayer.h"

namespace qm {

void QMBattleBotWatch::init(QMBattleRobotCharacter& bot) {
    QMBattleBotTask::init(bot);
    _delayTimeRest = _delayTime;
}

void QMBattleBotWatch::update(double deltaTime) {
    // With a delay of 10 and steps of 1 tick, ten updates count down and the eleventh checks; a
    // delay of 0 checks on every update.
    if (_delayTimeRest > 0) {
        _delayTimeRest -= deltaTime;
        return;
    }
    checkInView();
    _delayTimeRest = _delayTime;
}

void QMBattleBotWatch::checkInView() {
    const QMBattleBotStatus& status = _bot->status;
    _sight.place(status);
    QMBattleBotSight::eachEnemy(_bot->player()->team(), [&](const Ref<IQMBattlePlayer>& enemy, const Vector3& feet) {
        // Returning false moves on to the next enemy. The dead are ruled out first, which spares
        // them the sight tests.
        if (enemy->character()->hp <= 0 || !_sight.look(feet + QMBattleBotSight::CHEST)) return false;
        _bot->seeAEnemy(QMBattleBotSight::headingTo({status.posX, status.posY}, feet));
        return true;
    });
}

} // namespace qm
