/*
 * Decides which wall triangles meet a spray paint's rectangle, and builds the sprite that shows
 * the picture. The triangle test works in the rectangle's own coordinates, while init() converts
 * the corners to world coordinates through transObj. The mask passed to init() must already have
 * its sprite from Polygon2D::setupOutput(), because both sprites get the same bounds here.
 */
#include "battle/logic/model/object/paint/Paint2D.h"

#include "battle/logic/model/object/paint/Polygon2D.h"
#include "platform/scene/effects/StaticSprite.h"

#include <array>

namespace qm {

namespace {

struct Corner {
    double x, y;
};

/// Whether a triangle's edge crosses the line y = s between x = -w and x = w. Parallel edges never do.
bool crosses(const Corner& from, const Corner& to, double s, double w) {
    // For (0, 0) to (10, 20) and s = 10, x is 5, so the edge crosses if w is at least 5. A
    // parallel edge divides by zero, and the resulting infinity or NaN fails the range test.
    const double x = (to.x - from.x) * (s - from.y) / (to.y - from.y) + from.x;
    const double low = std::min(from.y, to.y), high = std::max(from.y, to.y);
    return x >= -w && x <= w && low <= s && high >= s;
}
// Swaps the axes, so that crosses() can also test the rectangle's vertical sides.
Corner turned(const Corner& c) { return {c.y, c.x}; }

/// Whether a triangle contains a point, its edges included.
bool holds(const std::array<Corner, 3>& triangle, double x, double y) {
    const auto side = [&](const Corner& a, const Corner& b) { return (a.x - x) * (b.y - y) - (b.x - x) * (a.y - y); };
    const double k1 = side(triangle[0], triangle[1]), k2 = side(triangle[1], triangle[2]),
                 k3 = side(triangle[2], triangle[0]);
    // Inside, the three values share a sign, whichever way the triangle winds. A zero means the
    // point is on an edge's line, and the pair of the other two values then decides.
    return !(k1 * k2 < 0) && !(k2 * k3 < 0) && !(k1 * k3 < 0);
}

} // namespace

bool Paint2D::testTriangleIntersection(double ax, double bx, double cx, double ay, double by, double cy,
                                       int32_t halfWidth, int32_t halfHeight) {
    const double w = halfWidth, h = halfHeight;
    const std::array<Corner, 3> triangle{{{ax, ay}, {bx, by}, {cx, cy}}};
    const auto all = [&](auto test) { return std::all_of(triangle.begin(), triangle.end(), test); };
    // Quick exit when all corners lie beyond the same side. The comparisons are strict, so a
    // triangle that just touches goes on to the next tests.
    if (all([&](const Corner& c) { return c.x < -w; }) || all([&](const Corner& c) { return c.x > w; }) ||
        all([&](const Corner& c) { return c.y < -h; }) || all([&](const Corner& c) { return c.y > h; }))
        return false;
    for (const Corner& c : triangle)
        if (std::abs(c.x) <= w && std::abs(c.y) <= h) return true;
    // Catches a triangle so large that it encloses the rectangle and has no corner in it.
    for (const Corner& corner : {Corner{w, h}, Corner{-w, h}, Corner{w, -h}, Corner{-w, -h}})
        if (holds(triangle, corner.x, corner.y)) return true;
    // Neither shape may hold a corner of the other: with both halves 50, the sliver (-100, 0),
    // (100, 0), (100, 1) passes right through and is found only here.
    for (size_t i = 0; i < 3; ++i) {
        const Corner &from = triangle[i], &to = triangle[(i + 1) % 3];
        if (crosses(from, to, h, w) || crosses(from, to, -h, w) || crosses(turned(from), turned(to), -w, h) ||
            crosses(turned(from), turned(to), w, h))
            return true;
    }
    return false;
}

void Paint2D::init(double halfWidth, double halfHeight, const Ref<Node3D>& transObj, const Ref<Material>& material,
                   const Ref<Polygon2D>& mask) {
    static constexpr double uvs[] = {0, 0, 0, 1, 1, 1, 1, 0};
    _mask = mask;
    _posVec.clear();
    const Transform place = transObj->toGlobal();
    // The order matches `uvs` and the two triangles 0-1-2 and 0-2-3. The y of 1 lifts the picture
    // one unit off the wall, so the two surfaces don't coincide.
    for (const Vector3& corner : {Vector3{halfWidth, 1, halfHeight}, Vector3{halfWidth, 1, -halfHeight},
                                  Vector3{-halfWidth, 1, -halfHeight}, Vector3{-halfWidth, 1, halfHeight}}) {
        const Vector3 point = place.point(corner);
        _posVec.insert(_posVec.end(), {point.x, point.y, point.z});
    }
    _paintSprite =
        make<StaticSprite>(_posVec, uvs, std::vector<uint32_t>{0, 1, 2, 0, 2, 3}, material, StaticSprite::PAINT);
    _paintSprite->setBounds(place.place(), halfWidth, halfHeight);
    _mask->maskSprite->setBounds(place.place(), halfWidth, halfHeight);
}

} // namespace qm
