/*
 * Moves a thrown thing by one time step, along its direction and by a vertical push that fades
 * into a fall.
 */
#include "battle/protocol/GrenadeFlight.h"

#include "platform/core/Numbers.h"

#include <algorithm>

namespace qm {

void GrenadeFlight::fly(Vector3& place, double deltaTime, double spring, const Map& meetsMap) {
    constexpr double tick = 50; // ms
    const int32_t ms = toInt32(deltaTime * tick);
    Vector3 step = direction * (speed * deltaTime * 1.5), normal;
    // With a fuse of 2 the push starts at 400: a step of 50 ms adds 20 to z, at `fallTimer` 400
    // nothing, later it pulls down.
    step.z += (fuse * 200 - fallTimer) * ms * 0.001;
    speed = std::max(speed - deltaTime, 0.0);
    if (meetsMap(place, step, normal)) bounce(normal, spring);
    else place += step;
    fallTimer += ms;
}

void GrenadeFlight::bounce(const Vector3& normal, double spring) {
    speed *= spring;
    if (normal.z > 0) fallTimer += (fuse * 200 - fallTimer) * normal.z; // a floor takes the push away
    direction = (direction - normal * (2 * direction.dot(normal))).normalised();
}

} // namespace qm
