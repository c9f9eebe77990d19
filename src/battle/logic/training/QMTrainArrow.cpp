/*
 * Moves the guiding arrow according to `state`, `turn` and the targets, which are set from
 * outside. Each update spins the arrow, shows or hides it by its state and then places it. Flying
 * ends by itself: on arrival it takes over the state, direction and target stored for that moment.
 * `target` must be set before pointing and `flyTargetPosition` before flying, as both are read
 * without a check.
 */
#include "battle/logic/training/QMTrainArrow.h"

#include "battle/logic/battle/QMTrain.h"
#include "battle/logic/controller/QMBattleCameraController.h"
#include "battle/logic/controller/QMBattlePlayerController.h"
#include "battle/logic/model/camera/QMBattleCamera.h"
#include "battle/logic/model/character/QMBattleLocalCharacter.h"
#include "battle/logic/model/player/QMBattleLocalPlayer.h"
#include "battle/logic/util/GeometryUtil.h"
#include "platform/scene/Camera.h"
#include "platform/scene/Skin.h"

#include <numbers>

namespace qm {

static constexpr double quarter = std::numbers::pi / 2;

QMTrainArrow::QMTrainArrow(Ref<Skin> arrow) : model(std::move(arrow)) {
    model->scaleX = model->scaleY = model->scaleZ = 0.5;
    model->visible = false; // until the first exercise
}
QMTrainArrow::~QMTrainArrow() = default;

void QMTrainArrow::update(double deltaTime) {
    model->rotationX += _swirlSpeed * deltaTime;
    model->visible = state != STATE_IDLE;
    if (state == STATE_NAVIGATE) navigate();
    else if (state == STATE_POINT) point();
    else if (state == STATE_FLYING) fly(deltaTime);
}

void QMTrainArrow::navigate() {
    const QMBattle& battle = *QMBattle::getInstance();
    Vector3 ahead;
    battle.cameraController->currentCamera->getDirection(ahead);
    // Looking up or down mustn't lift the arrow or shorten its lead: with z at 0, normalising
    // makes the offset the full 600 across the ground.
    ahead.z = 0;
    const Vector3 player = battle.playerController->localPlayer->localCharacter()->model->position();
    model->setPosition(player + Vector3{0, 0, _height} + ahead.normalised() * _distance);
    model->rotationY = 0;
    model->rotationZ = heading();
}

double QMTrainArrow::heading() const {
    const QMTrain& training = *QMTrain::getInstance();
    const double yaw = training.cameraController->currentCamera->camera()->rotationZ;
    if (turn == DIRECTION_TARGET && target) {
        const Vector3 way = *target - training.currentPosition();
        // The sign comes from `way.y`, so a target towards negative y gives a negative turn.
        return std::copysign(GeometryUtil::angleBetween(way, {1, 0, 0}), way.y);
    }
    // Forward is the default, and the others lie quarter turns away from it. A turn of 0, the
    // initial `flyTargetDirection`, also ends there, as does DIRECTION_TARGET without a target.
    switch (turn) {
    case DIRECTION_BACK: return yaw - quarter;
    case DIRECTION_LEFT: return yaw + 2 * quarter;
    case DIRECTION_RIGHT: return yaw;
    default: return yaw + quarter;
    }
}

void QMTrainArrow::point() {
    model->rotationY = quarter;
    model->rotationZ = 0;
    model->setPosition(*target + Vector3{0, 0, _height});
}

void QMTrainArrow::fly(double deltaTime) {
    model->rotationY = quarter;
    model->rotationZ = 0;
    const Vector3 way = *flyTargetPosition + Vector3{0, 0, _height} - model->position();
    const double step = _flySpeed * deltaTime;
    // Never overshoots: with 2 units of time a step is 120, so from 300 away two calls leave 180
    // and then 60, and the third lands exactly on the spot.
    if (way.length() >= step) return model->setPosition(model->position() + way.normalised() * step);
    model->setPosition(model->position() + way);
    state = flyTargetState;
    turn = flyTargetDirection;
    target = flyTargetPosition;
}

} // namespace qm
