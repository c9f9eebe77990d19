/*
 * Sends a simulated body through a room of blocks and checks that the collider neither lets it out
 * nor holds it fast. Each step asks the collider for a destination, adjusts the slide, probes the
 * ground and derives the next fall speed. The probe and the fall speed steer the step that
 * follows, so a change to one rule alters the whole route.
 */
#include "platform/scene/Blocks.h"
#include "platform/scene/collider/EllipsoidCollider.h"

#include <gmock/gmock.h>

#include <random>

namespace {

/// A body that walks as the game has it walk: pulled down at every step, and stretched along its slide to its full
/// speed, by which it may end a little inside of walls and ramps.
struct Walker {
    static constexpr double HALF_HEIGHT = 89.5, WIDTH = 40, SPEED = 16, STEP = 0.5; // ticks

    std::vector<Ref<Node3D>> scene;
    Ref<EllipsoidCollider> collider = make<EllipsoidCollider>(1, 1, 1);
    Vector3 place; // of the feet
    double fallSpeed = -3, climbing = 0;
    double jump = 0; // ticks left of the rise
    bool canFall = false;

    void step(const Vector3& heading) {
        Vector3 wanted = heading * (SPEED * STEP);
        // A rise of 6 ticks takes 12 steps, from 28.8 down to 0.2, and sums to 130 if nothing is
        // in the way. Standing, the body is pressed down by 3 * 0.5 = 1.5.
        wanted.z = jump > 0 ? jump * jump * 0.8 : fallSpeed * STEP;
        bool jumping = jump > 0;
        jump = std::max(jump - STEP, 0.0);
        Vector3 centre = place + Vector3{0, 0, HALF_HEIGHT}, end;
        // The probe of the last step left the collider as a sphere of 40.
        setRadii(HALF_HEIGHT);
        collider->calculateDestination(centre, wanted, scene, end);
        bool moving = std::abs(wanted.x) >= 0.05 || std::abs(wanted.y) >= 0.05;
        // Counts the ticks of walking upwards where the last probe found no ground or too steep a
        // one. Beyond 5 ticks the body is held in place, so it cannot creep up a steep face.
        climbing = moving && !jumping && end.z > centre.z && canFall ? climbing + STEP : 0;
        if (climbing > 5) end = centre;
        Vector3 moved = end - centre;
        stretch(moved, wanted);
        probeGround(centre);
        land(moved, wanted);
        // Moves shorter than about 0.32 are dropped, which keeps a standing body from drifting.
        if (moved.dot(moved) >= 0.1) place += moved;
    }

private:
    void setRadii(double height) { collider->radiusX = collider->radiusY = WIDTH, collider->radiusZ = height; }

    static void stretch(Vector3& moved, const Vector3& wanted) {
        double is = std::hypot(moved.x, moved.y), was = std::hypot(wanted.x, wanted.y);
        // Drops a part that points against the wanted one, so that stretching cannot push the body
        // backwards.
        auto along = [](double part, double goal, double value) { return part * goal > 0 ? value : 0; };
        if (is > was && moved.z >= -0.2) {
            moved.x = along(moved.x, wanted.x, wanted.x), moved.y = along(moved.y, wanted.y, wanted.y);
        } else if (is < 0.2) {
            moved.x = moved.y = 0;
        } else if (was - is > 1) {
            double slack = HALF_HEIGHT - WIDTH;
            // At most doubles the slide: with 8 wanted, 6 becomes 8, but 3 becomes only 6.
            double k = std::min(2.0, was - is > slack ? (slack + is) / is : was / is);
            moved.x = along(moved.x, wanted.x, moved.x * k), moved.y = along(moved.y, wanted.y, moved.y * k);
        }
    }

    void probeGround(const Vector3& centre) {
        // The sphere's lowest point is 89.5 - 40 = 49.5 above the feet, so the probe of 100
        // reaches 50.5 below them.
        setRadii(WIDTH);
        double closest = HUGE_VAL, steepness = 0;
        for (const Ref<Node3D>& node : scene) {
            Vector3 point, plane;
            if (!collider->getCollision(centre, {0, 0, -100}, point, plane, node)) continue;
            double distance = (point - centre).length();
            if (distance < closest) closest = distance, steepness = plane.z;
        }
        // With nothing below, the steepness stays 0 and the body can fall. The ramp, rising 200
        // over 600, has about 0.95.
        canFall = steepness < 0.3;
    }

    void land(const Vector3& moved, const Vector3& wanted) {
        // A fall cut to less than 70 % of the wanted one counts as landed and starts again from
        // -3, plus what was still moved. A free fall gains 2 a step: -3, -5, -7.
        if (moved.z >= 0 || moved.z > 0.7 * wanted.z) fallSpeed = moved.z <= 0 ? moved.z / STEP - 3 : -3;
        else fallSpeed = wanted.z / STEP - 4 * STEP;
    }
};

/// A room of 2000 x 2000 with walls 20 thick.
struct Room : testing::Test {
    Walker walker;
    void add(const Ref<Mesh>& mesh) { walker.scene.push_back(mesh); }

    Room() {
        add(block({-1000, -1000, -20}, {1000, 1000, 0}));
        add(block({-1020, -1020, -20}, {-1000, 1020, 900}));
        add(block({1000, -1020, -20}, {1020, 1020, 900}));
        add(block({-1020, -1020, -20}, {1020, -1000, 900}));
        add(block({-1020, 1000, -20}, {1020, 1020, 900}));
        add(block({-600, -1000, 0}, {0, -700, 0}, {0, 200, 200, 0})); // a ramp, and the platform that it leads to
        add(block({0, -1000, 0}, {300, -700, 200}));
        // Nested blocks: the lowest is 18 high and reaches x = 700, the highest is 180 and ends at
        // 340, which makes steps 40 deep.
        for (int i = 1; i <= 10; ++i) add(block({300, -1000, 0}, {300 + 40. * (11 - i), -700, 18. * i})); // stairs
        Ref<Mesh> pillar = block({-60, -60, 0}, {60, 60, 300});
        pillar->x = 300, pillar->y = 300, pillar->rotationZ = 0.5;
        add(pillar);
        Ref<Mesh> wall = block({-400, -10, 0}, {400, 10, 300}); // ends in a narrow corner
        // Its far end comes within about 35 of the wall at y = 1000, too narrow for a body 80
        // across.
        wall->x = -700, wall->y = 800, wall->rotationZ = 0.4;
        add(wall);
    }
};

TEST_F(Room, RampAndStairsCanBeWalked) {
    walker.place = {-800, -850, 5};
    double highest = 0;
    // The way of 1650 takes 207 steps at full speed, so 400 leave room for slow climbing.
    for (int i = 0; i < 400 && walker.place.x < 850; ++i) {
        walker.step({1, 0, 0});
        highest = std::max(highest, walker.place.z);
    }
    EXPECT_GT(walker.place.x, 850);
    EXPECT_NEAR(highest, 200, 5);
    EXPECT_NEAR(walker.place.z, 0, 1);
    for (int i = 0; i < 400 && walker.place.x > -850; ++i) walker.step({-1, 0, 0});
    EXPECT_LT(walker.place.x, -850);
    EXPECT_NEAR(walker.place.z, 0, 1);
}

TEST_F(Room, IsNeverLeftAndHoldsNobodyFast) {
    std::mt19937 random(9);
    auto number = [&](double low, double high) { return std::uniform_real_distribution(low, high)(random); };
    walker.place = {0, 0, 5};
    Vector3 heading, since = walker.place;
    double far = 0;
    int high = 0;
    for (int step = 0; step < 20000; ++step) {
        if (step % 60 == 0) {
            double angle = number(0, 2 * std::numbers::pi);
            heading = {std::cos(angle), std::sin(angle), 0};
        }
        // A number is drawn only on firm ground, so the later headings depend on the route as
        // well.
        if (!walker.canFall && number(0, 1) < 0.01) walker.jump = 6;
        walker.step(heading);
        const Vector3& p = walker.place;
        ASSERT_TRUE(std::abs(p.x) < 1000 && std::abs(p.y) < 1000 && p.z > -10 && p.z < 700)
            << "step " << step << ": " << p.x << ' ' << p.y << ' ' << p.z;
        // A jump from the floor gives about 130, so heights above 150 call for something to climb.
        high += p.z > 150;
        far = std::max(far, (p - since).length());
        if (step % 600 != 599) continue; // ten headings
        EXPECT_GT(far, 200) << "step " << step << ": " << p.x << ' ' << p.y << ' ' << p.z;
        since = p, far = 0;
    }
    EXPECT_GT(high, 100); // up the ramp or the stairs
}

} // namespace
