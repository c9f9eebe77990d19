#include "battle/logic/model/weapon/calculator/Launch.h"

#include "battle/logic/QMBattle.h"
#include "battle/logic/model/character/QMBattleCharacter.h"
#include "battle/logic/util/GeometryUtil.h"
#include "platform/scene/Node3D.h"

namespace qm {

Launch Launch::from(const QMBattleCharacter& thrower, double height, double speed) {
    const double up = -std::sin(GeometryUtil::toRad(thrower.rotateX - 90)), level = std::sqrt(1 - up * up);
    const Vector3 facing = Vector3{thrower.direction.x, thrower.direction.y, 0}.normalised();
    const Vector3 direction = Vector3{facing.x * level, facing.y * level, up}.normalised();
    const Vector3 move = thrower.curMoveSpeed();
    const double run = move.length() * move.w * (move.w < 0 ? 0.3 : 1);
    return {thrower.model->position() + Vector3{0, 0, height} + direction * 100, direction, speed + run};
}

void Launch::round() {
    for (double* part : {&direction.x, &direction.y, &direction.z}) *part = toNumber(toExponential(*part, 3));
}

Vector3 GrenadeFlight::step(double deltaTime) {
    Vector3 way = direction * (speed * deltaTime * 1.5);
    speed = std::max(speed - deltaTime, 0.0);
    way.z += (fuse * 200 - fallTimer) * QMBattle::deltaMilisecond(deltaTime) * 0.001;
    return way;
}

void GrenadeFlight::bounce(const Vector3& normal, double spring) {
    const Vector3 unit = normal.normalised();
    speed *= spring;
    if (unit.z > 0) fallTimer += (fuse * 200 - fallTimer) * unit.z; // a floor takes the push away
    direction = (direction - unit * (2 * direction.dot(unit))).normalised();
}

} // namespace qm
