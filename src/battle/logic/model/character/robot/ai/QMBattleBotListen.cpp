/*
 * Checks at fixed intervals which living enemies are moving within earshot, and passes the heading
 * of each to the robot's `hearAEnemy`.
 */
#include "battle/logic/model/character/robot/ai/QMBattleBotListen.h"

#include "battle/logic/model/character/robot/QMBattleRobotCharacter.h"
#include "battle/logic/model/player/QMBattleRobotPlayer.h"
#include "battle/logic/util/GeometryUtil.h"

namespace qm {

void QMBattleBotListen::init(QMBattleRobotCharacter& bot) {
    QMBattleBotTask::init(bot);
    _delayTimeRest = _delayTime;
}

void QMBattleBotListen::update(double deltaTime) {
    if (_delayTimeRest > 0) {
        _delayTimeRest -= deltaTime;
        return;
    }
    toListenNearby();
    _delayTimeRest = _delayTime;
}

void QMBattleBotListen::toListenNearby() {
    const Vector3 place{_bot->status.posX, _bot->status.posY, _bot->status.posZ};
    QMBattleBotSight::eachEnemy(_bot->player()->team(), [&](const Ref<IQMBattlePlayer>& enemy, const Vector3& feet) {
        const Ref<QMBattleCharacter> character = enemy->character();
        // Both sides are squared, which saves a root: a `range` of 90000 means 300 units. Height
        // counts too, since `place` includes `posZ`. An enemy that stands still is not heard.
        if (character->hp > 0 && character->isMoving() && GeometryUtil::distance2(place, feet) < range)
            _bot->hearAEnemy(QMBattleBotSight::headingTo(place, feet));
        return false;
    });
}

} // namespace qm
