/*
 * Renders small scenes and compares the pixels with expected ones, from projection and depth to
 * masks, materials, sprites and damaged frames. Most scenes use an orthographic camera with one
 * unit to a pixel, so that expected rows can be worked out by hand. Shown puts a single piece into
 * the draw list and leaves its fields open to the test, which reaches settings such as sky or
 * stencil directly. Drawing goes through Studio, and a picture's blue of 0 comes back as 1, which
 * keeps black pictures apart from the ground.
 */
#include "Studio.h"

#include "platform/core/Errors.h"
#include "platform/scene/DrawList.h"
#include "platform/scene/Lights.h"
#include "platform/scene/Skin.h"

#include <gmock/gmock.h>

#include <numbers>

using DrawData::Form;
using DrawData::Stencil;

namespace {

// GROUND is what the view shows where nothing is drawn.
constexpr uint32_t GROUND = 0xFF000000, RED = 0xFFFF0000, GREEN = 0xFF00FF00, WHITE = 0xFFFFFFFF;

/// Adds one piece as it is.
struct Shown : Node3D {
    Shown(Ref<Geometry> shape, Ref<Material> coat) : geometry(std::move(shape)), material(std::move(coat)) {
        // The piece has only a plain pointer, so the member above has to hold the geometry as long
        // as the piece is in use. It is taken from the member because the argument has already
        // been moved from.
        piece.geometry = geometry.get();
    }
    Ref<Geometry> geometry;
    Ref<Material> material;
    DrawList::Piece piece;
    bool inHand = false;

protected:
    void draw(DrawList& list, const Transform& toWorld) override {
        // This mark is set on the list and not on the piece, and before the piece is added.
        if (inHand) list.setInHand();
        // Place and centre are set anew at each drawing, so a test may still move or turn the node
        // after adding it.
        piece.place = toWorld;
        piece.centre = toWorld.place();
        list.add(*material, piece);
    }
};

/// One unit is one pixel; x runs to the right, z up.
struct Flat : Studio {
    Flat(int width, int height) : Studio(width, height) {
        camera->orthographic = true;
        // The camera looks along y from -100, so a smaller y is nearer to it.
        camera->y = -100;
        camera->lookAt(0, 0, 0);
    }
    // Depth becomes the node's y: negative values lie before the plane through the origin,
    // positive ones behind it.
    Ref<Shown> show(const Ref<Material>& material, double width, double height, double x = 0, double depth = 0) {
        return add(make<Shown>(quadOf(width, height), material), x, depth);
    }
};

} // namespace

TEST(View3D, DrawsAScene) {
    Studio studio;
    studio.camera->x = 60, studio.camera->y = -300, studio.camera->z = 120;
    studio.camera->lookAt(0, 0, 0);
    Ref<Mesh> box = studio.add(make<Mesh>(boxOf(100)), -40);
    box->setMaterial(Material::vertexLit(studio.texture(chequered(4, 0xFFFFFFFF, 0xFF3060C0)), Material::BODY));
    box->rotationZ = 0.5;
    Ref<Mesh> quad = studio.add(make<Mesh>(quadOf(120, 80)), 60, -60);
    quad->setMaterial(Material::textured(studio.texture(chequered(6, 0xFFC02020, 0x00000000)), {}, 0.7));
    studio.add(make<AmbientLight>(0xFFFFFF, 0.4));
    Ref<DirectionalLight> sun = studio.add(make<DirectionalLight>(0xFFFFFF, 0.8));
    sun->lookAt(-1, 1, -1.5);
    std::string before = rows(studio.shoot("first"));
    EXPECT_THAT(before, testing::HasSubstr("ff"));

    // The context is gone until the loop turns, and a shot in between gives an untouched bitmap.
    GpuDevice::instance().lose();
    EXPECT_EQ(rows(studio.shoot()), rows(Bitmap(400, 300))); // there is no context
    // This one turn has to bring back the context and what was uploaded to it; the test itself
    // renews nothing.
    EventLoop::current().turn();
    EXPECT_EQ(rows(studio.shoot()), before);
}

TEST(View3D, DrawsAPointWhereTheHudMarksIt) {
    struct Case {
        int width, height;
        double fov;
        Vector3 camera, lookAt, point;
    };
    for (const Case& c : {Case{400, 300, std::numbers::pi / 2, {0, -500, 0}, {0, 0, 0}, {120, 0, 90}},
                          {640, 200, 1.1, {300, 200, 150}, {0, 0, 0}, {20, -60, 30}},
                          {200, 500, 2.0, {-900, 10, 400}, {0, 100, 0}, {100, -300, -200}}}) {
        Studio studio(c.width, c.height);
        Camera& camera = *studio.camera;
        camera.fov = c.fov;
        camera.x = c.camera.x, camera.y = c.camera.y, camera.z = c.camera.z;
        camera.lookAt(c.lookAt.x, c.lookAt.y, c.lookAt.z);
        studio.add(make<Mesh>(boxOf(8)), c.point.x, c.point.y, c.point.z)->setMaterial(Material::filled(0xFFFFFF));

        double halfWidth = c.width / 2.0, halfHeight = c.height / 2.0;
        // The field of view spans the diagonal, not the width. For 400 by 300 and a right angle, f
        // is 250 / tan(45°) = 250; the first point, 120 to the right and 90 up at a depth of 500,
        // then belongs at column 200 + 60 = 260 and row 150 - 45 = 105.
        double f = std::sqrt(halfWidth * halfWidth + halfHeight * halfHeight) / std::tan(c.fov / 2);
        Vector3 seen = camera.globalToLocal(c.point);
        Bitmap picture = studio.shoot();
        double x = 0, y = 0, count = 0;
        // The mean of the covered pixels stands for the box's middle. Half a pixel is added
        // because a pixel's centre, not its corner, is what counts.
        for (int row = 0; row < c.height; ++row)
            for (int column = 0; column < c.width; ++column)
                if (picture.pixel(column, row) != GROUND) x += column + 0.5, y += row + 0.5, ++count;
        ASSERT_GT(count, 0) << c.width;
        EXPECT_NEAR(x / count, seen.x * f / seen.z + halfWidth, 0.6) << c.width;
        EXPECT_NEAR(y / count, seen.y * f / seen.z + halfHeight, 0.6) << c.width;
    }
}

TEST(View3D, PicturesStandUpright) {
    Flat flat(2, 2);
    // Four different colours, one to a pixel, would show a flip or a swap along either axis.
    flat.show(Material::textured(flat.texture(bitmapOf(2, {RED, GREEN, 0xFF0000FF, WHITE}))), 2, 2);
    EXPECT_EQ(rows(flat.shoot()), "ffff0001 ff00ff01\nff0000ff ffffffff\n");
}

TEST(View3D, ScissorRectangleEndsWithTheNextPreparation) {
    Flat flat(3, 1);
    flat.show(Material::filled(0xFFFFFF), 9, 9);
    Ref<ByteArray> frame = flat.write();
    flat.view->decodeToRender(*frame); // nothing: the position is at the end
    frame->setPosition(0);
    flat.view->decodeToRender(*frame);
    // Preparing comes first here, since it lifts the rectangle that is set next; after that only
    // column 1 is rendered.
    flat.view->renderPrepare(flat.stage);
    flat.stage.context()->setScissorRectangle(1, 0, 1, 1);
    flat.view->render();
    // One column wider than the view: the last one must stay untouched, as 00000000.
    Bitmap picture(4, 1);
    flat.view->copyTo(picture);
    EXPECT_EQ(rows(picture), "ff000000 ffffffff ff000000 00000000\n");
    // The shot prepares again, so the rectangle no longer holds.
    EXPECT_EQ(rows(flat.shoot()), "ffffffff ffffffff ffffffff\n");
}

TEST(View3D, PicturesRepeatOnlyWherePlacesLieOutside) {
    Flat flat(8, 2);
    Ref<Shown> shown = flat.show(Material::textured(flat.texture(bitmapOf(2, {RED, GREEN, RED, GREEN}))), 8, 2);
    std::string edges = rows(flat.shoot());
    // Two texels are stretched over 8 pixels. The first two centres lie at 0.125 and 0.375 texels,
    // before the first texel's centre at 0.5, so a repeating picture would mix in green from the
    // other edge.
    EXPECT_TRUE(edges.starts_with("ffff0001 ffff0001 ")) << edges;
    Ref<VertexData> places = shown->geometry->stream(VertexInput3D::uv);
    // Every second number is a u. Running to 4 instead of 1, it gives each pixel one texel, and
    // the colours have to alternate.
    for (size_t i = 0; i < places->numbers.size(); i += 2) places->numbers[i] *= 4;
    shown->geometry->markChanged(places);
    EXPECT_TRUE(rows(flat.shoot()).starts_with("ffff0001 ff00ff01 ffff0001 ff00ff01 "));
}

TEST(View3D, CoversByDepthAndSlice) {
    struct Case {
        const char* what;
        double depth; // behind the wall
        std::function<void(Shown&)> change;
        uint32_t seen;
    };
    const uint32_t wall = 0xFF808080, thing = 0xFFFF0001;
    // The wall stands at depth 0 and faces the camera. Being in hand or on top wins even from
    // behind it, and sky loses even from before it. An effect wins at equal depth. Half a turn
    // shows the back, which is seen only when two-sided, whereas a negative scale mirrors the
    // shape without hiding it.
    for (const Case& c : std::initializer_list<Case>{
             {"before", -5, [](Shown&) {}, thing},
             {"behind", 5, [](Shown&) {}, wall},
             {"in hand", 5, [](Shown& s) { s.inHand = true; }, thing},
             {"on top", 5, [](Shown& s) { s.piece.onTop = true; }, thing},
             {"sky", -5, [](Shown& s) { s.piece.sky = true; }, wall},
             {"on the wall", 0, [](Shown& s) { s.material->kind = Material::EFFECT; }, thing},
             {"from behind", -5, [](Shown& s) { s.rotationZ = std::numbers::pi; }, wall},
             {"two-sided", -5, [](Shown& s) { s.rotationZ = std::numbers::pi, s.piece.twoSided = true; }, thing},
             {"mirrored", -5, [](Shown& s) { s.scaleX = -1; }, thing},
         }) {
        Flat flat(1, 1);
        // The thing is added before the wall, so that being added later cannot be what puts it on
        // top.
        Ref<Shown> shown = flat.show(Material::textured(flat.plain(RED)), 4, 4, 0, c.depth);
        c.change(*shown);
        flat.show(Material::textured(flat.plain(wall)), 8, 8);
        EXPECT_EQ(flat.shoot().pixel(0, 0), c.seen) << c.what;
    }
}

TEST(View3D, DecalsStayOnFarWalls) {
    for (double far : {4500, 7000, 12000})
        for (double turn : {0.1, 0.7, 1.2}) {
            Studio studio(60, 60);
            // The angle shrinks as the distance grows, so about 100 units are seen across the
            // diagonal each time. Even turned by 1.2, the decal is still some 326 units wide and
            // fills the view.
            studio.camera->fov = 100 / far; // a telescope
            studio.camera->y = -far;
            studio.camera->lookAt(0, 0, 0);
            Ref<Node3D> wall = studio.add(make<Node3D>());
            wall->rotationZ = turn;
            Ref<Mesh> front = make<Mesh>(quadOf(7000, 3000)), decal = make<Mesh>(quadOf(900, 900));
            // The decal lies one unit before the wall. The wall's middle is moved so that the two
            // quads share no corners and their depths are interpolated from different ones, yet it
            // still reaches from -2266 to 4734 in x.
            front->x = 1234, front->z = 321, decal->y = -1;
            front->setMaterial(Material::filled(0xFFFFFF));
            decal->setMaterial(Material::textured(studio.plain(RED), {}, 1, Material::EFFECT));
            wall->addChild(front), wall->addChild(decal);
            Bitmap picture = studio.shoot();
            // 60 by 60 pixels: not one of them may show the wall.
            EXPECT_EQ(std::ranges::count(picture.pixels(), 0xFFFF0001), 3600) << far << ' ' << turn;
        }
}

TEST(View3D, PaintShowsWhereAMaskIs) {
    Flat flat(4, 1);
    flat.show(Material::textured(flat.plain(WHITE)), 4, 4);
    flat.show(Material::textured(flat.plain(RED)), 4, 4)->piece.stencil = Stencil::masked;
    // This mask covers columns 0 and 1, and only there does the red paint appear. The mask's own
    // green is never seen, and the paint was added before the mask, so the order of adding must
    // not matter.
    flat.show(Material::textured(flat.plain(GREEN)), 2, 4, -1)->piece.stencil = Stencil::mask;
    // Would cover columns 2 and 3, but the wall hides it, so it marks nothing.
    flat.show(Material::textured(flat.plain(GREEN)), 2, 4, 1, 9)->piece.stencil = Stencil::mask; // behind the wall
    EXPECT_EQ(rows(flat.shoot()), "ffff0001 ffff0001 ffffffff ffffffff\n");
}

TEST(View3D, EachMaterialHasTheExpectedColour) {
    struct Case {
        const char* what;
        std::function<Ref<Material>(Studio&)> material;
        std::function<void(Flat&, Shown&)> change;
        uint32_t seen;
    };
    auto grey = [](Studio& s) { return Material::textured(s.plain(0xFF808080)); };
    // Light scales the grey 0x80. The ambient case has 0.5 * 1.5 = 0.75, giving red 0x60 and, with
    // the light's green at half, 0x30. The omni light fades from 10 to 30: at a distance of 20
    // half is left, 0x40, and at 40 nothing. A directional light counts only when it shines onto
    // the front.
    auto lit = [](Studio& s) { return Material::vertexLit(s.plain(0xFF808080), Material::BODY); };
    auto none = [](Flat&, Shown&) {};
    // A picture's own alpha shows only together with an opacity below 1: 0x80 at 0.5 leaves a
    // quarter of the red, 0x40. A light map multiplies, so 0x80 with 0x80 gives 0x40, and one
    // without a picture counts as white. The filters multiply first and then add: green 0x80 * 0.5
    // = 0x40, blue 0 + 0.25 = 0x40.
    for (const Case& c : std::initializer_list<Case>{
             {"black is no ground", [](Studio& s) { return Material::textured(s.plain(GROUND)); }, none, 0xFF000001},
             {"without a picture", [](Studio& s) { return Material::textured(s.texture(Bitmap())); }, none, GROUND},
             {"fill", [](Studio&) { return Material::filled(0x204060, 0.5); }, none, 0xFF102030},
             {"alpha", [](Studio& s) { return Material::textured(s.plain(0x80FF0000)); }, none, RED | 1},
             {"alpha blended", [](Studio& s) { return Material::textured(s.plain(0x80FF0000), {}, 0.5); }, none,
              0xFF400000},
             {"opacity map", [](Studio& s) { return Material::textured(s.plain(RED), s.plain(0xFF400000)); }, none,
              0xFF400000},
             {"filters", grey,
              [](Flat&, Shown& s) { s.material->multiply = {1, 0.5, 0, 1}, s.material->add = {0, 0, 0.25, 0}; },
              0xFF804040},
             {"light map", [](Studio& s) { return Material::lightMapped(s.plain(0xFF808080), s.plain(0xFF8000FF)); },
              none, 0xFF400080},
             {"light map without a picture",
              [](Studio& s) { return Material::lightMapped(s.plain(0xFF808080), s.texture(Bitmap())); }, none,
              0xFF808080},
             {"no light", lit, none, 0xFF000001},
             {"ambient", lit,
              [](Flat& f, Shown& s) { f.add(make<AmbientLight>(0xFF8000, 0.5)), s.piece.ambient = 1.5; }, 0xFF603001},
             {"directional", lit,
              [](Flat& f, Shown&) { f.add(make<DirectionalLight>(0xFFFFFF, 1.0))->lookAt(0, 1, 0); }, 0xFF808080},
             {"from behind", lit,
              [](Flat& f, Shown&) { f.add(make<DirectionalLight>(0xFFFFFF, 1.0))->lookAt(0, -1, 0); }, 0xFF000001},
             {"omni half-way", lit, [](Flat& f, Shown&) { f.add(make<OmniLight>(0xFFFFFF, 10, 30), 0, -20); },
              0xFF404040},
             {"omni out of reach", lit, [](Flat& f, Shown&) { f.add(make<OmniLight>(0xFFFFFF, 10, 30), 0, -40); },
              0xFF000001},
         }) {
        Flat flat(1, 1);
        Ref<Shown> shown = flat.show(c.material(flat), 2, 2);
        c.change(flat, *shown);
        uint32_t seen = flat.shoot().pixel(0, 0);
        // Compared channel by channel to allow for rounding: one step of red is already 0x10000 in
        // the whole number.
        for (int shift : {0, 8, 16, 24})
            EXPECT_NEAR(seen >> shift & 0xFF, c.seen >> shift & 0xFF, 1) << c.what << std::hex << ' ' << seen;
    }
}

TEST(View3D, DrawsSpritesAndStrips) {
    Flat flat(4, 2);
    Ref<TextureRef> picture = flat.texture(bitmapOf(2, {RED, GREEN, WHITE, 0xFF8000FF}));
    Ref<Shown> sprites = flat.show(Material::textured(picture), 1, 1);
    // Four vectors make a sprite. The first one fills columns 0 and 1; the second has its middle
    // at 1.5 and half the width, so it fills column 3 and leaves column 2 to the ground. Its part
    // of the picture is the upper right texel, green, which the last vector halves to 0x80.
    std::vector<DrawList::Vector4> items{
        {-1, 0, 50, 0},  {1, 0, 0, 1},   {0, 0, 1, 1},     {1, 1, 1, 1},    // left: all of it
        {1.5, 0, 50, 0}, {0.5, 0, 0, 1}, {0.5, 0, 1, 0.5}, {1, 0.5, 1, 1}}; // a part
    sprites->piece.form = Form::sprites, sprites->piece.items = items;
    EXPECT_EQ(rows(flat.shoot()), "ffff0001 ff00ff01 ff000000 ff008001\nffffffff ff8000ff ff000000 ff008001\n");

    // Four corners for one strip, with the picture smoothed across it. In column 1, u is 1.5 / 4 =
    // 0.375, or 0.75 texels: a quarter of the way from red's centre to green's, hence 0xBF of red
    // and 0x40 of green.
    std::vector<DrawList::Vector4> strip{{-2, -1, 50, 0}, {-2, 1, 50, 1}, {2, -1, 50, 1}, {2, 1, 50, 1}};
    sprites->piece.form = Form::strip, sprites->piece.items = strip; // u runs to the right, v down
    EXPECT_EQ(rows(flat.shoot()), "ffff0001 ffbf4001 ff40bf01 ff00ff01\nffffffff ffdfbfff ffa040ff ff8000ff\n");
}

TEST(View3D, PreviewsOfManySizesShareThePictures) {
    Studio studio(30, 30);
    studio.add(make<Mesh>(boxOf(20)), 5, 5, 40)->setMaterial(Material::filled(0x80FF00));
    std::map<std::pair<int, int>, std::string> known;
    for (int round = 0; round < 3; ++round) {
        for (auto size : {std::pair{30, 30}, {12, 40}, {50, 20}, {30, 30}}) {
            // View and camera must get the same size; the studio sets them together only in its
            // constructor.
            std::tie(studio.view->width, studio.view->height) = size;
            studio.camera->viewWidth = size.first, studio.camera->viewHeight = size.second;
            std::string picture = rows(studio.shoot());
            // emplace() keeps a picture that is already known for this size, so the first shot is
            // compared with itself and later ones with that first one.
            EXPECT_EQ(known.emplace(size, picture).first->second, picture) << round << ' ' << size.first;
            studio.view->present();
            studio.stage.context()->clear();
        }
        // The widths are 80, 40 and 0 in the three rounds; the previews after each must come out
        // as before.
        studio.stage.context()->configureBackBuffer(80 - round * 40, 60); // as a battle does, at last without width
        studio.stage.context()->present();
    }
}

TEST(View3D, ReadsDrawDataFromAnything) {
    Studio studio(8, 8);
    studio.add(make<Mesh>(boxOf(10)), 0, 0, 50)->setMaterial(Material::filled(0xFFFFFF));
    Ref<ByteArray> frame = studio.write();
    std::string whole = rows(studio.draw(*frame));
    EXPECT_EQ(frame->position(), frame->length());
    EXPECT_THAT(whole, testing::HasSubstr("ffffffff"));
    std::string nothing = rows(Bitmap(8, 8, false));

    // Each shorter length is tried. With fewer than two bytes nothing is drawn and nothing thrown;
    // from two on the frame is refused. Either way the position stays at the start.
    for (uint32_t length = 0; length < frame->length(); ++length) {
        Ref<ByteArray> cut = make<ByteArray>(frame->view().first(length));
        if (length < 2) EXPECT_EQ(rows(studio.draw(*cut)), nothing);
        else EXPECT_THROW(studio.draw(*cut), RangeError) << length;
        EXPECT_EQ(cut->position(), 0u);
    }
    // Other wrong bytes must neither throw nor stop the reading: the frame is still consumed to
    // its end, whatever the picture shows.
    for (uint32_t i = 0; i < frame->length(); ++i) // one byte wrong; the tag and the length are checked above
        for (uint8_t byte : {0x00, 0x7F, 0xFF}) {
            if (i < 2 || (i >= 4 && i < 8)) continue;
            // A copy for each byte, so that the damage does not add up and the frame is whole for
            // the last check.
            Ref<ByteArray> broken = frame->clone();
            broken->setAt(i, byte);
            studio.draw(*broken);
            EXPECT_EQ(broken->position(), broken->length());
        }
    ByteArray last(std::string_view("12345678ssse"));
    // Only four bytes remain from here. They are left unread, with the position where it was.
    last.setPosition(8);
    studio.view->decodeToRender(last);
    EXPECT_EQ(last.position(), 8u);
    // The good frame comes out as at first, so nothing of the damaged ones has stayed in the view.
    EXPECT_EQ(rows(studio.draw(*frame)), whole);
}
