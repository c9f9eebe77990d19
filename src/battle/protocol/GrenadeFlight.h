#pragma once
#include "platform/scene/Vector3.h"

#include <functional>

namespace qm {

/// What grenades and jets do in the air: they rise, fall, and bounce off the map. Clients show it, servers follow it.
struct GrenadeFlight {
    static constexpr double RADIUS = 10; // of whatever is thrown
    /// Whether it meets the map on a step; then with the normal of what it meets.
    using Map = std::function<bool(const Vector3& from, const Vector3& step, Vector3& normal)>;

    Vector3 direction; // of length 1
    double speed = 0;
    double fuse = 0;      // seconds
    double fallTimer = 0; // ms; the push upwards ends at 200 times the fuse

    void fly(Vector3& place, double deltaTime, double spring, const Map& meetsMap);

private:
    void bounce(const Vector3& normal, double spring);
};

} // namespace qm
