/*
 * Confines the local player's model to two polygons after each update of the base mode. A position
 * inside either one becomes the last accepted position, and a step that ends outside both is
 * undone by moving the model back there. The record made in init receives the accepted position,
 * so init has to run before update.
 */
#include "battle/logic/mode/QMBattleTrainMode.h"

#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/model/character/QMBattleLocalCharacter.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/training/QMTrainPointSet.h"
#include "battle/logic/training/QMTrainRecord.h"
#include "battle/logic/util/GeometryUtil.h"
#include "platform/scene/Node3D.h"

namespace qm {

void QMBattleTrainMode::init(const Ref<RoomSetVO>& mode, const Ref<BattleModeData>& data) {
    QMBattleMode::init(mode, data);
    _trainRecord = make<QMTrainRecord>();
    _trainRecord->makeCurrent();
}

void QMBattleTrainMode::update(double deltaTime) {
    QMBattleMode::update(deltaTime);
    Node3D& model = *QMBattle::getInstance()->playerController->localPlayer->character()->model;
    _currentPosition = model.position();
    const bool inside = GeometryUtil::isInPolygon(_currentPosition, QMTrainPointSet::TRAIN_RESTRICT_AREA1) ||
                        GeometryUtil::isInPolygon(_currentPosition, QMTrainPointSet::TRAIN_RESTRICT_AREA2);
    // _accepted starts at SPAWN, so a player outside both areas on the first update is put there.
    if (inside) _accepted = _currentPosition;
    else model.setPosition(_accepted);
    _trainRecord->localPosition = _accepted;
}

} // namespace qm
