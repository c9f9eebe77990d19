#include "sample/battle/throws.h"

#include "battle/protocol/GrenadeFlight.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "platform/core/Numbers.h"
#include "sample/battle/Terrain.h"
#include "zgamenet/logicServerData/Hit.h"

#include <numbers>

namespace qm::sample {

Vector3 burstOf(const FireInTheHole& thrown, const WeaponVO& weapon, const Terrain& terrain) {
    constexpr double step = 1.0 / 3, ms = 16; // a client's frame at 60 fps: `step` in ticks of 50 ms, `ms` in ms
    const Vector3 direction{thrown.dx, thrown.dy, thrown.dz};
    GrenadeFlight flight{direction.normalised(), thrown.v, weapon.grenadeExplodeDetention};
    Vector3 place(thrown.x, thrown.y, thrown.z);
    const auto meetsMap = [&](const Vector3& from, const Vector3& way, Vector3& normal) {
        return terrain.meets(from, way, GrenadeFlight::RADIUS, normal);
    };
    for (double left = flight.fuse * 1000; left > 0; left -= ms)
        flight.fly(place, step, weapon.grenadeSpring, meetsMap);
    return place;
}

/// The throw that leaves an arm's length in front of the body, or at once if something is in the way.
static FireInTheHole thrownTo(const Vector3& direction, const Vector3& from, const WeaponVO& weapon,
                              const Terrain& terrain) {
    constexpr double arm = 100;
    const Vector3 hand = from + Vector3{0, 0, weapon.grenadeInitialHeight};
    Vector3 place = hand + direction * arm, normal;
    if (terrain.meets(hand, direction * arm, GrenadeFlight::RADIUS, normal)) place = hand;
    FireInTheHole thrown;
    thrown.x = toInt32(place.x), thrown.y = toInt32(place.y), thrown.z = toInt32(place.z);
    thrown.dx = direction.x, thrown.dy = direction.y, thrown.dz = direction.z;
    thrown.v = weapon.grenadeInitialSpeed;
    thrown.wp = weapon.id;
    return thrown;
}

FireInTheHole thrownAlong(const Vector3& view, const Vector3& from, const WeaponVO& weapon, const Terrain& terrain) {
    const double level = std::hypot(view.x, view.y); // throws leave at a steeper angle than the view, as on clients
    return thrownTo(Vector3{view.x * level, view.y * level, view.z}.normalised(), from, weapon, terrain);
}

FireInTheHole aimedThrow(const Vector3& goal, const Vector3& from, const WeaponVO& weapon, const Terrain& terrain) {
    // Pitches from `lowest` to `highest` are tried, `turn` apart, in radians.
    constexpr double lowest = -1.2, highest = 0.6, turn = 0.12;
    const double heading = std::atan2(goal.y - from.y, goal.x - from.x);
    FireInTheHole best;
    double least = INFINITY;
    for (double pitch = lowest; pitch <= highest; pitch += turn) {
        const Vector3 direction{std::cos(heading) * std::cos(pitch), std::sin(heading) * std::cos(pitch),
                                std::sin(pitch)};
        const FireInTheHole thrown = thrownTo(direction, from, weapon, terrain);
        const double missed = (burstOf(thrown, weapon, terrain) - goal).length();
        if (missed < least) best = thrown, least = missed;
    }
    return best;
}

} // namespace qm::sample
