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

/// A rectangle round the origin, up to some height, in which somebody has to stay.
struct Area {
    double x = INFINITY, y = INFINITY, z = INFINITY;
    bool holds(const Vector3& place) const { return std::abs(place.x) <= x && std::abs(place.y) <= y && place.z <= z; }
    auto operator<=>(const Area&) const = default;
};

/// What the server knows of a map: where one gets on foot, and what stands in the way of an eye or a bullet. All who walk
/// without a client ask it. The weapons that lie on a battle's ground are the `Ground`'s.
///
/// All places are those of feet, in world units.
class Terrain : public Object {
public:
    /// Read from the package that clients load, when somebody in this worker first needs it; that takes a moment. Without
    /// one the ground is flat and free.
    static const Terrain& of(const MapConfig& map);

    /// One goes by paces of this length. Whose steps are whole ones passes just where his way was planned.
    static constexpr double PACE = 16;
    /// Nothing stands between the two points: who is at one sees the other, and can hit it.
    bool isFree(const Vector3& from, const Vector3& to) const;
    /// Whether a ball touches something on its straight way; then with its normal.
    bool meets(const Vector3& from, const Vector3& way, double radius, Vector3& normal) const;
    /// Where to go now, straight on, to get from one place to the other on foot; the goal itself at last, or the nearest
    /// place to it. The place from which one starts when no way leads there.
    Vector3 next(const Vector3& from, const Vector3& to, const Area& area = {}) const;
    /// How far one gets on the straight way, and on which height: who is pushed or steps aside ends there.
    Vector3 step(const Vector3& from, const Vector3& to) const;
    /// Some place that one reaches from every birth.
    Vector3 somewhere(const Area& area = {}) const;
    /// The nearest such place: on the ground, with a body's width around it.
    Vector3 nearest(const Vector3& place, const Area& area = {}) const;
    /// Some such place to which no side has further than the other by more than that.
    Vector3 midway(double further = 70) const;

    explicit Terrain(const MapConfig& map); // learns it anew

private:
    /// Free ground in the middle of a square.
    struct Cell {
        Vector3 place;
        std::vector<std::pair<size_t, float>> others; // that one reaches from there, and how far it is
        float further = HUGE_VALF;                    // from one side's birth than from the other's
    };
    using Square = std::pair<int32_t, int32_t>;
    using Lengths = std::vector<float>; // of the ways from all cells to one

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

    Ref<Node3D> solids_;                            // all that stops bodies and bullets; or none
    std::map<Square, std::vector<Vector3>> floors_; // what one stands on in a square: three corners each
    std::map<Square, Ref<Node3D>> walls_;           // what one may touch on a pace from a place in a block of squares
    const Ref<EllipsoidCollider> point_, ball_, body_;
    std::vector<Cell> cells_;
    mutable std::map<std::pair<Area, size_t>, Lengths> ways_; // that somebody has asked for
};

} // namespace qm::sample
