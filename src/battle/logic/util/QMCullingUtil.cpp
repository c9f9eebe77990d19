/*
 * Decides visibility in two stages: `placeOf` sorts a target by its position in the ground plane,
 * then lines of sight are tested against the map meshes near them. The two groups of public
 * methods answer in opposite senses, so for a target too close for a shortened line the culling
 * test returns false and the discover tests true. Both mean visible. A method gathers its meshes
 * once and tests all its lines against that list.
 */
#include "battle/logic/util/QMCullingUtil.h"

#include "battle/logic/model/scene/QMWorld.h"
#include "battle/logic/QMBattle.h"
#include "platform/core/PerWorker.h"

namespace qm {

namespace {

/// The factor by which to shorten a line of sight, so that it ends in front of the target's body. Negative if the
/// target is too close for that.
double shorten(const Vector3& line, double width) {
    // With length 100 and width 30 this is 80 / 100 = 0.8, so the line stops 20 short of the
    // target. With length 15 it is -5 / 15, the "too close" case. A target straight above or below
    // has length 0 and also counts as too close.
    const double length = std::hypot(line.x, line.y);
    return length > 0 ? (length + 10 - width) / length : -1;
}
// z stays unscaled, so the shorter line still ends at the height aimed at.
Vector3 shortened(const Vector3& line, double factor) { return {line.x * factor, line.y * factor, line.z}; }

bool hidesNothing(const std::string& name) {
    // These match anywhere in the name, not just at its end, so a mesh with "_t" in the middle
    // never blocks a line either.
    return name.find("_t") != std::string::npos || name.find("ground") != std::string::npos ||
           name.find("dianzhui") != std::string::npos;
}

} // namespace

QMCullingUtil& QMCullingUtil::instance() { return perWorker<QMCullingUtil>(); }
QMCullingUtil::QMCullingUtil() = default;

// `ahead` is within 45 degrees of the viewer's direction, plus a margin, which is wider on the left than on the right.
QMCullingUtil::Place QMCullingUtil::placeOf(const Node3D& viewer, const Vector3& target, double width) {
    // In the viewer's own frame +y is ahead and +x is right. The order of the tests matters:
    // `near` comes first and so holds behind the viewer too, and the diagonal tests further down
    // rely on y being positive.
    const Vector3 p = viewer.transform().inverse().point(target);
    if (p.x * p.x + p.y * p.y < width * width) return Place::near;
    if (p.y + width < 0) return Place::outside;
    if (p.y <= 0) return std::abs(p.x) > (width + 28) * 1.414 ? Place::outside : Place::beside;
    // (x - y) * 0.707 is the distance beyond the 45 degree diagonal. For width 20, a target at
    // (100, 50) is 35 beyond it, more than 30, so outside; its mirror image at (-100, 50) is
    // within the left margin of 48, so ahead.
    if (p.x > p.y && (p.x - p.y) * 0.707 > width + 10) return Place::outside;
    if (p.x < -p.y && (p.x + p.y) * 0.707 < -(width + 28)) return Place::outside;
    return Place::ahead;
}

/// The vector from the eye to the point that is `sideways` units to the right of the target.
Vector3 QMCullingUtil::sidePoint(const Node3D& viewer, const Vector3& target, double sideways) {
    Vector3 p = viewer.transform().inverse().point(target);
    p.x += sideways;
    // `direction` turns the vector back without adding the viewer's position, so the result starts
    // at the eye.
    return viewer.transform().direction(p);
}

const QMCullingUtil::Meshes& QMCullingUtil::candidates(const Vector3& from, const Vector3& line, double radius,
                                                       double height) {
    Meshes& meshes = QMBattle::getInstance()->world->getCollision(from, line, radius, radius, height);
    // This filters the world's own list in place, since `getCollision` returns a reference.
    std::erase_if(meshes, [](const Ref<Node3D>& mesh) { return hidesNothing(mesh->name); });
    return meshes;
}

bool QMCullingUtil::blocked(const Vector3& from, const Vector3& line, const Meshes& meshes) {
    return std::any_of(meshes.begin(), meshes.end(),
                       [&](const Ref<Node3D>& mesh) { return collider_.getCollision(from, line, mesh); });
}

// --- True: hide it -----------------------------------------------------------------------------------------------

bool QMCullingUtil::personCulling(const Node3D& viewer, const Vector3& target, int32_t height, int32_t width,
                                  bool simple) {
    const Place place = placeOf(viewer, target, width);
    // Targets near or beside the viewer are shown without a wall test; `simple` also skips it for
    // those ahead.
    if (place != Place::ahead || simple) return place == Place::outside;

    const Vector3 eye = viewer.position();
    const double factor = shorten(target - eye, width);
    if (factor < 0) return false;
    Vector3 line = shortened(target - eye, factor);
    // Gathered around the middle line, with 10 to spare, because the four lines that follow use
    // the same list. One free line is enough to show the person, so all five must be blocked to
    // hide it.
    const Meshes& meshes = candidates(eye, line, width + 10, height + 10);
    if (!blocked(eye, line, meshes)) return false;
    line += {-width * 0.25, 0, height - 10.0}; // now to either side of the head
    if (!blocked(eye, line, meshes)) return false;
    line.x += width * 0.5;
    if (!blocked(eye, line, meshes)) return false;
    return blocked(eye, shortened(sidePoint(viewer, target, -width), factor), meshes) &&
           blocked(eye, shortened(sidePoint(viewer, target, width), factor), meshes);
}

// Walls play no part here: only the angle can hide a monster.
bool QMCullingUtil::monsterCulling(const Node3D& viewer, const Vector3& target, int32_t width) {
    return placeOf(viewer, target, width) == Place::outside;
}

bool QMCullingUtil::weaponCulling(const Node3D& viewer, const Vector3& target, int32_t width) {
    const Place place = placeOf(viewer, target, width);
    // Unlike in `personCulling`, a target beside the viewer goes on to the wall test. The lines
    // below run their full length to either side of the weapon, and both must be blocked.
    if (place == Place::near || place == Place::outside) return place == Place::outside;
    const Vector3 eye = viewer.position();
    const Meshes& meshes = candidates(eye, target - eye, width + 10, 20);
    return blocked(eye, sidePoint(viewer, target, -width), meshes) &&
           blocked(eye, sidePoint(viewer, target, width), meshes);
}

// --- True: seen --------------------------------------------------------------------------------------------------

bool QMCullingUtil::playerFrustrumTest(const Node3D& viewer, const Vector3& target, int32_t /*height*/, int32_t width) {
    return placeOf(viewer, target, width) != Place::outside;
}

// This and the other two discover tests look only for walls, not at angles, so a target behind the
// viewer can count as seen.
bool QMCullingUtil::playerHeadDiscover(const Node3D& viewer, const Vector3& target, int32_t height, int32_t width) {
    const Vector3 eye = viewer.position(), head = target - eye + Vector3{0, 0, height - 5.0};
    const double factor = shorten(head, width);
    if (factor < 0) return true;
    Vector3 line = shortened(head, factor);
    const Meshes& meshes = candidates(eye, line, 20, 20);
    // For width 40 the two lines pass at x offsets of -12 and then +12, 15 below the point first
    // aimed at. The shared mesh list was gathered before this shift.
    line += {-width * 0.3, 0, -15};
    if (!blocked(eye, line, meshes)) return true;
    line.x += width * 0.6;
    return !blocked(eye, line, meshes);
}

bool QMCullingUtil::playerUpDiscover(const Node3D& viewer, const Vector3& target, int32_t /*height*/, int32_t width) {
    constexpr double UP = 30;
    const Vector3 eye = viewer.position(), chest = target - eye + Vector3{0, 0, UP};
    const double factor = shorten(chest, width);
    if (factor < 0) return true;
    const Meshes& meshes = candidates(eye, shortened(chest, factor), width, 30);
    const auto seen = [&](double sideways) {
        // The lift of 30 is added after `sidePoint`, which knows only the target's own height, and
        // `shortened` leaves it intact.
        return !blocked(eye, shortened(sidePoint(viewer, target, sideways) + Vector3{0, 0, UP}, factor), meshes);
    };
    return seen(-width / 2.0) || seen(width / 2.0);
}

bool QMCullingUtil::playerDownDiscover(const Node3D& viewer, const Vector3& target, int32_t height, int32_t width) {
    const Vector3 eye = viewer.position(), legs = target - eye - Vector3{0, 0, height - 30.0};
    const double factor = shorten(legs, width);
    if (factor < 0) return true;
    const Vector3 line = shortened(legs, factor);
    // A single line decides here, so one mesh in its way is enough for "not seen".
    return !blocked(eye, line, candidates(eye, line, width / 2.0, 30));
}

} // namespace qm
