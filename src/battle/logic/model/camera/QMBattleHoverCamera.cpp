/*
 * Moves a camera around `followPoint`, which it keeps in front of it. Input changes the target
 * angles alone; update turns the camera towards them, lets the distance grow and then looks for
 * obstacles. The turn must come first, because the position is derived from the camera's current
 * direction.
 */
#include "battle/logic/model/camera/QMBattleHoverCamera.h"

#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/util/GeometryUtil.h"
#include "platform/scene/Camera.h"

namespace qm {

void QMBattleHoverCamera::resetRotation() {
    targetRotationX = -90;
    targetRotationZ = 90;
}

void QMBattleHoverCamera::turnBy(double pitch, double yaw) {
    targetRotationX += pitch;
    targetRotationZ += yaw;
    keepTargetInView();
}

void QMBattleHoverCamera::keepTargetInView() {
    constexpr double down = -180, up = -70;
    targetRotationX = std::clamp(targetRotationX, down, up);
}

void QMBattleHoverCamera::showBangShake(double deltaX, double deltaZ) {
    _bangShakeDeltaX = deltaX;
    _bangShakeDeltaZ = deltaZ;
}

void QMBattleHoverCamera::turn() {
    // Covers 66 percent of the rest in each step: from 0 to 90 it passes 59.4, 79.6 and 86.5.
    const auto towards = [](double angle, double target) {
        const double degrees = GeometryUtil::toDegree(angle);
        return GeometryUtil::toRad(degrees + (target - degrees) * RotateSmooth);
    };
    _camera->rotationX = towards(_camera->rotationX, targetRotationX);
    _camera->rotationZ = towards(_camera->rotationZ, targetRotationZ);
}

void QMBattleHoverCamera::update(double deltaTime) {
    turn();
    // Grows by 1 unit per millisecond, so a step of 50 ms adds 50 and the full 250 takes five
    // steps after resetDistance.
    if (_curDistance < distance) _curDistance += distance * QMBattle::deltaMilisecond(deltaTime) / smoothTime;
    _curDistance = std::min(_curDistance, distance);

    Vector3 view;
    getDirection(view);
    Vector3 behind = view * -_curDistance;
    behind.z = std::max(behind.z, 0.0); // otherwise the camera would enter the body or the ground when looking up
    const Vector3 offset = freeOffset(behind);
    // Measured without the bang shake, so an explosion does not affect isInBody.
    _freeDistance = offset.length();
    _camera->setPosition(followPoint + offset +
                         Vector3{view.y * _bangShakeDeltaX, -view.x * _bangShakeDeltaX, _bangShakeDeltaZ});
    showBangShake(0, 0);
}

/// Returns the camera's offset from `followPoint`, shortened if the map is in the way.
Vector3 QMBattleHoverCamera::freeOffset(const Vector3& offset) const {
    EllipsoidCollider collider(1, 1, 1);
    Vector3 free = offset, contact, plane;
    // Each hit shortens `free`, and later meshes are tested against the shorter path, so the
    // nearest obstacle decides.
    for (const Ref<Node3D>& mesh : QMBattle::getInstance()->world->getCollision(followPoint, offset, 1, 1, 1))
        if (collider.getCollision(followPoint, free, contact, plane, mesh))
            free = offset.normalised() * GeometryUtil::distance(followPoint, contact);
    return free;
}

} // namespace qm
