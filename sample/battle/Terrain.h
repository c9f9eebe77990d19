#pragma once
#include "platform/core/Ref.h"
#include "platform/scene/Vector3.h"

#include <cmath>
#include <functional>
#include <map>
#include <optional>
#include <vector>

class EllipsoidCollider;
class Node3D;

namespace qm {
class MapConfig;
}

namespace qm::sample {

/// The part of a map that somebody mustn't leave: a rectangle around the origin, up to a maximum height.
struct Area {
    double x = INFINITY, y = INFINITY, z = INFINITY;
    bool holds(const Vector3& place) const { return std::abs(place.x) <= x && std::abs(place.y) <= y && place.z <= z; }
    auto operator<=>(const Area&) const = default;
};

/// What the server knows of a map: where one can walk, and what blocks sight and bullets. Residents (the server's bots)
/// and monsters use it to find their way. Weapons on the ground are in `Ground`.
///
/// All positions are those of feet, except in `meets`. Lengths are in world units.
class Terrain : public Object {
public:
    /// The terrain of a map, cached for each worker (thread). The first call reads the map's model from the resource
    /// tree, which takes a moment. Without a model the ground is flat and has no obstacles.
    static const Terrain& of(const MapConfig& map);

    /// The distance between the points at which a path is tested for obstacles. A movement by a multiple of this
    /// distance ends at a tested point.
    static constexpr double PACE = 16;
    /// Whether somebody at `from` can see and hit somebody at `to`.
    bool isFree(const Vector3& from, const Vector3& to) const;
    /// Whether a ball with its centre at `from` touches something when it moves by `way`. If so, sets the surface's
    /// normal.
    bool meets(const Vector3& from, const Vector3& way, double radius, Vector3& normal) const;
    /// The next waypoint on the path from `from` to `to`, reachable in a straight line. The last one is `to`, or the
    /// nearest reachable place to it. Returns `from` if there is no path, and `to` on a map without any paths.
    Vector3 next(const Vector3& from, const Vector3& to, const Area& area = {}) const;
    /// Where a straight walk towards `to` ends: at `to` or before the first obstacle. The height is that of the ground.
    Vector3 step(const Vector3& from, const Vector3& to) const;
    /// A random place that can be reached from the spawn points.
    Vector3 somewhere(const Area& area = {}) const;
    /// The nearest reachable ground with enough room for a body.
    Vector3 nearest(const Vector3& place, const Area& area = {}) const;
    /// A random place about equally far from the spawn points of both sides: the lengths of the two paths differ by
    /// less than `further`.
    Vector3 midway(double further = 70) const;
    /// The same, but if possible where no other floor lies above or below: the radar, which shows no heights, tells the
    /// way there.
    Vector3 midwayOnOneFloor(double further = 70) const;

    explicit Terrain(const MapConfig& map); // slow, because it reads the map: use `of`

private:
    /// A node of the network of paths: free ground in a grid square. Squares with several floors have several nodes.
    struct Cell {
        Vector3 place;
        std::vector<std::pair<size_t, float>> others; // directly reachable cells, and their distances
        float further = HUGE_VALF;                    // difference of its distances from the two sides' spawn points
        bool isOnOneFloor = true;                     // no other cell lies above or below
    };
    using Square = std::pair<int32_t, int32_t>;
    using Lengths = std::vector<float>; // length of the path from each cell to one goal

    static Square squareOf(const Vector3& place), blockOf(const Square& square);
    void enterSolids(const std::vector<Vector3>& corners, double reach);
    void spread(const Vector3& birth);
    std::optional<Vector3> groundAt(const Vector3& place) const;
    bool isEven(const Vector3& from, const Vector3& to, double step) const;
    Vector3 walk(const Vector3& from, const Vector3& to, double spare) const;
    bool isStraight(const Vector3& from, const Vector3& to, double spare) const;
    std::vector<std::pair<double, size_t>> cellsAround(const Vector3& place, double reach) const;
    Vector3 anyCell(const std::function<bool(const Cell&)>& isGood) const;
    size_t cellAt(const Vector3& place, const Area& area) const;
    size_t cellBefore(const Vector3& place, const Area& area) const;
    const Lengths& waysTo(size_t goal, const Area& area) const;
    size_t cellAfter(const Vector3& place, const Lengths& lengths) const;
    Vector3 outOfNook(const Vector3& from, const Lengths& lengths) const;

    Ref<Node3D> solids_;                            // all that stops bodies and bullets; null if the map has no model
    std::map<Square, std::vector<Vector3>> floors_; // triangles to stand on, by square: three corners each
    std::map<Square, Ref<Node3D>> walls_;           // obstacles in and near each block of 4 by 4 squares
    const Ref<EllipsoidCollider> point_, ball_, body_;
    std::vector<Cell> cells_;
    mutable std::map<std::pair<Area, size_t>, Lengths> ways_; // cache of `waysTo`
};

} // namespace qm::sample
