#pragma once
#include "platform/core/Ref.h"
#include "platform/scene/Vector3.h"

#include <cmath>

namespace qm {
class MapConfig;
}

namespace qm::sample {

/// A rectangle round the origin, in which somebody has to stay.
struct Area {
    double x = INFINITY, y = INFINITY;
    bool holds(const Vector3& place) const { return std::abs(place.x) <= x && std::abs(place.y) <= y; }
};

/// What the server knows of a map: where one gets on foot, and what stands in the way of an eye or a bullet. All who walk
/// without a client ask it. The weapons that lie on a battle's ground are the `Ground`'s.
///
/// All places are those of feet, in world units.
class Terrain : public Object {
public:
    /// Read from the package that clients load, when somebody in this worker first needs it; that takes a moment.
    static const Terrain& of(const MapConfig& map);

    /// Nothing stands between the two points: who is at one sees the other, and can hit it.
    bool isFree(const Vector3& from, const Vector3& to) const;
    /// Where to go now, straight on, to get from one place to the other on foot; the goal itself at last. The place from
    /// which one starts when no way leads there.
    Vector3 next(const Vector3& from, const Vector3& to, const Area& area = {}) const;
    /// How far one gets on the straight way, and on which height: who is pushed or steps aside ends there.
    Vector3 step(const Vector3& from, const Vector3& to) const;
    /// Some place that one reaches from every birth.
    Vector3 somewhere(const Area& area = {}) const;
    /// The nearest such place: on the ground, with a body's width around it.
    Vector3 nearest(const Vector3& place) const;

private:
    explicit Terrain(const MapConfig& map);
};

} // namespace qm::sample
