/*
 * Checks whether a triangle reaches a rectangle around the origin that extends 10 to either side
 * in x and 5 in y, where mere touching counts.
 */
#include "battle/logic/model/object/paint/Paint2D.h"
#include "battle/logic/model/object/paint/Polygon2D.h"

#include <gmock/gmock.h>

namespace qm {
namespace {

TEST(PaintOnAWall, reachesTriangles) {
    const struct {
        const char* name;
        double ax, ay, bx, by, cx, cy;
        bool reached;
    } cases[] = {
        {"left", -30, 0, -20, 5, -11, -5, false},
        {"above", -30, 20, 0, 6, 30, 20, false},
        {"around all of it", -100, -50, 100, -50, 0, 200, true},
        {"a corner inside", 9, 4, 50, 50, 50, 0, true},
        {"across, no corner inside", -50, -1, 50, -1, 50, 1, true},
        {"touches a corner", 10, 5, 20, 5, 20, 15, true},
        {"past a corner", 4, 20, 20, 4, 20, 20, false},
        {"parallel edges", -50, 5, 50, 5, 0, 30, true},
    };
    // The call takes all x first, then all y. "past a corner" needs the slanted edge: the bounding
    // boxes overlap, but x + y = 24 passes outside the corner's 15.
    for (const auto& c : cases)
        EXPECT_EQ(Paint2D::testTriangleIntersection(c.ax, c.bx, c.cx, c.ay, c.by, c.cy, 10, 5), c.reached) << c.name;
}

} // namespace
} // namespace qm
