/*
 * Steers a simulated walker by what WalkedWays answers after a few steps have been fed to it,
 * through next in one case and through follow with a remembered heading in the other.
 */
#include "sample/battle/WalkedWays.h"

#include <gtest/gtest.h>

namespace qm::sample {

TEST(WalkedWays, LeadWhereSomebodyWalked) {
    WalkedWays ways;
    ways.join({-1000, 600, 0}, {1000, 600, 0});
    Vector3 last{-1000, 600, 0}; // round a wall, and up some stairs
    for (const Vector3& place :
         {Vector3{-1000, 450, 0}, {-1000, 300, 0}, {-1000, 150, 0}, {-900, 0, 60}, {-750, 0, 130}}) {
        ways.walk(last, place);
        last = place;
    }
    ways.walk(last, {900, -600, 0}); // born elsewhere

    Vector3 place{1000, 650, 0};
    for (int step = 0; step < 200 && (last - place).length() > 100; ++step) {
        const Vector3 way = ways.next(place, last) - place;
        place += way.normalised() * std::min(60.0, way.length());
        EXPECT_TRUE(place.y > 500 || place.x < -700) << "through the wall at " << place.x << ", " << place.y;
    }
    EXPECT_LE((last - place).length(), 100);
}

TEST(WalkedWays, LeadPastAPlaceThatIsNearerThanBothEnds) {
    WalkedWays ways;
    ways.walk({60, 20, 0}, {250, 0, 0});
    // The middle (150, 75) is about 105 from (60, 20), while the ends are about 191 and 130 away.
    ways.walk({250, 0, 0}, {50, 150, 0}); // its middle is nearest to the first place
    const Vector3 goal{50, 150, 0};
    Vector3 place{60, 20, 0};
    std::optional<Vector3> heading;
    // Twenty steps of 30 make 600 units, enough for the walked 191 + 250 = 441 but not for much
    // swinging to and fro.
    for (int step = 0; step < 20; ++step) {
        const Vector3 way = ways.follow(heading, place, goal, 30) - place;
        place += way.normalised() * std::min(30.0, way.length());
    }
    EXPECT_LE((goal - place).length(), 1);
}

} // namespace qm::sample
