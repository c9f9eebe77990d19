/*
 * Renders small scenes with transparent effects and checks chosen pixels. A yard supplies the
 * floor, wall and camera; a test adds its nodes, takes a picture and compares colours where one
 * thing should cover, cut off or shine through another. Textures are drawn from signs or computed
 * pixel by pixel. The tests with ribbons and explosions create a stepped clock before the yard and
 * move it by hand, so the age of what they show is exact.
 */
#include "Studio.h"

#include "platform/loop/Clock.h"
#include "platform/scene/effects/Particles.h"
#include "platform/scene/effects/Sprite3D.h"
#include "platform/scene/effects/StaticSprite.h"
#include "platform/scene/effects/Strips.h"

#include <gmock/gmock.h>

#include <numbers>

using std::numbers::pi;

/// A picture from rows of signs; '#' is of that colour, '.' of the other, all else is empty.
static Bitmap drawn(std::initializer_list<std::string_view> rows, uint32_t colour, uint32_t other = 0) {
    // The first row sets the width and the others are read up to it without a check, so there must
    // be at least one row and none may be shorter than the first.
    Bitmap bitmap(static_cast<int>(rows.begin()->size()), static_cast<int>(rows.size()));
    int y = 0;
    for (std::string_view row : rows) {
        for (int x = 0; x < bitmap.width(); ++x) {
            char sign = row[static_cast<size_t>(x)];
            bitmap.setPixel(x, y, sign == '#' ? colour : sign == '.' ? other : 0);
        }
        ++y;
    }
    return bitmap;
}

static Ref<Material> effectMaterial(const Ref<TextureRef>& texture) {
    Ref<Material> material = Material::textured(texture, {}, 1, Material::EFFECT);
    // The threshold lies above 1, full opacity, so no alpha can reach it.
    material->opaquePass = false, material->alphaThreshold = 1.1;
    return material;
}

/// A yard with a floor and a wall at y = 400 that ends at x = 150; the camera stands at (0, -500, 160).
struct Yard : Studio {
    Yard() : Studio(400, 300) {
        camera->y = -500, camera->z = 160;
        camera->lookAt(0, 400, 140);
        Ref<Mesh> floor = add(make<Mesh>(facesOf(std::array{Face{{}, {2000, 0, 0}, {0, -2000, 0}}})));
        floor->setMaterial(Material::textured(texture(chequered(40, 0xFF707060, 0xFF606050))));
        // A face is a middle and two half sides: x = -250 ± 400 runs from -650 to 150 and z = 150
        // ± 150 from 0 to 300.
        wall = add(make<Mesh>(facesOf(std::array{Face{{-250, 0, 150}, {400, 0, 0}, {0, 0, -150}}})), 0, 400);
        wall->setMaterial(Material::textured(texture(chequered(16, 0xFFA0A0B0, 0xFF9090A0))));
    }
    Ref<Mesh> wall;
};

static const std::initializer_list<std::string_view> letters = {
    "......................", ".###...####..######...", "#...#.#....#.#........", "#...#.#......####.....",
    "#####.#......#........", "#...#.#....#.#........", "#...#..####..######.#.", "......................"};

TEST(Effects, PlatesShowInFrontOfAndThroughWalls) {
    Yard yard;
    Ref<Material> text = effectMaterial(yard.texture(drawn(letters, 0xFFFFE060, 0xC0202020)));
    auto plate = [&](double x, double y, double z) { return yard.add(make<Sprite3D>(110, 40, text), x, y, z); };
    plate(-200, 300, 100);
    plate(0, 600, 150);                           // behind the wall
    plate(-200, 600, 250)->alwaysOnTop = true;    // seen through it
    plate(100, 0, 100)->perspectiveScale = false; // two of one size
    plate(300, 1200, 100)->perspectiveScale = false;
    // Two units nearer to the camera than the wall at 400; in the same plane the two would compete
    // for the same depth.
    Ref<Plane> decal = yard.add(make<Plane>(110, 40, true), 0, 398, 60); // lies on the wall
    decal->setMaterials(text, text);
    decal->rotationX = pi / 2;
    for (int step = 0; step < 5; ++step) {
        Ref<Plane> turned = yard.add(make<Plane>(60, 60, true), -240 + step * 80, 200, 31);
        turned->setMaterials(text, text);
        // The five planes are turned by 0, 45, 90, 135 and 180 degrees, and carry the text on both
        // sides.
        turned->rotationX = pi / 2, turned->rotationZ = step * pi / 4;
    }
    Bitmap picture = yard.shoot("plates");
    // The plate's ground has blue 0x20 at an alpha of about 0.75. Over the wall's 0xB0 that gives
    // 0.75 * 32 + 0.25 * 176 = 68, or 0x44, while the bare wall stays at 0xA0 or more.
    EXPECT_LT(picture.pixel(165, 127) & 0xFF, 0x60); // dark: the one on top
    EXPECT_GE(picture.pixel(200, 150) & 0xFF, 0x90); // the wall hides the other
}

TEST(Effects, DrawsBoxesWiresAndAHaloAroundThem) {
    Yard yard;
    Ref<Box3D> box = yard.add(make<Box3D>(60, 100, 40), -150, 100, 21);
    box->setMaterial(Material::filled(0x3080C0, 0.8));
    Vector3 points[] = {{-250, 0, 5}, {-150, 0, 150}, {50, 300, 5}, {200, 0, 150}, {200, 0, 5}};
    yard.add(make<Wire3D>(points, 0x99FF20, 4));
    // Four frames of 2 by 2 pixels: top left all '#', top right all '.', bottom left half empty,
    // bottom right all '#'.
    Ref<TextureRef> cells = yard.texture(drawn({"##..", "##..", " ###", " ###"}, 0xFFFFC040, 0xFF40C0FF));
    for (double nearer : {0.0, 54.0}) { // a halo round what lies on the floor
        // The halos are 120 high with their middle at z = 18, so they reach down to about -42 and
        // the floor at 0 cuts through them. They stand at x = 20 and x = 20 + 54 * 3 = 182.
        Ref<Sprite3D> halo = yard.add(make<Sprite3D>(120, 120, effectMaterial(cells)), 20 + nearer * 3, 0, 18);
        halo->depthOffset = nearer;
        // There are only four frames, so 7 must wrap round to 7 - 4 = 3, the bottom right one; the
        // test expects its '#' colour. Frame 1 is the top right one.
        halo->columns = halo->rows = 2, halo->frame = nearer > 0 ? 7 : 1;
    }
    Bitmap picture = yard.shoot("shapes");
    EXPECT_EQ(picture.pixel(290, 228), 0xFFFFC040);
    EXPECT_NE(picture.pixel(210, 228), 0xFF40C0FF); // the floor covers more of the one that is not nearer
    std::vector<uint32_t> across;
    // The last stretch of the wire is upright at x = 200 and only a few pixels wide, so a short
    // row across it is searched for the pure colour instead of trusting one position.
    for (int x = 294; x < 306; ++x) across.push_back(picture.pixel(x, 165));
    EXPECT_THAT(across, testing::Contains(0xFF99FF20));
}

TEST(Effects, PaintEndsWithItsWall) {
    Yard yard;
    Ref<Material> paint = effectMaterial(yard.texture(drawn(letters, 0xFFC02020, 0xFF20C0C0)));
    Ref<Material> nothing = effectMaterial(yard.plain(0));
    const double uvs[] = {0, 0, 0, 1, 1, 1, 1, 0};
    auto rectangle = [&](double left, double right, double bottom, double top, double y, const Ref<Material>& material,
                         int kind) {
        // The corners go top left, bottom left, bottom right, top right, in step with uvs, where v
        // grows downwards. The two triangles share the diagonal from 0 to 2.
        const double corners[] = {left, y, top, left, y, bottom, right, y, bottom, right, y, top};
        return yard.add(make<StaticSprite>(corners, uvs, std::vector<uint32_t>{0, 1, 2, 0, 2, 3}, material, kind));
    };
    /// As the game lists them: each paint in front of its mask, the newest first.
    auto decal = [&](double left, double right, double y, const Ref<Material>& material, double end) {
        Vector3 middle{(left + right) / 2, y, 140};
        // The paint hangs one unit before the wall, towards the camera, and its mask lies in the
        // plane of the wall itself. Both get the same bounds.
        rectangle(left, right, 60, 220, y - 1, material, StaticSprite::PAINT)->setBounds(middle, 100, 80);
        rectangle(-650, end, 0, 300, y, nothing, StaticSprite::MASK)->setBounds(middle, 100, 80);
    };
    // The paint reaches to x = 250, but the wall and the mask end at 150, so the last 100 units
    // must not show.
    decal(50, 250, 400, paint, 150);
    Bitmap picture = yard.shoot("paint");
    EXPECT_EQ(picture.pixel(220, 130), 0xFF20C0C0);
    EXPECT_EQ(picture.pixel(250, 130), 0xFF000000); // where the wall is over

    // An older one beneath it, and one on a wall that is seen beyond the edge.
    Ref<Mesh> behind = yard.add(make<Mesh>(facesOf(std::array{Face{{0, 0, 150}, {900, 0, 0}, {0, 0, -300}}})), 0, 900);
    behind->setMaterial(Material::textured(yard.plain(0xFF808080)));
    // Spans 0 to 200, while the first paint spans 50 to 250: between 0 and 50 the yellow shows
    // alone, and from 50 to 150 the first paint covers it.
    decal(0, 200, 400, effectMaterial(yard.plain(0xFFFFFF00)), 150);
    // Ends at x = 330 although its mask runs on to 900, which leaves a stretch of grey wall with a
    // mask but no paint of its own. The nearer paints must not show up there either.
    decal(-300, 330, 900, effectMaterial(yard.plain(0xFFFF00FF)), 900);
    picture = yard.shoot("paints");
    EXPECT_EQ(picture.pixel(220, 130), 0xFF20C0C0) << "on top of the older one";
    EXPECT_EQ(picture.pixel(205, 130), 0xFFFFFF01) << "which shows beside it";
    EXPECT_EQ(picture.pixel(244, 140), 0xFFFF00FF) << "no paint hangs before the wall behind";
    EXPECT_EQ(picture.pixel(262, 140), 0xFF808080) << "not even where a mask lies there";
}

TEST(Effects, DrawsBeamsAndRibbons) {
    StepClock clock;
    Yard yard;
    Bitmap tube =
        drawn({"  ##########....##########  ", " ############....########### ", "#############....############",
               "#############....############", " ############....########### ", "  ##########....##########  "},
              0xFF40FF80, 0xFFFF4040);
    Ref<Material> laser = effectMaterial(yard.texture(tube));
    Ref<BeamSprite> beam = yard.add(make<BeamSprite>(38, 600, 0.75, 160, laser), -300, 0, 60);
    beam->axis = Vector3{500, 300, 60}.normalised();
    // Anchored only about 41 units from the camera, at an offset of (20, 20, -30), and running far
    // into the yard.
    Ref<BeamSprite> far = yard.add(make<BeamSprite>(38, 3333, 0.75, 160, laser), 20, -480, 130);
    far->axis = Vector3{0.2, 1, 0.05}.normalised();
    Ref<BeamSprite> column = yard.add(make<BeamSprite>(100, 500, 0.75, 32, laser), 200, 200, 0);
    column->axis = {0, 0, 1}, column->originOffset = 100;

    Ref<Node3D> thrown = yard.add(make<Node3D>());
    std::vector<Ref<Ribbon>> ribbons{make<Ribbon>(8, 18, 0.08), make<Ribbon>(80, 18, 0.08, true), make<Ribbon>(32, 48)};
    for (const Ref<Ribbon>& ribbon : ribbons) {
        // All three follow the same node: the first at its own height, the second 100 above it,
        // the third 60 below.
        ribbon->attach(thrown, {0, 0, ribbon == ribbons[1] ? 100.0 : ribbon == ribbons[2] ? -60.0 : 0.0});
        ribbon->material = Material::filled(ribbon == ribbons[1] ? 0xC0C0C0 : 0xFFFFFF, 0.3);
        yard.add(ribbon);
    }
    // Replaces the white fill from the loop with a strip one pixel wide and three high, orange at
    // both edges and blue between.
    ribbons[2]->material = effectMaterial(yard.texture(drawn({"#", ".", "#"}, 0xFFFF8000, 0xFF4060FF)));
    for (int step = 0; step < 40; ++step) {
        double t = step * 0.037;
        // A thrown curve: z = 60 + 400t - 250t² is highest at t = 0.8, where it is 60 + 320 - 160
        // = 220.
        thrown->x = -250 + 300 * t, thrown->y = 100 + 150 * std::sin(3 * t), thrown->z = 60 + 400 * t - 250 * t * t;
        // 37 ms a step matches the 0.037 in t. The node moves first, then the clock, and only then
        // do the ribbons update, so each update sees a new place and a new time.
        clock.advance(37);
        for (const Ref<Ribbon>& ribbon : ribbons) ribbon->update();
    }
    Bitmap picture = yard.shoot("strips");
    EXPECT_EQ(picture.pixel(150, 172), 0xFF40FF80);      // the beam across
    EXPECT_GT(picture.pixel(272, 67) >> 8 & 0xFF, 0xE0); // the column
    EXPECT_GT(picture.pixel(215, 80) & 0xFF, 0x10);      // the upright ribbon before a black sky
}

// --- An explosion as the game writes them ------------------------------------------------------------------------

/// Cells of 32 by 32 pixels, 32 in a row: soft and ragged spots, each in the colour of its kind.
struct SpotTextures {
    struct Kind {
        int first, count;
        uint32_t colour;
        // soft is the width of the fade from solid to empty, as a part of the radius, and is
        // divided by, so it must not be 0; ragged is how deep the edge may be bitten into.
        double soft, ragged;
    };
    explicit SpotTextures(Studio& studio) {
        constexpr int SIDE = 32, PICTURE = SIDE * 32;
        Bitmap colours(PICTURE, PICTURE, true, 0xFF000000), opacity = colours;
        std::span<uint32_t> colourPixels = colours.edit(), opacityPixels = opacity.edit();
        for (const Kind& kind : {Kind{0, 8, 0xFFFFFF, 1, 0.4},
                                 {34, 1, 0xFFE0A0, 1, 0},
                                 {35, 1, 0xFFFFA0, 0.6, 0},
                                 {41, 1, 0xFFFFFF, 0.1, 0.3},
                                 {56, 8, 0xFF9020, 0.8, 0.6},
                                 {80, 8, 0xFFD070, 0.7, 0.5}})
            for (int pixel = 0; pixel < kind.count * SIDE * SIDE; ++pixel) {
                // One counter walks through all cells of a kind. Pixel 1057 is 1024 + 33, so it
                // lies in the second cell at x = 1, y = 1.
                int cell = kind.first + pixel / (SIDE * SIDE), x = pixel % SIDE, y = pixel / SIDE % SIDE;
                // Places run from -1 to 1 across a cell, measured at pixel middles, so a radius of
                // 1 just touches its sides.
                double right = (x + 0.5) / SIDE * 2 - 1, down = (y + 0.5) / SIDE * 2 - 1;
                // Adding the cell number turns the pattern, so that the cells of one kind differ.
                double angle = std::atan2(down, right) + cell;
                // The bracket stays between 0 and 1, since 0.3 + 0.2 = 0.5, so the edge never
                // passes 1 and a spot never spills into the next cell. With ragged = 0.4 it lies
                // between 0.6 and 1.
                double edge = 1 - kind.ragged * (0.5 + 0.3 * std::sin(3 * angle) + 0.2 * std::sin(7 * angle + cell));
                double solid = std::clamp((edge - std::hypot(right, down)) / kind.soft, 0.0, 1.0);
                // Cells are counted along the rows of the picture: cell 34 is in row 1, column 2,
                // and starts at 32 * 1024 + 64 = 32832.
                size_t at = static_cast<size_t>((cell / 32 * SIDE + y) * PICTURE + cell % 32 * SIDE + x);
                // The colour fills the whole cell and only the opacity has the shape, so a fading
                // edge does not darken towards black.
                colourPixels[at] = 0xFF000000 | kind.colour;
                opacityPixels[at] = 0xFF000000 | toUint32(solid * 255) * 0x010101;
            }
        // The local bitmap hides the member of the same name, hence the this.
        colour = studio.texture(colours), this->opacity = studio.texture(opacity);
    }
    Ref<ParticleAtlas> atlas(int first, int count = 1, double rate = 1, bool loop = false) const {
        return make<ParticleAtlas>(colour, opacity, 32, 32, first, count, rate, loop);
    }
    Ref<TextureRef> colour, opacity;
};

// Each prototype holds the look of one kind of particle over its life. The key at 0 calls burst
// for smoke, fire, glow and blast; those at frames 2, 5 and 8 call fragments for debris and
// sparks. Both take their places from the offsets drawn once in the constructor, scaled by the age
// they are given.
struct Explosion : ParticleEffect {
    using Factor = DrawData::Factor;
    using Kinds = std::vector<Ref<ParticlePrototype>>;
    static constexpr double FT = 1.0 / 30;
    static constexpr int LEVEL = 2;

    /// Keys: frame, scale, red, green, blue, alpha.
    static Ref<ParticlePrototype> kind(double size, const Ref<ParticleAtlas>& atlas, Factor destination,
                                       std::initializer_list<std::array<double, 6>> keys) {
        std::vector<ParticlePrototype::Key> all;
        // Frames become seconds, so frame 48 is 1.6 s, and the one scale serves both width and
        // height.
        for (const std::array<double, 6>& k : keys) all.push_back({k[0] * FT, 0, k[1], k[1], k[2], k[3], k[4], k[5]});
        return make<ParticlePrototype>(size, size, atlas, atlas->count > 1, Factor::sourceAlpha, destination, all);
    }
    explicit Explosion(const SpotTextures& spots) {
        // With one, the particle's light is added to what lies behind it; with oneMinusSourceAlpha
        // it hides that in proportion to its alpha.
        constexpr Factor adds = Factor::one, covers = Factor::oneMinusSourceAlpha;
        smoke = kind(420, spots.atlas(0, 8, 12, true), covers,
                     {{0, 0.4, 0.55, 0.5, 0.5, 0},
                      {2, 0.7, 0.5, 0.55, 0.5, 0.2},
                      {4, 0.9, 0.55, 0.5, 0.5, 0.3},
                      {6, 1, 0.5, 0.55, 0.5, 0.4},
                      {48, 1.8, 0, 0, 0, 0}});
        fire = kind(400, spots.atlas(56, 8, 12, true), adds,
                    {{0, 0.4, 1, 1, 1, 0}, {3, 0.85, 1, 1, 1, 0.85}, {6, 1, 1, 1, 1, 1}, {24, 1, 0, 0, 0, 0}});
        glow = kind(512, spots.atlas(34), adds, {{0, 0.6, 1, 1, 1, 0.4}, {3, 1, 1, 1, 1, 0.45}, {15, 1, 1, 1, 1, 0}});
        spark = kind(18, spots.atlas(35), adds, {{0, 1, 1, 1, 1, 1}, {18, 0.4, 1, 1, 0.5, 0.5}});
        fragment = kind(18, spots.atlas(41), covers, {{0, 1, 0.5, 0.35, 0.15, 1}, {15, 0.5, 0.15, 0.15, 0.15, 0.8}});
        blast = kind(768, spots.atlas(80, 8, 24), adds,
                     {{0, 1, 1, 1, 1, 1}, {2, 1, 1, 1, 1, 1}, {5, 1, 1, 1, 1, 0.75}, {15, 1, 1, 1, 1, 0}});
        for (int i = 0; i < 50; ++i) {
            double angle = random() * 6.18, radius = 15 + random() * 10;
            // Directions lie 15 to 25 from the axis and point upwards, as the last factor is never
            // negative.
            offsets.push_back({radius * std::cos(angle), radius * std::sin(angle), radius * (0.5 + random() * 0.5)});
        }
        addKey(0, [this](double, double age) { burst(age); });
        for (int frame : {2, 5, 8}) addKey(frame * FT, [this](double time, double age) { fragments(time, age); });
        // The last key, at frame 8, makes only fragments and sparks, whose looks end sooner than
        // smoke's, so this outlasts everything. Taking smoke's life as its last key, frame 48, it
        // comes to 56 frames, about 1.87 s.
        life = lastKeyTime() + smoke->life();
    }
    Vector3 offset(double scale, double rise, bool mayFall = false) {
        // The index needs random() to stay below 1; at 1 it would be 50, one past the end.
        Vector3 found = offsets[static_cast<size_t>(random() * 50)];
        // About half of those that may fall get a small downward part instead: a height of 20
        // becomes -2 to -4.
        if (mayFall && random() < 0.5) found.z *= -(0.1 + random() * 0.1);
        return found * scale + Vector3{0, 0, rise};
    }
    void burst(double age) {
        for (int i = 0; i < LEVEL + 3; ++i) {
            smoke->create(*this, age, offset(age * 4, 125), 0, 1, 1, 1, random() * 8);
            fire->create(*this, age, offset(age * 10, 125), 0, 1, 1, 1, random() * 8);
        }
        glow->create(*this, age, {0, 0, 125}, 0, 0.75, 0.75);
        blast->create(*this, age, {0, 0, 175});
    }
    void fragments(double time, double age) {
        // The starting height grows with time. For time 0.2 and age 0.2 it is 2 + 60 + 30 = 92;
        // the fall then takes 750 * 0.04 = 30 from fragments but only 200 * 0.04 = 8 from sparks.
        double rise = 10 * age + 60 + 150 * time;
        for (int i = 0; i < 8 + 3 * LEVEL; ++i) {
            Vector3 at = offset(age * 30, rise - 750 * age * age, true);
            double size = 0.6 + random() * 0.8;
            fragment->create(*this, age, at, 0, size, size);
        }
        for (int i = 0; i < 4 + 2 * LEVEL; ++i) {
            Vector3 at = offset(age * 50, rise - 200 * age * age, true);
            double size = 0.4 + random() * 0.5;
            spark->create(*this, age, at, 0, size, size);
        }
    }
    Ref<ParticlePrototype> smoke, fire, glow, spark, fragment, blast;
    std::vector<Vector3> offsets;
};

TEST(Effects, ExplosionsShowFireAndDisappear) {
    StepClock clock;
    Yard yard;
    SpotTextures spots(yard);
    ParticleSystem& system = ParticleSystem::instance();
    yard.scene->addChild(Ref(&system));
    // Taken with the particle system already in the scene but before an effect is added, to
    // compare with the end.
    Bitmap before = yard.shoot();
    for (double x : {-150.0, 250.0}) {
        Ref<Explosion> explosion = make<Explosion>(spots);
        explosion->setPosition({x, 200 + x, 0});
        system.add(explosion);
        // Advancing inside the loop makes the first explosion 400 ms old and the second 200 ms at
        // the next picture. The pixel checked there belongs to the second, which stands past the
        // end of the wall.
        clock.advance(200);
    }
    Bitmap fire = yard.shoot("explosion-200");
    EXPECT_GT(fire.pixel(265, 145) >> 8 & 0xFFFF, 0xF0F0); // red and green
    clock.advance(300);
    yard.shoot("explosion-500");
    clock.advance(500);
    yard.shoot("explosion-1000");
    // The explosions are now 2300 and 2100 ms old, both beyond their life, so the picture must be
    // the empty yard again.
    clock.advance(1100);
    EXPECT_EQ(rows(yard.shoot()), rows(before));
}
