/*
 * Checks plane angles, quarter turns about the three axes, and whether points lie in a quad, a
 * polygon or a round target. Every test hands small vectors worked out by hand to GeometryUtil and
 * shares no state with the others. The angle and area tests give their points stray z values on
 * purpose, since only x and y may count there.
 */
#include "battle/logic/util/GeometryUtil.h"

#include <gtest/gtest.h>

#include <numbers>

namespace qm {
namespace {

TEST(GeometryUtil, angles) {
    const struct {
        Vector3 from, to;
        double degrees;
    } cases[] = {
        {{1, 0, 0}, {0, 1, 0}, 90},     {{1, 0, 0}, {0, -1, 0}, -90},
        {{1, 0, 0}, {-1, 0, 0}, 180},   {{1, 1, 9}, {-2, 2, -9}, 90},
        {{1, 0, 0}, {-1, -1, 0}, -135}, {{0, 0, 5}, {1, 0, 0}, 0},
        {{3, 0, 0}, {0.001, 0, 7}, 0},  {{-1, 0.001, 0}, {-1, -0.001, 0}, 0.11459},
        {{-1, 0, 0}, {1, 0, 0}, 180},
    };
    for (const auto& c : cases) EXPECT_NEAR(GeometryUtil::angleBetween2D(c.from, c.to), c.degrees, 1e-4);
    // The difference isn't brought back within half a turn: from 0 to 270 degrees gives 270, not
    // -90, and swapping the two vectors flips the sign.
    EXPECT_NEAR(GeometryUtil::radBetweenVector2D(1, 0, 0, -1), 1.5 * std::numbers::pi, 1e-12);
    EXPECT_NEAR(GeometryUtil::radBetweenVector2D(0, -1, 1, 0), -1.5 * std::numbers::pi, 1e-12);
    EXPECT_EQ(GeometryUtil::radBetweenVector2D(0, 0, 1, 0), 0);
    for (double degrees : {10.0, 370.0, -350.0, 730.0}) EXPECT_NEAR(GeometryUtil::wrapDegrees(degrees), 10, 1e-9);
}

TEST(GeometryUtil, rotationsTurnCounterClockwise) {
    Vector3 v{1, 2, 3};
    // The turns build on each other: (x, y) = (1, 2) becomes (-2, 1), then (y, z) = (1, 3) becomes
    // (-3, 1).
    GeometryUtil::rotateZ(v, std::numbers::pi / 2);
    EXPECT_NEAR((v - Vector3{-2, 1, 3}).length(), 0, 1e-12);
    GeometryUtil::rotateX(v, std::numbers::pi / 2);
    EXPECT_NEAR((v - Vector3{-2, -3, 1}).length(), 0, 1e-12);
    GeometryUtil::rotateY(v, std::numbers::pi / 2);
    EXPECT_NEAR((v - Vector3{1, -3, 2}).length(), 0, 1e-12);
}

TEST(GeometryUtil, areas) {
    std::vector<Vector3> square{{0, 0, 5}, {4, 0, 0}, {4, 4, 0}, {0, 4, -5}};
    const struct {
        Vector3 point;
        bool strictly, inside;
    } cases[] = {
        {{1, 1, 99}, true, true}, {{0, 2, 0}, false, true}, {{5, 1, 0}, false, false}, {{-1, -1, 0}, false, false}};
    // The second pass lists the corners the other way round, so neither test may depend on the
    // winding.
    for (int winding = 0; winding < 2; ++winding) {
        for (const auto& c : cases) {
            EXPECT_EQ(GeometryUtil::isIn(c.point, square[0], square[1], square[2], square[3]), c.strictly);
            EXPECT_EQ(GeometryUtil::isInPolygon(c.point, square), c.inside);
        }
        std::reverse(square.begin(), square.end());
    }
    EXPECT_FALSE(GeometryUtil::isInPolygon({}, std::span(square).first(2)));

    // A round target of radius 3 in the plane x = 10, of which up to 2 away counts.
    const auto hit = [](const Vector3& point) { return GeometryUtil::isHit(point, {10, 0, 0}, 3, 5, 0, 0, -50); };
    // Both limits are exclusive: 1.9 from the plane counts and exactly 2 doesn't, nor does a point
    // exactly 3 from the centre.
    EXPECT_TRUE(hit({11.9, 1, 0}));
    EXPECT_FALSE(hit({12, 0, 0}));
    EXPECT_FALSE(hit({10, 3, 0}));
}

} // namespace
} // namespace qm
