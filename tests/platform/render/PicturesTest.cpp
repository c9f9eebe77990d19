/*
 * Builds whole scenes and checks single pixels whose place is worked out from the camera instead
 * of being written down. One scene mixes holes, paints, sprites, a beam, a ribbon and particles
 * before a sky; another turns the camera to four sides of the sky; the last bends a skinned bar by
 * its joint. Points in the world are turned into camera space, scaled by focal length over depth
 * and moved to the middle of the picture, so these checks follow the camera when it is changed.
 */
#include "Studio.h"

#include "platform/scene/effects/Particles.h"
#include "platform/scene/effects/Sprite3D.h"
#include "platform/scene/effects/StaticSprite.h"
#include "platform/scene/effects/Strips.h"
#include "platform/scene/Lights.h"
#include "platform/scene/Skin.h"
#include "platform/scene/SkyBox.h"

#include <gmock/gmock.h>

#include <numbers>

// Whole scenes, to look at with SHOTS; each is checked where something of its own must be.

/// White in the middle, nothing at the edge.
static Bitmap blob(uint32_t rgb, bool inAlpha) {
    Bitmap bitmap(32, 32, true, 0xFF000000);
    for (int y = 0; y < 32; ++y)
        for (int x = 0; x < 32; ++x) {
            // Full up to 0.3 * 12 = 3.6 pixels from the middle and gone from 1.3 * 12 = 15.6, just
            // inside the bitmap's sides.
            double part = std::clamp(1.3 - std::hypot(x - 15.5, y - 15.5) / 12, 0.0, 1.0);
            uint32_t value = static_cast<uint32_t>(part * 255);
            // Either the shape goes into alpha over a fixed colour, or into an opaque grey, where
            // rgb plays no part.
            bitmap.setPixel(x, y, inAlpha ? value << 24 | rgb : 0xFF000000 | value * 0x010101);
        }
    return bitmap;
}

static Ref<SkyBox> skyOf(Studio& studio) {
    auto face = [&studio](uint32_t top, uint32_t bottom) {
        Bitmap bitmap(64, 64, true, top);
        bitmap.fill({0, 32, 64, 32}, bottom);
        bitmap.fill({4, 4, 8, 8}, 0xFFFFFF00); // the top left corner
        return Material::textured(studio.texture(bitmap), {}, 0);
    };
    return make<SkyBox>(30000, face(0xFF4080C0, 0xFFA0C0E0), face(0xFF5090D0, 0xFFA0C0E0), face(0xFF3070B0, 0xFFA0C0E0),
                        face(0xFF60A0E0, 0xFFA0C0E0), face(0xFF806040, 0xFF806040), face(0xFF4080C0, 0xFF4080C0), 0.01);
}

TEST(Pictures, EffectsAreBlendedWithTheScene) {
    Studio studio(800, 600);
    studio.camera->y = -500, studio.camera->z = 120;
    studio.camera->lookAt(0, 0, 80);
    studio.add(skyOf(studio));
    Ref<Material> stone =
        Material::textured(studio.texture(chequered(16, 0xFF909090, 0xFF808878)), {}, 1, Material::MAP);
    // The size is the whole edge, so the top of this box is at -1500 + 1500 = 0 and serves as the
    // ground.
    studio.add(make<Mesh>(boxOf(3000)), 0, 0, -1500)->setMaterial(stone);
    studio.add(make<Mesh>(boxOf(400)), 0, 300, 0)->setMaterial(stone); // its face at y 100

    Ref<Plane> hole = studio.add(make<Plane>(30, 30), -150, 99, 120);
    hole->rotationX = std::numbers::pi / 2;
    hole->setMaterial(Material::textured(studio.texture(blob(0x000000, true)), {}, 1, Material::EFFECT));

    auto paint = [&](double fromX, double toX, uint32_t colour, int kind) {
        // The corners go row by row, top left, top right, bottom left, bottom right, one unit
        // before the face at y = 100.
        const double points[] = {fromX, 99, 190, toX, 99, 190, fromX, 99, 130, toX, 99, 130};
        const double uvs[] = {0, 0, 1, 0, 0, 1, 1, 1};
        Ref<Material> material = Material::textured(studio.plain(colour), {}, 1, Material::EFFECT);
        studio.add(make<StaticSprite>(points, uvs, std::vector<uint32_t>{0, 2, 1, 1, 2, 3}, material, kind));
    };
    paint(150, 260, 0xFFE020E0, StaticSprite::PAINT); // hangs over the edge at x 200
    // Covers the wall only up to its edge, so the paint must show at x = 180 and not at 220, where
    // both are checked below.
    paint(100, 200, 0, StaticSprite::MASK);

    Ref<Sprite3D> plate = studio.add(
        make<Sprite3D>(96, 24, Material::textured(studio.texture(chequered(4, 0xFFFFFFFF, 0xFF20A020)), {}, 1, 2)), -60,
        0, 0);
    plate->perspectiveScale = false, plate->originY = 1;
    Ref<Sprite3D> halo = studio.add(
        make<Sprite3D>(60, 60, Material::textured(studio.texture(blob(0xFFFF00, true)), {}, 1, 2)), 0, 140, 100);
    // The halo stands 40 behind the face of the block; 54 nearer puts it at about 86, before the
    // face at 100.
    halo->depthOffset = 54;
    Ref<Sprite3D> top = studio.add(
        make<Sprite3D>(40, 40, Material::textured(studio.texture(blob(0xFF0000, true)), {}, 1, 2)), 60, 500, 100);
    // It stands at the back of the block, which would otherwise hide it.
    top->alwaysOnTop = true;

    Ref<BeamSprite> beam =
        studio.add(make<BeamSprite>(12, 300, 0.75, 32,
                                    Material::textured(studio.texture(chequered(4, 0xFF00FFFF, 0x400000FF)), {}, 1, 2)),
                   -250, 0, 20);
    beam->axis = {1, -0.4, 0};

    Ref<Node3D> thrown = studio.add(make<Node3D>());
    Ref<Ribbon> ribbon = studio.add(make<Ribbon>(14, 40));
    ribbon->material = Material::textured(studio.plain(0xFFFF8020), {}, 1, Material::EFFECT);
    ribbon->attach(thrown);
    for (int i = 0; i < 40; ++i) {
        // The path runs from x = -100 to 134, while z swings from 60 up to about 140 and down to
        // about -20, below the ground.
        thrown->x = i * 6 - 100, thrown->y = -100, thrown->z = 60 + 80 * std::sin(i * 0.12);
        ribbon->update();
    }

    Ref<ParticleAtlas> atlas = make<ParticleAtlas>(studio.plain(0xFFFFC060), studio.texture(blob(0, false)), 1, 1);
    Ref<ParticlePrototype> spark = make<ParticlePrototype>(
        40, 40, atlas, false, Material::Factor::sourceAlpha, Material::Factor::one,
        std::vector<ParticlePrototype::Key>{{0, 0, 1, 1, 1, 1, 1, 1}, {9, 0, 1, 1, 1, 1, 1, 1}});
    Ref<ParticleEffect> effect = make<ParticleEffect>();
    effect->setPosition({220, -50, 40});
    effect->addKey(0, [&](double, double) {
        for (int i = 0; i < 100; ++i)
            spark->create(*effect, 1, {effect->random() * 100 - 50, effect->random() * 100 - 50, effect->random() * 80},
                          0, 0.4, 0.4, 0.5);
    });
    studio.scene->addChild(Ref(&ParticleSystem::instance()));
    ParticleSystem::instance().add(effect);
    Bitmap picture = studio.shoot("effects");

    auto at = [&](double x, double y, double z) {
        // In camera space z is the depth and y points down. The point must lie before the camera,
        // as its depth is divided by. The middle of the 800 by 600 picture is (400, 300).
        Vector3 seen = studio.camera->globalToLocal({x, y, z});
        double scale = studio.camera->focalLength() / seen.z;
        return picture.pixel(toInt32(seen.x * scale + 400), toInt32(seen.y * scale + 300));
    };
    EXPECT_EQ(at(180, 99, 160), 0xFFE020E0);
    EXPECT_NE(at(220, 99, 160), 0xFFE020E0);
    EXPECT_LT(at(-150, 99, 120) & 0xFF, 4u);
}

TEST(Pictures, SkyFacesStandUpright) {
    Studio studio(400, 300);
    studio.add(skyOf(studio));
    studio.camera->fov = 2;
    for (auto [x, y] : {std::pair{0, 1}, {1, 0}, {0, -1}, {-1, 0}}) {
        studio.camera->lookAt(x, y, 0.3);
        Bitmap picture = studio.shoot("sky" + std::to_string(x) + std::to_string(y));
        // The yellow square stands at the top left of the face ahead: to the left of +y lies -x.
        Vector3 corner = studio.camera->globalToLocal(Vector3{-0.75 * y + x, 0.75 * x + y, 0.75} * 1000);
        double scale = studio.camera->focalLength() / corner.z;
        EXPECT_EQ(picture.pixel(toInt32(corner.x * scale + 200), toInt32(corner.y * scale + 150)), 0xFFFFFF01)
            << x << y;
    }
}

TEST(Pictures, SkinsFollowTheirJoints) {
    // A bar along x whose right half belongs to the second joint.
    std::vector<Face> faces;
    // Twenty pieces of 10 side by side make a bar from x = -100 to 100 and give it vertices in
    // between, which it needs to bend smoothly.
    for (int i = 0; i < 20; ++i) faces.push_back({{i * 10.0 - 95, 0, 0}, {5, 0, 0}, {0, 0, -8}});
    Ref<Geometry> bar = facesOf(faces);
    std::vector<float> joints, weights;
    for (uint32_t i = 0; i < bar->vertexCount(); ++i) {
        // The share of the second joint rises from 0 at x = -20 through 0.5 at 0 to 1 at x = 20;
        // the two weights add up to 1.
        float part = std::clamp(static_cast<float>(bar->position(i).x) / 40 + 0.5F, 0.0F, 1.0F);
        joints.insert(joints.end(), {0, 1, 0, 0}), weights.insert(weights.end(), {1 - part, part, 0, 0});
    }
    bar->addStream(VertexInput3D::joints, 4, joints);
    bar->addStream(VertexInput3D::weights, 4, weights);

    Studio studio(300, 300);
    studio.camera->y = -150;
    studio.camera->lookAt(0, 0, 0);
    // The test tells the bar from the background by its not being black, so the bar has to be lit.
    studio.add(make<AmbientLight>(0xFFFFFF, 1.0));
    Ref<Skin> skin = studio.add(make<Skin>(bar, "bar", std::vector<Skin::Joint>{{"root", {}}, {"arm", {}}}));
    skin->setMaterial(Material::vertexLit(studio.texture(chequered(4, 0xFFFFFFFF, 0xFFFF8000)), Material::BODY));
    auto lit = [&](const Bitmap& picture, double x, double z) {
        // The camera is 150 from the plane y = 0, so this scale holds only for points in that
        // plane. Height grows upwards but rows grow downwards, hence the minus.
        double scale = studio.camera->focalLength() / 150;
        return picture.pixel(toInt32(150 + x * scale), toInt32(150 - z * scale)) != 0xFF000000;
    };
    Bitmap bind = studio.shoot("skin-bind"); // its joints are gone
    EXPECT_TRUE(lit(bind, -80, 0) && lit(bind, 80, 0));

    Ref<Node3D> root = make<Node3D>("root"), arm = make<Node3D>("arm");
    // The nodes bear the names the skin was given for its joints, and the arm hangs below the
    // root, so only the arm's half is turned.
    skin->addChild(root), root->addChild(arm);
    // The arm turns about x = 0: what was at (80, 0, 0) comes to (0, 0, 80), and its old place
    // must be empty.
    arm->rotationY = -std::numbers::pi / 2; // x turns up
    Bitmap bent = studio.shoot("skin-bent");
    EXPECT_TRUE(lit(bent, -80, 0) && lit(bent, 0, 80));
    EXPECT_FALSE(lit(bent, 80, 0));
}
