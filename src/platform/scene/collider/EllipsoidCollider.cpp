/*
 * Tests and moves an ellipsoid by dividing space by its radii, which makes it a unit sphere at the
 * origin and leaves one simple shape to test. Both queries gather solids from the given nodes into
 * working memory shared per worker, then visit their faces in this space. `meets` looks for a
 * contact along the path, while `calculateDestination` collects nearby faces and lets `Slide` do
 * the moving. Results are scaled back to world units.
 */
#include "platform/scene/collider/EllipsoidCollider.h"

#include "platform/scene/collider/Slide.h"
#include "platform/scene/collider/Solids.h"

using namespace collider;

namespace {

constexpr double RISE = 0.5;      // greatest height, in radii, by which one move lifts an ellipsoid out of a floor
constexpr double SMALLEST = 1e-3; // the smallest usable radius

/// Working memory, shared by all colliders of a worker.
struct ColliderScratch {
    Solids solids;
    Slide slide;
};

bool finite(const Vector3& v) { return std::isfinite(v.x) && std::isfinite(v.y) && std::isfinite(v.z); }
Vector3 times(const Vector3& v, const Vector3& w) { return {v.x * w.x, v.y * w.y, v.z * w.z}; }
Vector3 over(const Vector3& v, const Vector3& w) { return {v.x / w.x, v.y / w.y, v.z / w.z}; }

/// Transforms world coordinates into those in which the ellipsoid is a unit sphere that starts at the origin.
Transform toBall(const Vector3& from, const Vector3& radii) {
    Transform t;
    t.a = 1 / radii.x, t.d = -from.x / radii.x;
    t.f = 1 / radii.y, t.h = -from.y / radii.y;
    t.k = 1 / radii.z, t.l = -from.z / radii.z;
    return t;
}

} // namespace

EllipsoidCollider::EllipsoidCollider(double radiusX, double radiusY, double radiusZ)
    : radiusX(radiusX), radiusY(radiusY), radiusZ(radiusZ) {}

Vector3 EllipsoidCollider::radii() const {
    // The radii are public and may change at any time, so they are limited at each use. This keeps
    // the divisions by them away from zero.
    return {std::max(radiusX, SMALLEST), std::max(radiusY, SMALLEST), std::max(radiusZ, SMALLEST)};
}

void EllipsoidCollider::registerBody(const Ref<Node3D>& root) {
    // Drops bodies that no longer exist, so the set doesn't grow with each character that comes
    // and goes.
    std::erase_if(bodies_, [](const WeakRef<Node3D>& body) { return !body.alive(); });
    bodies_.insert(root);
}

// --- First contact -----------------------------------------------------------------------------------------------

bool EllipsoidCollider::meets(const Vector3& from, const Vector3& displacement, const Ref<Node3D>& node, bool closest,
                              Contact& first) {
    Vector3 move = over(displacement, radii());
    if (!finite(from) || !finite(move)) return false;
    Solids& solids = perWorker<ColliderScratch>().solids;
    solids.gather({&node, 1}, bodies_);

    Transform space = toBall(from, radii());
    Reach reach = Reach::along(move);
    const Solid* hit = nullptr;
    for (const Solid& solid : solids) {
        // Only parts of bodies can be excluded; a mesh with the same name is still tested.
        if (solid.ofBody() && !excludedSkinName.empty() && solid.name() == excludedSkinName) continue;
        solid.visit(space, reach, [&](const Face& face) {
            if (!face.meet({}, move, first)) return;
            hit = &solid;
            // Shortens the search to the path up to the best contact so far, so later solids can
            // skip faces beyond it.
            reach = Reach::along(move * first.time);
        });
        // Without `closest`, any hit answers the question, so the remaining solids are skipped.
        if (hit && !closest) break;
    }
    // Without a hit, the name from the last hit stays.
    if (hit) collidedSkinName = hit->ofBody() ? hit->name() : std::string();
    return hit;
}

bool EllipsoidCollider::getCollision(const Vector3& from, const Vector3& displacement, Vector3& point, Vector3& plane,
                                     const Ref<Node3D>& node) {
    Contact first;
    if (!meets(from, displacement, node, true, first)) return false;
    point = from + times(first.point, radii());
    // Normals scale inversely to points, hence the division. With radii (1, 2, 1), the normal
    // (0.6, 0.8, 0) becomes (0.6, 0.4, 0), or about (0.83, 0.55, 0) at unit length.
    plane = over(first.faceNormal, radii()).normalised();
    plane.w = plane.dot(point);
    return true;
}

bool EllipsoidCollider::getCollision(const Vector3& from, const Vector3& displacement, const Ref<Node3D>& node) {
    Contact first;
    return meets(from, displacement, node, false, first);
}

// --- Sliding -----------------------------------------------------------------------------------------------------

void EllipsoidCollider::calculateDestination(const Vector3& from, const Vector3& displacement,
                                             std::span<const Ref<Node3D>> nodes, Vector3& out) {
    Vector3 move = over(displacement, radii());
    // Infinite or NaN input leaves the ellipsoid at its start, as does an empty move.
    if (!finite(from) || !finite(move) || move == Vector3()) {
        out = from;
        return;
    }
    auto& [solids, slide] = perWorker<ColliderScratch>();
    solids.gather(nodes, bodies_);
    Transform space = toBall(from, radii());
    auto look = [&](double margin) {
        slide.faces.clear();
        for (const Solid& solid : solids)
            solid.visit(space, Reach::around(margin), [&](const Face& face) {
                // Measures from the start to the plane of the face, on either side, so faces
                // behind the centre are kept too.
                if (std::abs(face.normal.dot(face.corner)) < margin) slide.faces.push_back(face);
            });
    };
    slide.centre = {};
    double margin = 1.01 + move.length(); // farther faces can't be hit, as no slide is longer than the move
    look(margin);
    Slide::Sunk sunk = slide.sunk();
    if (sunk.floor > 0) {
        // Rising can bring the ball nearer to faces that were out of range, so they are collected
        // again before it rises: for a move of length 3, within 4.51 instead of 4.01.
        look(margin + RISE);
        slide.rise(RISE);
    }
    bool free = slide.move(move);
    // The ball has radius 1, so a nearer wall overlaps it. `sunk` still describes the start,
    // before the rise and the move.
    bool inWall = sunk.wall.distance < 1;
    // The limit follows the x-y part of the move: (0.3, 0.4, 0) gives 0.495, and a move along z
    // alone gives 0.
    if (inWall) slide.leaveWalls({}, std::hypot(move.x, move.y) * 0.99);
    // An unhindered move returns exactly `displacement`, because callers test for equality.
    out = from + (free && !inWall && sunk.floor == 0 ? displacement : times(slide.centre, radii()));
}
