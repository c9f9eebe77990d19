#include "battle/logic/model/weapon/calculator/Launch.h"

#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/QMBattle.h"
#include "battle/logic/util/GeometryUtil.h"
#include "battle/protocol/GrenadeFlight.h"
#include "platform/scene/Node3D.h"

namespace qm {

static constexpr double RADIUS = GrenadeFlight::RADIUS;

/// The part of `way` before the first contact with the map.
static Vector3 freeWay(const Vector3& from, const Vector3& way) {
    QMWorld& world = *QMBattle::getInstance()->world;
    const auto& near = world.getCollision(from, way, RADIUS, RADIUS, RADIUS);
    const Ref<EllipsoidCollider>& collider = world.getCollider(RADIUS, RADIUS, RADIUS);
    const Vector3 direction = way.normalised();
    Vector3 free = way, point, normal;
    for (const Ref<Node3D>& object : near) {
        if (!collider->getCollision(from, free, point, normal, object)) continue;
        const Vector3 offset = point - from; // `point`: where the thrown ball touches the map, RADIUS from its centre
        const double along = offset.dot(direction), beside2 = offset.dot(offset) - along * along;
        free = direction * std::max(along - std::sqrt(std::max(RADIUS * RADIUS - beside2, 0.0)), 0.0);
    }
    return free;
}

Launch Launch::from(const QMBattleCharacter& thrower, double height, double speed) {
    const double up = -std::sin(GeometryUtil::toRad(thrower.rotateX - 90)), level = std::sqrt(1 - up * up);
    // The horizontal part of the thrower's direction already shrinks with the pitch, and `level` shrinks it once more.
    // So throws leave at a steeper angle than the view.
    const Vector3 direction = Vector3{thrower.direction.x * level, thrower.direction.y * level, up}.normalised();
    const Vector3 move = thrower.curMoveSpeed();
    const double run = move.length() * move.w * (move.w < 0 ? 0.3 : 1);
    const Vector3 hand = thrower.model->position() + Vector3{0, 0, height};
    return {hand + freeWay(hand, direction * 100), direction, speed + run};
}

void Launch::round() {
    for (double* part : {&direction.x, &direction.y, &direction.z}) *part = toNumber(toExponential(*part, 3));
}

bool meetsMap(const Vector3& from, const Vector3& step, Vector3& normal) {
    QMWorld& world = *QMBattle::getInstance()->world;
    const auto& near = world.getCollision(from, step, RADIUS, RADIUS, RADIUS);
    const Ref<EllipsoidCollider>& collider = world.getCollider(RADIUS, RADIUS, RADIUS);
    Vector3 point;
    return std::ranges::any_of(
        near, [&](const Ref<Node3D>& object) { return collider->getCollision(from, step, point, normal, object); });
}

} // namespace qm
