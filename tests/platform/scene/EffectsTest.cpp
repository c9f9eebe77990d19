/*
 * Puts sprites, meshes, beams and ribbons into a small tree, lets its camera write the draw data
 * and compares the numbers with ones worked out by hand. Stage3D::draw() builds the units again at
 * each call, so a test may change a node and draw once more. A sprite shows as four items and a
 * strip as four for each quad, and the tests pick items by that count. Some mesh tests look at the
 * geometry itself: how its triangles are wound and which upload queue it enters. Ribbons also need
 * time, which Runner supplies by moving a clock before each update.
 */
#include "Drawn.h"
#include "platform/loop/Clock.h"
#include "platform/scene/effects/Sprite3D.h"
#include "platform/scene/effects/StaticSprite.h"
#include "platform/scene/effects/Strips.h"
#include "platform/scene/Geometry.h"
#include "platform/scene/Material.h"
#include "platform/scene/UploadQueues.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::FloatNear;
using Vector4 = DrawList::Vector4;

static Ref<Material> picture(int32_t id = 7) {
    Ref<Material> material = Material::textured(make<TextureRef>(id), {}, 1, Material::EFFECT);
    material->opaquePass = false, material->alphaThreshold = 1.1;
    return material;
}

// Each number may be off by 0.01, which takes up float rounding and the shortened values in the
// tables: 50 * 1.01 / 1000 is 0.0505, written there as 0.05.
static testing::Matcher<Vector4> near(const Vector4& v) {
    return ElementsAre(FloatNear(v[0], 0.01F), FloatNear(v[1], 0.01F), FloatNear(v[2], 0.01F), FloatNear(v[3], 0.01F));
}

// --- Sprites -----------------------------------------------------------------------------------------------------

TEST(Sprite3D, StandsWhereItsSettingsSay) {
    // The setter is a plain function pointer, so the lambdas in the table can't capture anything.
    // The axes are two vectors, half the width and then half the height: turned by a quarter, (50,
    // 0) and (0, 20) become (0, -50) and (20, 0).
    struct Case {
        const char* what;
        void (*set)(Sprite3D& sprite);
        Vector4 centre, axes, part;
    };
    // Left, top, right and bottom of the picture. With a focal length of 500, a pixel at 1000
    // ahead covers 2 units, so "in pixels" doubles shift and size. A depth offset of 500 halves
    // the depth, and shift and size with it, which looks the same on screen; an offset past the
    // camera stops at a depth of 1.01. Frames wrap round: 18 of 16 is frame 2, the third column of
    // the first row, and -1 is frame 15, the last.
    Vector4 whole{0, 0, 1, 1};
    // A picture of 100 by 40 at 1000 ahead; y runs down.
    Case cases[] = {
        {"plain", [](Sprite3D&) {}, {0, 0, 1000, 0}, {50, 0, 0, 20}, whole},
        {"stands on its place", [](Sprite3D& s) { s.originY = 1; }, {0, -20, 1000, 0}, {50, 0, 0, 20}, whole},
        {"left edge", [](Sprite3D& s) { s.originX = 0; }, {50, 0, 1000, 0}, {50, 0, 0, 20}, whole},
        {"shifted", [](Sprite3D& s) { s.shift = -64; }, {-64, 0, 1000, 0}, {50, 0, 0, 20}, whole},
        {"in pixels",
         [](Sprite3D& s) { s.perspectiveScale = false, s.shift = 10; },
         {20, 0, 1000, 0},
         {100, 0, 0, 40},
         whole},
        {"nearer, as large as before",
         [](Sprite3D& s) { s.depthOffset = 500, s.shift = 10; },
         {5, 0, 500, 0},
         {25, 0, 0, 10},
         whole},
        {"nearer than the camera",
         [](Sprite3D& s) { s.depthOffset = 2000; },
         {0, 0, 1.01F, 0},
         {0.05F, 0, 0, 0.02F},
         whole},
        {"scaled", [](Sprite3D& s) { s.scaleX = 2; }, {0, 0, 1000, 0}, {100, 0, 0, 20}, whole},
        {"turned", [](Sprite3D& s) { s.rotation = std::numbers::pi / 2; }, {0, 0, 1000, 0}, {0, -50, 20, 0}, whole},
        {"frame 18 of 16",
         [](Sprite3D& s) { s.columns = s.rows = 4, s.frame = 18; },
         {0, 0, 1000, 0},
         {50, 0, 0, 20},
         {0.5F, 0, 0.75F, 0.25F}},
        {"frame -1 of 16",
         [](Sprite3D& s) { s.columns = s.rows = 4, s.frame = -1; },
         {0, 0, 1000, 0},
         {50, 0, 0, 20},
         {0.75F, 0.75F, 1, 1}},
    };
    for (const Case& c : cases) {
        Stage3D stage;
        Ref<Sprite3D> sprite = make<Sprite3D>(100, 40, picture());
        sprite->z = 1000;
        c.set(*sprite);
        stage.root->addChild(sprite);
        // ElementsAre checks the count too: one sprite gives exactly these four items. The last is
        // all ones in every case.
        EXPECT_THAT(stage.draw().items(), ElementsAre(near(c.centre), near(c.axes), near(c.part), near({1, 1, 1, 1})))
            << c.what;
    }
}

// The distance is measured while the camera builds its units, so until then it is infinite.
// Afterwards it is the root of 300 * 300 + 400 * 400, which is 500, even without the texture.
TEST(Sprite3D, KnowsItsDistanceAfterTheFirstBuild) {
    Stage3D stage;
    Ref<Sprite3D> sprite = make<Sprite3D>(10, 10, picture(0)); // its texture is still to come
    sprite->x = 300, sprite->z = 400;
    stage.root->addChild(sprite);
    EXPECT_EQ(sprite->distance(), std::numeric_limits<double>::infinity());
    stage.draw();
    EXPECT_DOUBLE_EQ(sprite->distance(), 500);
}

TEST(Sprite3D, OnTopComesLast) {
    Stage3D stage;
    for (double z : {500.0, 100.0}) {
        Ref<Sprite3D> sprite = make<Sprite3D>(10, 10, picture());
        // The sprite on top is both the farther one and the first one added, so neither sorting
        // from back to front nor the order of adding would put it last.
        sprite->z = z, sprite->alwaysOnTop = z == 500;
        stage.root->addChild(sprite);
    }
    // Item 4 is the centre of the second sprite drawn, and its third number is the depth.
    EXPECT_FLOAT_EQ(stage.draw().items().at(4)[2], 500);
}

// --- Meshes ------------------------------------------------------------------------------------------------------

/// Twice the volume that a geometry's triangles enclose, as seen from `inside`: positive when all face outwards.
static std::vector<double> outwards(const Mesh& mesh, const Surface& surface, const Vector3& inside) {
    // One number for each triangle and no sum, so a triangle wound the wrong way can't hide behind
    // the others.
    std::vector<double> sides;
    for (uint32_t i = surface.firstIndex; i < surface.firstIndex + surface.indexCount; i += 3) {
        Vector3 a = mesh.geometry->position(mesh.geometry->indices[i]) - inside;
        Vector3 b = mesh.geometry->position(mesh.geometry->indices[i + 1]) - inside;
        Vector3 c = mesh.geometry->position(mesh.geometry->indices[i + 2]) - inside;
        // The corners are relative to the inner point, so this is positive when the normal (b - a)
        // x (c - a) points away from that point, negative when it points towards it, and 0 when
        // the point lies in the triangle's plane.
        sides.push_back((b - a).cross(c - a).dot(a));
    }
    return sides;
}

TEST(Shapes, FaceOutwards) {
    // A flat shape has no inside, so each of the two surfaces is tested from a point of its own.
    Ref<Plane> plane = make<Plane>(30, 20, true);
    EXPECT_THAT(outwards(*plane, plane->surface(0), {0, 0, -1}), testing::Each(testing::Gt(0)));
    EXPECT_THAT(outwards(*plane, plane->surface(1), {0, 0, 1}), testing::Each(testing::Gt(0)));
    Ref<Box3D> box = make<Box3D>(10, 20, 30);
    EXPECT_THAT(outwards(*box, box->surface(0), {}), testing::Each(testing::Gt(0)));
    // The last point comes twice. A stretch without length must not leave flat triangles behind,
    // as they would give 0 and fail.
    Vector3 points[] = {{0, 0, -50}, {0, 0, 50}, {0, 0, 50}};
    Ref<Wire3D> wire = make<Wire3D>(points, 0x99FF00);
    EXPECT_THAT(outwards(*wire, wire->surface(0), {}), testing::Each(testing::Gt(0)));
}

TEST(Shapes, ReachTheRenderHalfOnce) {
    UploadQueues& queues = UploadQueues::instance();
    // The queues are shared by the whole process, so whatever earlier tests left in them has to go
    // first.
    while (queues.nextGeometry()) {}
    while (queues.nextWireGeometry()) {}
    Stage3D stage;
    Ref<Plane> one = make<Plane>(15, 15), other = make<Plane>(15, 15);
    // Planes of equal size share one geometry, which must be queued once and not once for each
    // plane.
    EXPECT_EQ(one->geometry, other->geometry);
    EXPECT_EQ(queues.nextGeometry(), one->geometry);
    Vector3 points[] = {{0, 0, 0}, {0, 0, 50}};
    Ref<Wire3D> wire = make<Wire3D>(points, 0x99FF00);
    EXPECT_EQ(queues.nextWireGeometry(), wire->geometry);
    // Neither the second plane nor the wire has put anything into this queue.
    EXPECT_FALSE(queues.nextGeometry());
}

TEST(StaticSprite, EachPaintFollowsItsOwnMasks) {
    Stage3D stage;
    const double corners[] = {-1, -1, 50, 1, -1, 50, 1, 1, 50}, uvs[6] = {};
    for (int place : {1, 2, 1}) // as the container lists them: each paint in front of its mask, the newest first
        for (int kind : {StaticSprite::PAINT, StaticSprite::MASK}) {
            auto sprite = make<StaticSprite>(corners, uvs, std::vector<uint32_t>{0, 1, 2}, picture(), kind);
            // Sprites with the same bounds belong together: two pairs stand at x = 5 and one at x
            // = 10, which is farther from the camera.
            sprite->setBounds({place * 5.0, 0, 50}, 1, 1);
            stage.root->addChild(sprite);
        }
    std::vector<std::pair<DrawData::Stencil, int>> order;
    for (const DrawData::Unit& unit : stage.draw().units) order.emplace_back(unit.stencil, unit.mark);
    using enum DrawData::Stencil;
    // The far place comes first. Within a place all masks precede all paints and share their mark,
    // since a paint can only be cut by a mask that is already drawn.
    EXPECT_THAT(order, ElementsAre(std::pair(mask, 2), std::pair(masked, 2), std::pair(mask, 1), std::pair(mask, 1),
                                   std::pair(masked, 1), std::pair(masked, 1)));
    // Three corners allow the indices 0 to 2, so 3 must be refused when the sprite is made.
    EXPECT_THROW(make<StaticSprite>(corners, uvs, std::vector<uint32_t>{0, 1, 3}, picture(), 1), ArgumentError);
}

// --- Strips ------------------------------------------------------------------------------------------------------

TEST(BeamSprite, RepeatsItsMiddleBetweenTheCaps) {
    Stage3D stage;
    Ref<BeamSprite> beam = make<BeamSprite>(20, 400, 0.5, 100, picture()); // caps of 50, three repeats
    // Not of unit length on purpose: the axis gives the direction alone and must not stretch the
    // beam.
    beam->axis = {2, 0, 0};
    // The offset moves the beam back along its axis, so it begins at 100 - 60 = 40 and ends at
    // 440.
    beam->x = 100, beam->z = 1000, beam->originOffset = 60;
    stage.root->addChild(beam);
    std::vector<Vector4> items = stage.draw().items();
    ASSERT_EQ(items.size(), 5 * 4);
    EXPECT_THAT(items[0], near({40, -10, 1000, 0})); // the picture's upper edge lies up
    EXPECT_THAT(items[1], near({40, 10, 1000, 1}));
    std::vector<std::pair<float, float>> ends; // where quads end, and the picture there
    // Item 2 of a quad lies at its far end. The caps take the outer quarters of the picture, and
    // each repeat shows the middle from 0.25 to 0.75 again.
    for (size_t i = 2; i < items.size(); i += 4) ends.emplace_back(items[i][0], items[i][3]);
    EXPECT_THAT(ends, ElementsAre(std::pair{90.0F, 0.25F}, std::pair{190.0F, 0.75F}, std::pair{290.0F, 0.75F},
                                  std::pair{390.0F, 0.75F}, std::pair{440.0F, 1.0F}));
    // No unit may come out at all. NaN is a case of its own because every ordered comparison with
    // it is false.
    for (double length : {0.0, -5.0, std::nan("")}) {
        beam->length = length;
        EXPECT_TRUE(stage.draw().units.empty()) << length;
    }
}

TEST(BeamSprite, StaysWhereItsNodeWas) {
    Stage3D stage;
    Ref<BeamSprite> beam = make<BeamSprite>(20, 400, 0.5, 100, picture());
    beam->axis = {1, 0, 0};
    stage.root->addChild(beam);
    Ref<Node3D> node = make<Node3D>();
    // The turn must not reach the beam: it takes the node's place but keeps its own axis, so its
    // edge stays at y = -10.
    node->x = 70, node->z = 500, node->rotationZ = 1;
    beam->follow(node);
    EXPECT_THAT(stage.draw().items()[0], near({70, -10, 500, 0}));
    // Gives up the test's own reference; the beam has to keep the last place it took from the
    // node.
    node = nullptr;
    EXPECT_THAT(stage.draw().items()[0], near({70, -10, 500, 0}));
}

/// A ribbon behind a node that runs along x, as far as its places go.
struct Runner {
    Runner(double seconds, bool upright = false) : ribbon(make<Ribbon>(8, 4, seconds, upright)) {
        node->z = 500;
        ribbon->material = picture();
        ribbon->attach(node);
        stage.root->addChild(ribbon);
    }
    // The node moves one unit for each millisecond, so places along x can be read as times. The
    // clock moves first because update() is given no time.
    void run(int steps, int ms = 50) {
        for (int i = 0; i < steps; ++i) {
            clock.advance(ms);
            if (!standing) node->x += ms;
            ribbon->update();
        }
    }
    /// From the oldest to the newest.
    std::pair<float, float> reach() {
        std::vector<Vector4> items = stage.draw().items();
        if (items.empty()) return {};
        // The oldest quad comes first and each quad begins at its newer edge, so item 2 of the
        // first quad is the oldest place and item 0 of the last quad the newest.
        return {items[2][0], items[items.size() - 4][0]};
    }
    // Declared first, so it is there before the stage and the ribbon are made and goes after them.
    StepClock clock;
    Stage3D stage;
    Ref<Node3D> node = make<Node3D>();
    Ref<Ribbon> ribbon;
    bool standing = false;
};

TEST(Ribbon, IsAsLongAsItsTime) {
    Runner runner(0.08); // 4 segments: 320 ms, a unit each
    // 30 steps of 50 ms end at 1500. The 320 ms of the trail are no multiple of 50, so its end
    // falls between two updates.
    runner.run(30);
    EXPECT_EQ(runner.reach(), std::pair(1500.0F - 320, 1500.0F));
    runner.run(7, 33); // the same at another rate
    EXPECT_EQ(runner.reach(), std::pair(1731.0F - 320, 1731.0F));
    runner.ribbon->attach(runner.node); // begins anew
    EXPECT_TRUE(runner.stage.draw().units.empty());
}

TEST(Ribbon, CountsUpdatesWithoutATime) {
    Runner runner(0);
    // Each update adds a place, however long it took. Four segments keep five places: 30, 130,
    // 230, 330 and 430.
    runner.run(3, 10), runner.run(4, 100);
    EXPECT_EQ(runner.reach(), std::pair(30.0F, 430.0F));
}

TEST(Ribbon, RunsOutAndIsGone) {
    for (bool nodeGone : {false, true}) {
        Runner runner(0.08);
        runner.run(30);
        // Replacing the node drops the Runner's reference to the one the ribbon is attached to.
        if (nodeGone) runner.standing = true, runner.node = make<Node3D>();
        else runner.ribbon->die();
        runner.run(3);
        EXPECT_TRUE(runner.ribbon->visible);
        // The newest place stays at 1500 while the oldest moves on with the time: 1650 - 320 =
        // 1330. After 200 ms more it would be at 1530, past the newest, so nothing is left to
        // show.
        EXPECT_EQ(runner.reach(), std::pair(1650.0F - 320, 1500.0F));
        runner.run(4);
        EXPECT_FALSE(runner.ribbon->visible);
    }
}

TEST(Ribbon, UprightOnesHangDown) {
    Runner runner(0.08, true); // seen from below: only its depth shows
    runner.run(10);
    std::vector<Vector4> items = runner.stage.draw().items();
    // The width of 8 lies wholly in z, which grows upwards here, and the edge keeps the node's y
    // of 0.
    EXPECT_FLOAT_EQ(items[0][1], 0);
    EXPECT_FLOAT_EQ(items[0][2] - items[1][2], 8); // the picture's upper edge is up
}
