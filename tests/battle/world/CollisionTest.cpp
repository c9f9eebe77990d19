/*
 * Checks which meshes the world names for a moving ellipsoid, and how it keeps things in its
 * containers. The first test sweeps at random through the sample map and compares the world's
 * choice with the collider's verdict on each solid mesh: the world may name too many but must not
 * miss one. The others put boxes at known places, where the right answer can be worked out by
 * hand.
 */
#include "battle/logic/model/scene/QMWorld.h"
#include "platform/scene/effects/StaticSprite.h"
#include "tests/battle/world/SampleMap.h"

#include <gmock/gmock.h>

#include <random>

namespace qm {
namespace {

/// Whatever the collider touches anywhere on the map must be among the meshes that the world names.
TEST(WorldCollision, missesNothingOnTheSampleMap) {
    const Ref<QMWorld> held = sampleWorld();
    QMWorld& world = *held;
    std::vector<Ref<Node3D>> solid;
    // Objects with "wuxing" in their name are left out, as the world doesn't name them even when
    // they are in the way.
    for (const Ref<Node3D>& object : world.map->children())
        if (object.as<Mesh>() && object->name.find("wuxing") == std::string::npos) solid.push_back(object);
    ASSERT_GT(solid.size(), 10U);

    // A fixed seed, so that a failing sweep can be repeated by its number.
    std::mt19937 engine(5);
    const auto within = [&](double low, double high) { return std::uniform_real_distribution(low, high)(engine); };
    int touched = 0;
    size_t named = 0;
    constexpr int sweeps = 600;
    for (int i = 0; i < sweeps; ++i) {
        // Every third sweep is thin, the others have a radius of 40; short and long ways take
        // turns.
        const double r = i % 3 ? 40 : 1, far = i % 2 ? 60 : 2000;
        const Vector3 from{within(-1800, 1800), within(-1800, 1800), within(20, 400)};
        Vector3 way{within(-far, far), within(-far, far), within(-far, far)};
        // Random numbers hardly ever give a way parallel to an axis, so some are made: every tenth
        // has no x, its neighbour no y, and every thirtieth goes straight up or down.
        if (i % 10 == 0) way.x = 0;
        if (i % 10 == 1) way.y = 0;
        if (i % 30 == 0) way.y = 0;
        const std::vector<Ref<Node3D>> meshes = world.getCollision(from, way, r, r, r);
        named += meshes.size();
        EllipsoidCollider& collider = *world.getCollider(r, r, r);
        for (const Ref<Node3D>& mesh : solid) {
            if (!collider.getCollision(from, way, mesh)) continue;
            ++touched;
            EXPECT_THAT(meshes, testing::Contains(mesh)) << mesh->name << " in sweep " << i;
        }
    }
    // Keeps the test from passing because nothing was met: 600 sweeps need more than 150 touches.
    // With 20 solid meshes the world may name fewer than 6000 of the 12000 pairs.
    EXPECT_GT(touched, sweeps / 4);
    EXPECT_LT(named, sweeps * solid.size() / 2); // and names few
}

struct Boxes : testing::Test {
    Ref<QMWorld> world = emptyWorld();
    Ref<Node3D> model = make<Node3D>("boxes");

    // A cube of 100 around its position, so one at x = 300 reaches from 250 to 350 and in height
    // from -50 to 50.
    Ref<Node3D> add(const std::string& name, double x, double y) {
        const auto box = make<Box3D>(100, 100, 100);
        box->name = name;
        box->setPosition({x, y, 0});
        model->addChild(box);
        return box;
    }
    std::vector<std::string> namesAlong(const Vector3& from, const Vector3& way, double radius = 0) {
        std::vector<std::string> names;
        for (const Ref<Node3D>& mesh : world->getCollision(from, way, radius, radius, radius))
            names.push_back(mesh->name);
        return names;
    }
};

TEST_F(Boxes, areFoundWhereTheyStand) {
    using testing::ElementsAre, testing::IsEmpty;
    EXPECT_THAT(namesAlong({}, {100, 0, 0}), IsEmpty()); // no map yet
    add("wuxing_1", 300, 300);
    add("xwuxing", 300, 300);
    add("near", 300, 300);
    add("far", 1500, 300);
    add("middle", 0, 0);
    add("outside", 9000, 300);
    world->addMap(model, 4000, 2000);
    EXPECT_EQ(world->map->numChildren(), 7); // the model's root too, all side by side

    EXPECT_THAT(namesAlong({200, 300, 0}, {200, 0, 0}), ElementsAre("near"));
    // The way reaches x = 1700 and crosses both boxes; the order of the names is left open.
    EXPECT_THAT(namesAlong({100, 300, 0}, {1600, 0, 0}), testing::UnorderedElementsAre("near", "far"));
    EXPECT_THAT(namesAlong({300, 300, 400}, {0, 0, -500}), ElementsAre("near"));
    // Ends at a height of 100, above the box's top at 50. With a radius of 60 the same way reaches
    // down to 40 and meets it.
    EXPECT_THAT(namesAlong({300, 300, 400}, {0, 0, -300}), IsEmpty());
    EXPECT_THAT(namesAlong({300, 300, 400}, {0, 0, -300}, 60), ElementsAre("near"));
    EXPECT_THAT(namesAlong({9000, 300, 10}, {10, 0, 0}), IsEmpty()); // beyond the map's square
}

TEST_F(Boxes, areShownOnceInOneContainer) {
    const Ref<Node3D> thing = make<Node3D>("thing"), paint = make<Node3D>("paint");
    world->addProp(thing);
    world->addProp(thing);
    // The thing was added as a prop, so removing it as a character must leave it where it is;
    // having been added twice, it is still there once.
    world->removeCharacter(thing);
    EXPECT_EQ(thing->parent()->numChildren(), 1);
    EXPECT_FALSE(world->containsObject(thing));
    world->addObject(thing);
    EXPECT_TRUE(world->containsObject(thing));
    world->addPaint(make<Node3D>("older"));
    world->addPaint(paint);
    // The newer paint goes in front of the older one.
    EXPECT_EQ(paint->parent()->childIndex(paint), 0);
}

} // namespace
} // namespace qm
