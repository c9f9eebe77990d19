// What a camera writes for the render half, read back as that half reads it.
#include "platform/core/PerWorker.h"
#include "platform/scene/Camera.h"
#include "platform/scene/DrawList.h"
#include "platform/scene/effects/Sprite3D.h"
#include "platform/scene/Geometry.h"
#include "platform/scene/Lights.h"
#include "platform/scene/Material.h"
#include "platform/scene/Skin.h"
#include "platform/scene/SkyBox.h"

#include <gmock/gmock.h>
#include <sanitizer/allocator_interface.h>

#include <cstring>
#include <numbers>

using namespace DrawData;
using testing::ElementsAre;

struct Frame {
    Header header;
    std::vector<Unit> units;
    std::vector<float> numbers;

    // Building comes before writing, which has nothing to write otherwise. The header is read
    // first because it gives the counts of the units and numbers that follow it in this order.
    explicit Frame(Camera& camera) {
        Ref<ByteArray> bytes = make<ByteArray>();
        camera.buildDrawUnits();
        camera.writeDrawData(*bytes);
        const uint8_t* from = bytes->data();
        auto take = [&from](auto* out, size_t count) {
            // An empty vector may give a null pointer, which memcpy must not get even for zero
            // bytes.
            if (count > 0) std::memcpy(out, from, count * sizeof *out);
            from += count * sizeof *out;
        };
        take(&header, 1);
        units.resize(header.units), numbers.resize(header.numbers);
        take(units.data(), units.size()), take(numbers.data(), numbers.size());
        EXPECT_EQ(header.length, bytes->length());
        EXPECT_EQ(from, bytes->data() + bytes->length());
    }
    const float* vector(const Unit& unit, int index) const {
        // `first` counts floats and `index` counts vectors of four, so index 2 begins at first +
        // 8.
        return &numbers[unit.first + static_cast<size_t>(index) * 4];
    }
    std::vector<int> textures() const {
        std::vector<int> all;
        for (const Unit& unit : units) all.push_back(unit.textures[0]);
        return all;
    }
};

/// Marks a wall, or shows only where one is marked.
struct Stencilled : Mesh {
    using Mesh::Mesh;
    Stencil stencil = Stencil::none;
    void draw(DrawList& list, const Transform& toWorld) override {
        DrawList::Piece piece;
        piece.geometry = geometry.get(), piece.place = toWorld, piece.stencil = stencil;
        list.add(*surfaces.at(0).material, piece);
    }
};

class Draws : public testing::Test {
protected:
    Ref<Node3D> root = make<Node3D>();
    Ref<Camera> camera = make<Camera>(); // at the origin, level, looking along +y
    Ref<Geometry> shape = make<Geometry>(std::vector<uint32_t>{0, 1, 2});

    void SetUp() override {
        camera->rotationX = -std::numbers::pi / 2;
        root->addChild(camera);
        // A triangle 2 wide and 2 high in the plane y = 0, its normals towards the camera; the
        // meshes that put() adds share it.
        shape->addStream(VertexInput3D::position, 3, {-1, 0, -1, 1, 0, -1, 0, 0, 1});
        shape->addStream(VertexInput3D::uv, 2, {0, 1, 1, 1, 0.5, 0});
        shape->addStream(VertexInput3D::normal, 3, {0, -1, 0, 0, -1, 0, 0, -1, 0});
    }
    static Ref<Material> picture(int texture) { return Material::textured(make<TextureRef>(texture)); }
    static Ref<Material> seeThrough(int texture, int kind) {
        Ref<Material> material = Material::textured(make<TextureRef>(texture), {}, 1, kind);
        // No alpha up to 1 reaches 1.1, so nothing counts as opaque and the whole picture is
        // blended.
        material->opaquePass = false, material->alphaThreshold = 1.1;
        return material;
    }
    template <class T = Mesh>
    Ref<T> put(const Ref<Material>& material, const Vector3& at) {
        Ref<T> mesh = make<T>(shape);
        mesh->setMaterial(material);
        mesh->x = at.x, mesh->y = at.y, mesh->z = at.z;
        root->addChild(mesh);
        return mesh;
    }
};

TEST_F(Draws, PointsFallWhereTheHudSeeksThem) {
    camera->x = 30, camera->y = -20, camera->z = 10;
    camera->lookAt(100, 500, -40);
    camera->fov = 1.2, camera->viewWidth = 1280, camera->viewHeight = 720;
    Vector3 point{140, 460, 30};
    put(picture(1), point);
    Frame frame(*camera);
    ASSERT_EQ(frame.units.size(), 1U);

    Vector3 local = camera->worldToCamera().point(point);
    // The field of view spans the diagonal: half of 1280 x 720 is (640, 360), and half of 1.2 is
    // 0.6.
    double focal = std::hypot(640, 360) / std::tan(0.6); // the HUD's formula
    // Three rows of four numbers from PLACE on; the fourth of each is the shift, here the mesh's
    // origin as the camera sees it, with the depth in z[3].
    const float *x = frame.vector(frame.units[0], PLACE), *y = x + 4, *z = x + 8;
    EXPECT_NEAR(640 + x[3] * frame.header.scaleX / z[3] * 640, 640 + local.x * focal / local.z, 0.01);
    EXPECT_NEAR(360 + y[3] * frame.header.scaleY / z[3] * 360, 360 + local.y * focal / local.z, 0.01);
    EXPECT_GT(z[3], 0);
}

TEST_F(Draws, SurfacesAreSortedByLayerAndDepth) {
    put(seeThrough(11, Material::EFFECT), {0, 50, 0});
    // Added after the nearer 11 yet expected before it, since what is blended goes from far to
    // near.
    put(seeThrough(10, Material::EFFECT), {0, 500, 0});
    put(picture(2), {0, 300, 0});
    put(picture(1), {0, 100, 0});
    put<Skin>(picture(20), {0, 900, 0})->onTop = true;
    Ref<Plane> decal = make<Plane>(10, 10);
    decal->setMaterial(seeThrough(9, Material::EFFECT));
    decal->y = 20;
    root->addChild(decal);
    Ref<Plane> floor = make<Plane>(2000, 2000); // it begins before all others
    floor->setMaterial(picture(3));
    root->addChild(floor);
    Ref<Material> sky = picture(5);
    // Alpha 0 must not keep the sky from being drawn.
    sky->alpha = 0;
    const Ref<Material> nothing;
    root->addChild(make<SkyBox>(30000, nothing, nothing, nothing, sky, nothing, nothing));
    // The masked wall joins the scene before its mask, so the order 7, 8 cannot come from the
    // tree.
    for (auto [texture, stencil] : {std::pair{8, Stencil::masked}, {7, Stencil::mask}}) {
        Ref<Stencilled> wall = make<Stencilled>(shape);
        wall->setMaterial(seeThrough(texture, Material::EFFECT));
        wall->stencil = stencil;
        root->addChild(wall);
    }
    Frame frame(*camera);
    // Solid things from near to far (1, 2, 3), the sky, the mask and what it masks, the decal,
    // blended things from far to near (10, 11), and last the skin on top, though it stands at 900.
    EXPECT_THAT(frame.textures(), ElementsAre(1, 2, 3, 5, 7, 8, 9, 10, 11, 20));
}

TEST_F(Draws, MaterialsTakeTheirPasses) {
    struct Case {
        const char* what;
        std::function<void(Material&)> change;
        std::string units; // one letter each: Opaque, Transparent
    };
    const Case cases[] = {
        {"as made", [](Material&) {}, "O"},
        {"no texture yet", [](Material& m) { m.texture->id = 0; }, ""},
        {"no texture", [](Material& m) { m.texture = {}; }, ""},
        {"fading", [](Material& m) { m.alpha = 0.5; }, "T"},
        {"faded", [](Material& m) { m.alpha = -0.2; }, ""},
        {"none opaque", [](Material& m) { m.alphaThreshold = 1.1, m.opaquePass = false; }, "T"},
        {"both", [](Material& m) { m.alphaThreshold = 0.5; }, "OT"},
        {"only what is solid", [](Material& m) { m.alphaThreshold = 0.5, m.transparentPass = false; }, "O"},
        {"only the transparent pass", [](Material& m) { m.opaquePass = false; }, "T"},
        {"effect", [](Material& m) { m.kind = Material::EFFECT; }, "T"},
        {"fence", [](Material& m) { m.kind = Material::TRANSPARENT_MAP, m.alphaThreshold = 1.1, m.opaquePass = false; },
         "OT"},
    };
    for (const Case& c : cases) {
        Ref<Material> material = picture(1);
        c.change(*material);
        Ref<Mesh> mesh = put(material, {0, 100, 0});
        std::string units;
        // The loop binds to a member of the temporary Frame, which keeps the whole Frame alive
        // until the loop ends.
        for (const Unit& unit : Frame(*camera).units) {
            // A destination factor of zero overwrites the picture, so the unit is opaque. A
            // blended one must not write depth, or it could hide things drawn after it.
            units += unit.destination == Factor::zero ? 'O' : 'T';
            EXPECT_EQ(unit.writeDepth, units.back() == 'O') << c.what;
        }
        EXPECT_EQ(units, c.units) << c.what;
        root->removeChild(mesh);
    }
}

TEST_F(Draws, ObjectsOutsideTheViewAreSkipped) {
    struct Case {
        Vector3 at;
        bool seen;
    };
    // 90 degrees across the diagonal of 800 x 600: 0.8 to the side and 0.6 up for each unit of depth
    const Case cases[] = {{{0, 100, 0}, true},    {{0, -100, 0}, false}, {{79, 100, 0}, true},  {{82, 100, 0}, false},
                          {{-82, 100, 0}, false}, {{0, 100, 59}, true},  {{0, 100, 62}, false}, {{0, 100, -62}, false},
                          {{0, 19999, 0}, true},  {{0, 20002, 0}, false}};
    // At depth 100 the view ends 80 to the side and 60 up. The shape reaches 1 each way, so at 79
    // it is inside, while at 82 it begins at 81, outside; the last two cases do the same for the
    // far end.
    for (const Case& c : cases) {
        Ref<Mesh> mesh = put(picture(1), c.at);
        EXPECT_EQ(Frame(*camera).units.size(), c.seen ? 1U : 0U) << c.at.x << ' ' << c.at.y << ' ' << c.at.z;
        root->removeChild(mesh);
    }

    Ref<Mesh> outside = put(picture(1), {0, -100, 0}), child = put(picture(2), {});
    outside->addChild(child);
    // With the parent at y = -100, 200 brings the child to 100, within view.
    child->y = 200;
    EXPECT_THAT(Frame(*camera).textures(), ElementsAre(2)) << "a child stands for itself";
    outside->visible = false;
    EXPECT_THAT(Frame(*camera).textures(), ElementsAre()) << "hidden with its parent";
}

TEST_F(Draws, ObjectsWithNaNPositionsAreSkipped) {
    const double nowhere = std::nan("");
    for (int i = 0; i < 200; ++i)
        put(picture(1 + i % 3), {0, 100.0 + i * 37 % 50, 0})->z = i % 3 ? nowhere : 0; // sorting them would go astray
    Ref<Sprite3D> sprite = make<Sprite3D>(10, 10, picture(9));
    sprite->x = nowhere;
    root->addChild(sprite);
    std::vector<int> seen = Frame(*camera).textures();
    EXPECT_EQ(seen.size(), 67U);
    EXPECT_THAT(seen, testing::Each(1));
}

TEST_F(Draws, WhatIsInTheHandLiesInFrontOfWalls) {
    Ref<Node3D> armsRoot = make<Node3D>();
    Ref<Skin> arms = put<Skin>(Material::vertexLit(make<TextureRef>(1), Material::ARMS), {0, 30, 0});
    Ref<Skin> fire = put<Skin>(picture(2), {0, 40, 0}), body = put<Skin>(picture(3), {0, 90, 0});
    for (const Ref<Skin>& skin : {arms, fire}) skin->addChild(make<Node3D>("hand"));
    // fire has a plain material and gets the arms' slice through what it hangs on.
    ASSERT_TRUE(fire->attach("hand", arms, "hand"));
    // A failed attach must leave the former link in place, as the slice of texture 2 shows below.
    EXPECT_FALSE(fire->attach("hand", arms, "foot"));
    std::map<int, Slice> slices;
    for (const Unit& unit : Frame(*camera).units) slices[unit.textures[0]] = unit.slice;
    EXPECT_EQ(slices, (std::map<int, Slice>{{1, Slice::arms}, {2, Slice::arms}, {3, Slice::scene}}));

    // A grenade's own model, of the same material as in the hand, flies behind walls.
    Ref<Skin> grenade = put<Skin>(Material::vertexLit(make<TextureRef>(4), Material::WEAPON_IN_HAND), {0, 50, 0});
    grenade->addChild(make<Node3D>("grip"));
    for (bool held : {true, false}) {
        if (held) grenade->attach("grip", arms, "hand");
        else grenade->clearAttach();
        for (const Unit& unit : Frame(*camera).units) slices[unit.textures[0]] = unit.slice;
        EXPECT_EQ(slices[4], held ? Slice::arms : Slice::scene);
    }
}

TEST_F(Draws, LitSurfacesGetTheNearestLights) {
    Ref<Skin> lit = put<Skin>(Material::vertexLit(make<TextureRef>(1), Material::BODY), {0, 100, 0});
    // At distance 50 lamp gives (300 - 50) / (300 - 10) = 250 / 290. high fades out at 2 and
    // stands 9000 away, so it counts only as a highlight.
    Ref<OmniLight> lamp = make<OmniLight>(0xFF0000, 10, 300), high = make<OmniLight>(0x00FF00, 1, 2);
    Ref<DirectionalLight> sun = make<DirectionalLight>(0xFFFFFF, 0.5), second = make<DirectionalLight>(0x0000FF, 1);
    sun->lookAt(0, 1, 0), second->lookAt(0, 0, -1);
    root->addChild(make<AmbientLight>(0xFFFFFF, 0.25));
    root->addChild(sun), root->addChild(lamp), root->addChild(second);
    lamp->y = 150, high->y = 9000;
    root->addChild(high);
    lit->highlight = high;
    // 0.25 from the ambient light times 2 gives 0.5; the root's 7 must not come in.
    lit->ambient = 2, root->ambient = 7;

    // The brightness that each point light adds at the middle of the shape, by its colour.
    auto points = [&](const Frame& frame) {
        std::map<char, double> all;
        for (int i = 0; i < MAX_OMNI_LIGHTS; ++i) {
            // Each point light takes two vectors after the fixed ones: its place with the start of
            // the fading in w, and its colour with the end in w.
            const float *place = frame.vector(frame.units.at(0), LOOK + FIXED_LIGHTS + 2 * i), *colour = place + 4;
            // Places are in the camera's frame, where the shape lies 100 straight ahead.
            double distance = std::hypot(place[0], place[1], place[2] - 100);
            double part = std::clamp((colour[3] - distance) / (colour[3] - place[3]), 0.0, 1.0);
            for (int k = 0; k < 3; ++k)
                if (colour[k] > 0) all["rgb"[k]] += part;
        }
        return all;
    };
    Frame frame(*camera);
    // Three vectors from LOOK on: the ambient colour, the direction towards the first directional
    // light, and its colour, here white at 0.5. Hence [6] is the direction's z and [8] the
    // colour's red.
    const float* ambient = frame.vector(frame.units.at(0), LOOK);
    EXPECT_FLOAT_EQ(ambient[0], 0.5F) << "its own factor, not its parent's";
    EXPECT_NEAR(ambient[6], -1, 1e-6) << "against the light that shines away from the camera";
    EXPECT_FLOAT_EQ(ambient[8], 0.5F);
    std::map<char, double> near = points(frame);
    EXPECT_NEAR(near['r'], 250.0 / 290, 1e-3);
    EXPECT_EQ(near['g'], 1) << "a highlight reaches everywhere";
    EXPECT_EQ(near['b'], 1) << "a second directional light";

    // Level 0 drops lamp and even the highlight; the second directional light stays, though it
    // takes a point light's slot. `constrained` has the same effect at level 2.
    camera->lightLevel = 0;
    EXPECT_EQ(points(Frame(*camera)), (std::map<char, double>{{'b', 1}}));
    camera->lightLevel = 2, camera->constrained = true;
    EXPECT_EQ(points(Frame(*camera)), (std::map<char, double>{{'b', 1}}));
}

TEST_F(Draws, ProjectionIsNewAfterChanges) {
    EXPECT_FALSE(camera->projectionCalculated());
    const std::function<void()> changes[] = {[&] { camera->fov = 1; }, [&] { camera->viewWidth = 640; },
                                             [&] { camera->viewHeight = 480; }, [&] { camera->resetProjection(); }};
    for (const auto& change : changes) {
        // Building again in each round makes sure that it is this one change that discards the
        // projection.
        camera->buildDrawUnits();
        EXPECT_TRUE(camera->projectionCalculated());
        change();
        EXPECT_FALSE(camera->projectionCalculated());
    }
    camera->clearRender();
    Ref<ByteArray> bytes = make<ByteArray>();
    camera->writeDrawData(*bytes);
    EXPECT_EQ(bytes->length(), 0U) << "nothing prepared, nothing written: the last picture stands";
}

// Outside the test because the hook is a plain function pointer, for which a lambda cannot capture
// anything.
static int allocations = 0;

TEST_F(Draws, AllocatesNothingOnceWarm) {
    put(picture(1), {0, 100, 0}), put(seeThrough(2, Material::EFFECT), {0, 200, 0});
    Ref<Skin> body = put<Skin>(Material::vertexLit(make<TextureRef>(1), Material::BODY), {0, 100, 0});
    root->addChild(make<OmniLight>(0xFF0000, 10, 300));
    Ref<ByteArray> bytes = make<ByteArray>();
    auto step = [&] {
        // Writing over the same bytes lets the array keep the memory it has.
        bytes->setPosition(0);
        camera->buildDrawUnits();
        camera->writeDrawData(*bytes);
    };
    // The first rounds may still grow buffers; only a later one is counted.
    for (int i = 0; i < 3; ++i) step();
    ASSERT_GT(__sanitizer_install_malloc_and_free_hooks([](const volatile void*, size_t) { ++allocations; },
                                                        [](const volatile void*) {}),
              0);
    // Proves that the hooks count, without which the 0 further down would mean nothing.
    Ref<ByteArray> counted = make<ByteArray>();
    ASSERT_GT(allocations, 0);
    allocations = 0;
    step();
    // Copied before the checks, which may allocate themselves.
    int made = allocations;
    EXPECT_EQ(made, 0);
    EXPECT_GT(bytes->length(), sizeof(Header));
}
