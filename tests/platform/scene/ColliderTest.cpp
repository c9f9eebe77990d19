/*
 * Tests an ellipsoid that moves through a scene of meshes and skins. getCollision() gives the
 * first contact of a straight move as a point and a plane; calculateDestination() gives the place
 * where a move ends after sliding along what it meets. Blocks at known places let results be
 * worked out by hand, while random triangles are checked against a dense sampling of the move. The
 * last part poses skins and shows that they are hit once registerBody() knows their body, with
 * collidedSkinName telling which one was met.
 */
#include "platform/scene/Blocks.h"
#include "platform/scene/collider/EllipsoidCollider.h"
#include "platform/scene/collider/SkinCollider.h"

#include <gmock/gmock.h>

#include <random>

namespace {

void expectNear(const Vector3& found, const Vector3& wanted, double tolerance = 1e-3) {
    EXPECT_LT((found - wanted).length(), tolerance)
        << found.x << ' ' << found.y << ' ' << found.z << " for " << wanted.x << ' ' << wanted.y << ' ' << wanted.z;
}

Ref<EllipsoidCollider> ellipsoid(const Vector3& radii) { return make<EllipsoidCollider>(radii.x, radii.y, radii.z); }

// --- First contact -----------------------------------------------------------------------------------------------

struct ContactCase {
    const char* name;
    Vector3 radii, from, displacement;
    bool met;
    // The plane is a unit normal with its distance in w, so that normal · p = w for points on it:
    // {0, 0, -1, 50} is the underside at z = -50. Both stay empty for a miss.
    Vector3 point, plane;
};

TEST(Collider, FindsTheFirstContact) {
    // A slab with its top at z = 0, and beside it a ramp that climbs 3 on 4. Hidden, since that does not count.
    auto scene = make<Node3D>();
    scene->addChild(block({-1000, -1000, -50}, {1000, 1000, 0}));
    // The top climbs from z = -300 at x = 2000 to 300 at x = 2800 and so crosses 0 at x = 2400.
    // Radii {20, 10, 15} dropped there touch it not below their centre but uphill: 20² · 0.6 /
    // |(12, 12)| = 240 / 16.97 = 14.142 further along x, where the ramp is 14.142 · 3/4 = 10.607
    // high.
    scene->addChild(block({2000, -500, -900}, {2800, 500, -300}, {0, 600, 600, 0}));
    scene->visible = false;

    const double none = std::nan("");
    // At an edge the plane is that of a face the move goes against, not one tangent to the
    // ellipsoid: {200, 0, 0} runs along the top, so the side wall is wanted. Coming from behind a
    // face does not count, hence no contact on the way out of the inside.
    const ContactCase cases[] = {
        {"face", {10, 20, 30}, {3, 4, 100}, {0, 0, -200}, true, {3, 4, 0}, {0, 0, 1, 0}},
        {"slanting", {10, 10, 10}, {0, 0, 110}, {200, 0, -200}, true, {100, 0, 0}, {0, 0, 1, 0}},
        {"from below", {10, 10, 10}, {0, 0, -300}, {0, 0, 290}, true, {0, 0, -50}, {0, 0, -1, 50}},
        {"edge from above", {10, 10, 10}, {-1006, 0, 99}, {0, 0, -200}, true, {-1000, 0, 0}, {0, 0, 1, 0}},
        {"edge from aside", {10, 10, 10}, {-1099, 0, 6}, {200, 0, 0}, true, {-1000, 0, 0}, {-1, 0, 0, 1000}},
        {"edge, slanting", {10, 10, 10}, {-1106, 0, 108}, {200, 0, -200}, true, {-1000, 0, 0}, {0, 0, 1, 0}},
        {"corner", {7, 7, 7}, {-1002, -1003, 99}, {0, 0, -200}, true, {-1000, -1000, 0}, {0, 0, 1, 0}},
        {"ramp", {20, 10, 15}, {2400, 0, 99}, {0, 0, -200}, true, {2414.142, 0, 10.607}, {-0.6, 0, 0.8, -1440}},
        {"far away", {1, 1, 1}, {0, 0, 20001}, {9999, 0, -200000}, true, {999.9, 0, 0}, {0, 0, 1, 0}},
        {"too short", {10, 10, 10}, {0, 0, 100}, {0, 0, -89}, false, {}, {}},
        {"past the edge", {10, 10, 10}, {-1011, 0, 99}, {0, 0, -200}, false, {}, {}},
        {"in touch, into it", {10, 10, 10}, {5, 5, 10}, {0, 0, -100}, true, {5, 5, 0}, {0, 0, 1, 0}},
        {"sunk in, into it", {10, 10, 10}, {5, 5, 6}, {9, 0, -1}, true, {5, 5, 0}, {0, 0, 1, 0}},
        {"centre just below, into it", {20, 20, 20}, {5, 5, -1}, {0, 0, -2000}, true, {5, 5, 0}, {0, 0, 1, 0}},
        {"in touch, away", {10, 10, 10}, {5, 5, 9}, {0, 0, 1}, false, {}, {}},
        {"in touch, along", {10, 10, 10}, {5, 5, 9}, {300, 200, 0}, false, {}, {}},
        {"out of the inside", {10, 10, 10}, {0, 0, -25}, {0, 0, 100}, false, {}, {}},
        {"no move", {10, 10, 10}, {0, 0, 5}, {0, 0, 0}, false, {}, {}},
        {"from nowhere", {10, 10, 10}, {0, none, 100}, {0, 0, -200}, false, {}, {}},
        {"to nowhere", {10, 10, 10}, {0, 0, 100}, {0, 0, none}, false, {}, {}},
        {"endless", {10, 10, 10}, {0, 0, 100}, {0, 0, -HUGE_VAL}, false, {}, {}},
    };
    for (const ContactCase& c : cases) {
        SCOPED_TRACE(c.name);
        // Marks that a miss must leave untouched in both results.
        Vector3 point{1, 2, 3}, plane{4, 5, 6, 7};
        auto collider = ellipsoid(c.radii);
        EXPECT_EQ(collider->getCollision(c.from, c.displacement, scene), c.met);
        ASSERT_EQ(collider->getCollision(c.from, c.displacement, point, plane, scene), c.met);
        expectNear(point, c.met ? c.point : Vector3{1, 2, 3});
        expectNear(plane, c.met ? c.plane : Vector3{4, 5, 6}, 1e-6);
        EXPECT_NEAR(plane.w, c.met ? c.plane.w : 7, 1e-3);
    }
}

/// How far a point lies from the middle of an ellipsoid; 1 on its skin.
double depth(const Vector3& point, const Vector3& centre, const Vector3& radii) {
    // Divided by the radii, the ellipsoid becomes a unit sphere.
    Vector3 way = point - centre;
    return Vector3{way.x / radii.x, way.y / radii.y, way.z / radii.z}.length();
}

TEST(Collider, IsExactForAnyTriangle) {
    std::mt19937 random(4);
    auto number = [&](double low, double high) { return std::uniform_real_distribution(low, high)(random); };
    auto place = [&](double size) { return Vector3{number(-size, size), number(-size, size), number(-size, size)}; };
    int met = 0;
    for (int round = 0; round < 400; ++round) {
        SCOPED_TRACE(round);
        Vector3 corners[3] = {place(100), place(100), place(100)}, radii{number(5, 60), number(5, 60), number(5, 60)};
        // Corners lie at most 173 from the middle and radii stay within 60, so a start at 300 is
        // clear of the triangle; the move leads past the middle to the other side.
        Vector3 from = place(1).normalised() * 300, move = place(60) - from * 2;
        // A normal along the move would mean meeting the back of the face, which does not count,
        // so the winding is turned.
        if ((corners[1] - corners[0]).cross(corners[2] - corners[0]).dot(move) > 0) std::swap(corners[1], corners[2]);
        auto geometry = make<Geometry>(std::vector<uint32_t>{0, 1, 2});
        std::vector<float> numbers;
        // The corners take on the rounded values that the geometry holds, so that the checks below
        // use the very same triangle.
        for (Vector3& c : corners)
            for (double* n : {&c.x, &c.y, &c.z}) numbers.push_back(static_cast<float>(*n)), *n = numbers.back();
        geometry->addStream(VertexInput3D::position, 3, numbers);

        Vector3 point, plane;
        bool hit = ellipsoid(radii)->getCollision(from, move, point, plane, make<Mesh>(geometry));
        double time = 1;
        if (hit) {
            ++met;
            EXPECT_NEAR(plane.dot(corners[0]), plane.w, 1e-6);
            // When the ellipsoid's skin first reaches that point.
            Vector3 a{move.x / radii.x, move.y / radii.y, move.z / radii.z}, b = point - from;
            b = {b.x / radii.x, b.y / radii.y, b.z / radii.z};
            // Solves |b - a · t| = 1 in the space where the ellipsoid is a unit sphere; half -
            // sqrt(under) is the earlier root. A negative `under`, rounding aside, would mean that
            // the move never reaches the point.
            double half = a.dot(b) / a.dot(a), under = half * half - (b.dot(b) - 1) / a.dot(a);
            ASSERT_GT(under, -1e-9);
            time = half - std::sqrt(std::max(under, 0.0));
        }
        // Until then no point of the triangle is inside.
        double closest = HUGE_VAL;
        for (int i = 0; i <= 20; ++i)
            for (int j = 0; i + j <= 20; ++j) {
                // Weights i/20 and j/20 with i + j <= 20 stay within the triangle, 231 points in
                // all, each tried at 41 moments up to the contact, or over the whole move after a
                // miss.
                Vector3 p = corners[0] + (corners[1] - corners[0]) * (i / 20.) + (corners[2] - corners[0]) * (j / 20.);
                for (int k = 0; k <= 40; ++k)
                    closest = std::min(closest, depth(p, from + move * (time * k / 40), radii));
            }
        EXPECT_GT(closest, 1 - 1e-6);
    }
    EXPECT_GT(met, 100);
    EXPECT_LT(met, 390);
}

TEST(Collider, NoticesMovedAndChangedMeshes) {
    auto parent = make<Node3D>();
    auto mesh = block({-10, -10, -10}, {10, 10, 10});
    parent->addChild(mesh);
    // One collider serves all the changes, so whatever it keeps from an earlier call must not
    // outlive them.
    auto collider = ellipsoid({1, 1, 1});
    auto height = [&] {
        Vector3 point, plane;
        return collider->getCollision({0, 0, 500}, {0, 0, -1000}, point, plane, mesh) ? point.z : -1;
    };
    EXPECT_NEAR(height(), 10, 1e-6);
    parent->z = 100;
    EXPECT_NEAR(height(), 110, 1e-6);
    mesh->scaleZ = -2; // mirrored: its faces still look outwards
    EXPECT_NEAR(height(), 120, 1e-6);
    // Still scaled by -2, the heights 0 to 15 become 0 to -30, which leaves the top at the
    // parent's 100.
    mesh->geometry = blockGeometry({-10, -10, 0}, {10, 10, 15});
    EXPECT_NEAR(height(), 100, 1e-6);
    mesh->scaleZ = 1;
    EXPECT_NEAR(height(), 115, 1e-6);
    const Ref<VertexData>& places = mesh->geometry->streams()[0];
    // Every third number is a z. The edit happens in place, so markChanged() is what makes it
    // known.
    for (size_t i = 2; i < places->numbers.size(); i += 3) places->numbers[i] += 5;
    mesh->geometry->markChanged(places);
    EXPECT_NEAR(height(), 120, 1e-6);
}

// --- Sliding -----------------------------------------------------------------------------------------------------

struct SlideCase {
    const char* name;
    Vector3 from, displacement, end;
};

TEST(Collider, SlidesAlongWhatItMeets) {
    // A floor with walls beyond x = 100 and y = 100, a slanting one that leaves a narrow corner, a kerb and a ceiling.
    std::vector<Ref<Node3D>> scene = {
        block({-2000, -2000, -50}, {2000, 2000, 0}), block({100, -2000, -50}, {200, 2000, 500}),
        block({-2000, 100, -50}, {200, 200, 500}), block({-400, -2000, 0}, {-300, 2000, 4}),
        block({-2000, -2000, 300}, {2000, 2000, 320})};
    const double none = std::nan("");
    const SlideCase cases[] = {
        {"free", {0, 0, 100}, {10, 20, 30}, {10, 20, 130}},
        {"onto the floor", {0, 0, 100}, {30, 0, -100}, {30, 0, 20}},
        {"along the floor", {0, 0, 20}, {50, 0, -8}, {50, 0, 20}},
        {"along a wall", {0, 0, 50}, {150, 60, 0}, {90, 60, 50}},
        {"into the corner", {0, 0, 50}, {500, 400, -300}, {90, 90, 20}},
        {"out of the corner", {90, 90, 20}, {-40, -30, 5}, {50, 60, 25}},
        {"under the ceiling", {0, 0, 50}, {-50, 0, 500}, {-50, 0, 280}},
        {"up again", {0, 0, 20}, {0, 0, 7}, {0, 0, 27}},
        {"sunk in, along", {0, 0, 15}, {30, 0, 0}, {30, 0, 20}},
        {"sunk in, away", {0, 0, 15}, {0, 0, 30}, {0, 0, 50}},
        {"sunk into a wall, falling past its seam", {95, 0, 235}, {0, 0, -50}, {95, 0, 185}},
        {"sunk into a wall, along it", {95, 0, 235}, {0, 30, 0}, {95, 30, 235}},
        {"sunk into a wall, against it", {95, 0, 235}, {4, 0, 0}, {91.04, 0, 235}},
        {"hardly a move", {0, 0, 20.01}, {1e-7, 0, -1e-7}, {0, 0, 20.01}},
        {"no move", {0, 0, 15}, {0, 0, 0}, {0, 0, 15}},
        {"very far", {0, 0, 50}, {-1e3, 1e6, 0}, {-1000, 90, 50}},
        {"to nowhere", {0, 0, 50}, {none, 0, 0}, {0, 0, 50}},
    };
    // With these radii the centre rests at z = 20 on the floor, at x or y = 90 before a wall and
    // at z = 280 below the ceiling. A start sunk into the floor is lifted out before the move
    // counts: from 15, a rise of 30 ends at 50, not 45.
    auto collider = ellipsoid({10, 10, 20});
    for (const SlideCase& c : cases) {
        SCOPED_TRACE(c.name);
        Vector3 place = c.from;
        // The same vector is start and result, so the start must be read before the result is
        // written.
        collider->calculateDestination(place, c.displacement, scene, place);
        expectNear(place, c.end, 0.02);
    }
}

TEST(Collider, UnhinderedMovesEndExactlyAtTheirGoal) {
    std::vector<Ref<Node3D>> floor = {block({-100, -100, -10}, {100, 100, 0})};
    for (double radius = 1; radius < 200; radius += 1.7) {
        Vector3 out;
        ellipsoid({radius, radius, radius})->calculateDestination({0, 0, 300}, {0.1, 0.7, 85}, floor, out);
        // The equality is exact: dividing by the radius and multiplying again can change the last
        // digit, which a free move must not show.
        EXPECT_EQ(out, (Vector3{0.1, 0.7, 385})) << radius;
    }
}

TEST(Collider, IsNeverCaughtAtSeams) {
    // A floor of many flat meshes, walked across in small steps that press down.
    std::vector<Ref<Node3D>> tiles;
    for (int x = 0; x < 10; ++x)
        for (int y = 0; y < 10; ++y) tiles.push_back(block({x * 50., y * 50., -10}, {x * 50. + 50, y * 50. + 50, 0}));
    auto collider = ellipsoid({40, 40, 90});
    Vector3 place{50, 50, 90};
    // Each step loses its 3 downwards to the floor and keeps the rest: 50 + 100 · 4 = 450 and 50 +
    // 100 · 3.7 = 420. Taking a tile's hidden side for a wall would stop it short.
    for (int step = 0; step < 100; ++step) collider->calculateDestination(place, {4, 3.7, -3}, tiles, place);
    expectNear(place, {450, 420, 90}, 0.1);
}

// --- Bodies ------------------------------------------------------------------------------------------------------

/// A skin all of whose vertices follow one joint, which stands at `joint` in the bind pose.
Ref<Skin> boxSkin(const char* name, const char* jointName, const Vector3& joint, const Ref<Geometry>& shape) {
    // A shape that already has more than its positions is left alone, so it can be shared between
    // skins.
    if (shape->streams().size() == 1) {
        shape->addStream(VertexInput3D::joints, 4, std::vector<float>(shape->vertexCount() * 4));
        std::vector<float> weights(shape->vertexCount() * 4);
        for (size_t i = 0; i < weights.size(); i += 4) weights[i] = 1;
        shape->addStream(VertexInput3D::weights, 4, weights);
    }
    Pose bind;
    bind.x = joint.x, bind.y = joint.y, bind.z = joint.z;
    // The inverse takes vertices into the joint's frame and the node's pose takes them back, so
    // the shape stays as modelled until the node moves, and then follows it.
    auto skin = make<Skin>(shape, name, std::vector<Skin::Joint>{{jointName, bind.toTransform().inverse()}});
    auto node = make<Node3D>(jointName);
    static_cast<Pose&>(*node) = bind;
    skin->addChild(node);
    return skin;
}

struct Bodies : testing::Test {
    Ref<EllipsoidCollider> collider = ellipsoid({1, 1, 1});
    Ref<Node3D> body = make<Node3D>("body");
    Ref<Skin> legs = boxSkin("xiabanshen", "Pelvis", {0, 0, 50}, blockGeometry({-20, -20, 0}, {20, 20, 100}));
    Ref<Skin> head = boxSkin("tou", "Head", {0, 0, 150}, blockGeometry({-10, -10, 150}, {10, 10, 175}));

    Bodies() {
        body->addChild(legs);
        body->addChild(head);
        // The legs now span x 980 to 1020 up to z = 100, the head 990 to 1010 from z = 150 to 175.
        body->x = 1000;
    }
    /// What a shot along +x at this height meets first.
    std::string shot(double height) {
        Vector3 point, plane;
        if (!collider->getCollision({0, 0, height}, {5000, 0, 0}, point, plane, body)) return "nothing";
        return collider->collidedSkinName + " at " + std::to_string(std::lround(point.x));
    }
};

TEST_F(Bodies, AreHitAsPosedOnceRegistered) {
    EXPECT_EQ(shot(50), "nothing");
    collider->registerBody(body);
    body->visible = false;
    EXPECT_EQ(shot(50), "xiabanshen at 980");
    EXPECT_EQ(shot(160), "tou at 990");
    // From 150 to 40 the head sinks by 110, to heights 40 to 65, and the shift along x brings its
    // front to 960, before the legs at 980.
    head->childAt(0)->z = 40; // the head bows
    head->childAt(0)->x = -30;
    EXPECT_EQ(shot(160), "nothing");
    EXPECT_EQ(shot(50), "tou at 960");
    collider->excludedSkinName = "tou";
    EXPECT_EQ(shot(50), "xiabanshen at 980");
    collider->excludedSkinName = "xiabanshen";
    EXPECT_EQ(shot(90), "nothing");
}

TEST_F(Bodies, WithHitPiecesAreTestedByTheseAlone) {
    // All bodies share one piece, modelled for the same skeleton.
    auto doll = boxSkin("tou", "Head", {0, 0, 150}, blockGeometry({-15, -15, 145}, {15, 15, 180}));
    auto colliders = make<Node3D>("Colliders");
    auto bound = make<SkinCollider>(doll), unbound = make<SkinCollider>(doll);
    body->addChild(block({-30, -30, 0}, {30, 30, 300}));
    EXPECT_EQ(shot(50), " at 970");
    body->addChild(colliders);
    colliders->addChild(unbound);
    colliders->addChild(bound);
    collider->registerBody(body);
    bound->bind(head->childAt(0));

    // Once there are hit pieces, neither the legs nor the plain block count.
    EXPECT_EQ(shot(50), "nothing");
    EXPECT_EQ(shot(170), "tou at 985");
    // Turned by 45 degrees the box shows an edge, 15 · √2 = 21.2 before its middle, hence 979.
    head->childAt(0)->rotationZ = std::numbers::pi / 4;
    head->childAt(0)->z = 250;
    // The unbound piece would be met here if it counted at its modelled height, 145 to 180.
    EXPECT_EQ(shot(170), "nothing");
    EXPECT_EQ(shot(270), "tou at 979");
    collider->excludedSkinName = "tou";
    EXPECT_EQ(shot(270), "nothing");
    collider->excludedSkinName = "";

    // What stands beside the body in the same container is no part of it.
    auto crowd = make<Node3D>();
    crowd->addChild(body);
    crowd->addChild(block({500, -30, 0}, {530, 30, 300}));
    Vector3 point, plane;
    ASSERT_TRUE(collider->getCollision({0, 0, 50}, {5000, 0, 0}, point, plane, crowd));
    EXPECT_NEAR(point.x, 500, 1e-6);
    EXPECT_EQ(collider->collidedSkinName, "");
}

} // namespace
