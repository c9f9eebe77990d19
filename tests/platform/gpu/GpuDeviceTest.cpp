/*
 * Paints quads and triangles through the one GpuDevice and compares the pixels read back, written
 * as AARRGGBB with the colour not multiplied by alpha. Quads gathers what is added and sends it in
 * batches; a Quads::Into picks the target for as long as it lives and starts without the clip or
 * mask of an earlier one. Triangles go to the device directly, as a DrawCall. Later tests take the
 * device away and expect the same pictures afterwards.
 */
#include "platform/gpu/GpuDevice.h"

#include "platform/gpu/Buffer.h"
#include "platform/gpu/DrawCall.h"
#include "platform/gpu/Program.h"
#include "platform/gpu/Quads.h"
#include "platform/gpu/Texture.h"

#include "Pictures.h"

#include <gmock/gmock.h>

#include <cstring>
#include <numbers>

namespace {

constexpr uint32_t RED = 0xFFFF0000, GREEN = 0xFF00FF00, BLUE = 0xFF0000FF, WHITE = 0xFFFFFFFF;

class GpuDeviceTest : public testing::Test {
protected:
    GpuDevice& gpu = GpuDevice::instance();
    Quads& quads = gpu.quads();
    // Without smoothing each pixel of a texture keeps its exact colour, which the comparisons
    // need. The texture below is made with it, so it has to be declared first.
    Sampling hard{.smooth = false};
    Ref<Texture> four = make<Texture>(bitmapOf(2, {RED, GREEN, BLUE, WHITE}), hard);
};

template <class T>
std::vector<uint8_t> bytesOf(std::vector<T> values) {
    std::vector<uint8_t> bytes(values.size() * sizeof(T));
    std::memcpy(bytes.data(), values.data(), bytes.size());
    return bytes;
}

} // namespace

TEST_F(GpuDeviceTest, PaintsQuads) {
    struct Case {
        const char* what;
        std::function<void()> paint;
        std::string result; // 3 by 2 pixels
    };
    Quad whole = Quad::of({0, 0, 2, 2});
    Ref<Texture> half = make<Texture>(bitmapOf(2, {0x80FFFFFF, 0x80FFFFFF, 0, 0}), hard);
    Ref<Target> painted = make<Target>(2, 2);
    painted->resize(2, 2);
    // The painting is kept as a function because it may run only once an Into has chosen the
    // target. In the quarter turn x becomes 2 - y and y becomes x, so red moves from the top left
    // to the top right.
    for (const Case& c : std::vector<Case>{
             {"the top left of a texture is at the top left", [&] { quads.add(four, whole); },
              "ffff0000 ff00ff00 00000000\nff0000ff ffffffff 00000000\n"},
             {"moved", [&] { quads.add(four, whole, Matrix{1, 0, 0, 1, 1, 0}); },
              "00000000 ffff0000 ff00ff00\n00000000 ff0000ff ffffffff\n"},
             {"a quarter turn clockwise", [&] { quads.add(four, whole, Matrix{0, 1, -1, 0, 2, 0}); },
              "ff0000ff ffff0000 00000000\nffffffff ff00ff00 00000000\n"},
             {"a part of the texture", [&] { quads.add(four, Quad::of({0, 0, 1, 2}, {0.5, 0, 0.5, 1})); },
              "ff00ff00 00000000 00000000\nffffffff 00000000 00000000\n"},
             {"tinted and half transparent", [&] { quads.add(four, whole, {}, Tint::of(0xFFFF00, 128 / 255.0)); },
              "80ff0000 8000ff00 00000000\n80000000 80ffff00 00000000\n"},
             {"one colour without a texture", [&] { quads.add({}, whole, {}, Tint::of(0x123456)); },
              "ff123456 ff123456 00000000\nff123456 ff123456 00000000\n"},
             {"added light",
              [&] {
                  quads.add(four, whole);
                  quads.setBlend(Blend::add);
                  quads.add({}, whole, {}, Tint::of(0x0000FF));
              },
              "ffff00ff ff00ffff 00000000\nff0000ff ffffffff 00000000\n"},
             {"clipped",
              [&] {
                  // The upper edge at 0.9 is rounded to 1, which leaves only the lower row. A clip
                  // of no size shuts everything out, and it applies to quads added after it, not
                  // to those before.
                  quads.setClip(Rect{1, 0.9, 5, 5});
                  quads.add(four, whole);
                  quads.setClip(Rect{0, 0, 0, 0});
                  quads.add(four, whole);
              },
              "00000000 00000000 00000000\n00000000 ffffffff 00000000\n"},
             {"masked",
              [&] {
                  // The matrix takes the unit square, not the texture's pixels, to its place: a
                  // scale of 2 and a shift of 1 cover x from 1 to 3 and y from 0 to 2. The upper
                  // half of the mask is therefore one row high.
                  quads.setMask({half, Matrix{2, 0, 0, 2, 1, 0}});
                  quads.add({}, Quad::of({0, 0, 3, 2}), {}, Tint::of(0xFF0000));
              },
              "00000000 80ff0000 80ff0000\n00000000 00000000 00000000\n"},
             {"red and blue exchanged, with half the alpha",
              [&] {
                  // Four rows of five give the new red, green, blue and alpha, each from the four
                  // old values and an amount to add. Red thus becomes blue, green gains 50, which
                  // is 32 in the result, and sums above 255 stay at 255.
                  quads.setEffect(QuadEffect::colours({0, 0, 1, 0, 0, 0, 1, 0, 0, 50, 1, 0, 0, 0, 0, 0, 0, 0, 0.5, 0}));
                  quads.add(four, whole);
              },
              "800032ff 8000ff00 00000000\n80ff3200 80ffffff 00000000\n"},
         }) {
        Ref<Target> target = make<Target>(3, 2);
        Quads::Into into(quads, target);
        c.paint();
        EXPECT_EQ(rows(*target), c.result) << c.what;
    }
}

TEST_F(GpuDeviceTest, EndsABatchOnlyWhereSomethingChanges) {
    Ref<Texture> other = make<Texture>(2, 2);
    Ref<Target> target = make<Target>(4, 4);
    Quad quad = Quad::of({0, 0, 1, 1});
    Quads::Into into(quads, target);
    int before = quads.batches();
    // A clip that is set and lifted again before the next quad must not end the batch, and quads
    // without a texture must fit into a batch with one. Two different textures in turn do end it,
    // so the four quads further down make four batches.
    for (int i = 0; i < 1000; ++i) {
        quads.setClip(Rect{0, 0, 4, 4});
        quads.setClip({});
        quads.add(i % 2 ? four : Ref<Texture>(), quad, Matrix{1, 0, 0, 1, i % 4 * 1.0, 0});
    }
    quads.flush();
    EXPECT_EQ(quads.batches() - before, 1);
    for (int i = 0; i < 4; ++i) quads.add(i % 2 ? four : other, quad);
    quads.flush();
    EXPECT_EQ(quads.batches() - before, 5);
    quads.add(four, std::vector<Quad>(20000, quad));
    quads.flush();
    EXPECT_EQ(quads.batches() - before, 8); // as many as 16 bits count
}

TEST_F(GpuDeviceTest, PaintsIntoATargetAndThenWithIt) {
    Ref<Target> outer = make<Target>(3, 2), inner = make<Target>(5, 5);
    inner->resize(2, 2); // a part of the storage
    Quads::Into into(quads, outer);
    quads.setClip(Rect{0, 0, 2, 2});
    quads.add({}, Quad::of({0, 0, 3, 2}), {}, Tint::of(0x101010));
    {
        // The inner target has to be finished before its texture is used, hence the scope.
        // Afterwards painting goes on into the outer one with its clip still set, so the quad at x
        // = 1 shows one column only.
        Quads::Into deeper(quads, inner);
        quads.add(four, Quad::of({0, 0, 2, 2}));
    }
    quads.add(inner->texture(), Quad::of({1, 0, 2, 2}));
    std::string result = "ff101010 ffff0000 00000000\nff101010 ff0000ff 00000000\n";
    EXPECT_EQ(rows(*outer), result);

    // The same as a mask, and through an effect that looks one pixel further down.
    outer->clear();
    // Unscaled, the unit square of the mask covers just the pixel at the top left. There the
    // effect looks one row down and finds blue.
    quads.setMask({inner->texture(), Matrix{1, 0, 0, 1, 0, 0}});
    static constexpr const char* below =
        "vec4 paint(vec2 uv, vec4 tint) { return look(uv + vec2(0.0, pixel.y)) * tint; }";
    quads.setEffect({Program::forQuads(below), {}});
    quads.add(inner->texture(), Quad::of({0, 0, 2, 2}));
    EXPECT_EQ(rows(*outer), "ff0000ff 00000000 00000000\n00000000 00000000 00000000\n");
}

TEST_F(GpuDeviceTest, TakesNewPixelsForAPart) {
    Ref<Texture> page = make<Texture>(3, 2, hard);
    Ref<Target> target = make<Target>(3, 2);
    auto painted = [&] {
        target->clear();
        Quads::Into into(quads, target);
        quads.add(page, Quad::of({0, 0, 3, 2}));
        return rows(*target);
    };
    EXPECT_EQ(painted(), "00000000 00000000 00000000\n00000000 00000000 00000000\n");
    // The picture starts at x = 2 and one row above the page, so of its four pixels only BLUE
    // falls inside, at (2, 0).
    page->update(bitmapOf(2, {RED, GREEN, BLUE, WHITE}), 2, -1); // hangs over two edges
    page->update(bitmapOf(1, {0x80FF0000}), 0, 1);
    EXPECT_EQ(painted(), "00000000 00000000 ff0000ff\n80ff0000 00000000 00000000\n");
    // The view is one pixel wide and two high with rows two apart, so the zeros are skipped. Its
    // colours are already multiplied by alpha: red 0x20 at alpha 0x40 is read back as 80.
    uint32_t drawn[] = {0x40200000, 0, 0xFFFFFFFF, 0};
    page->update(PixelView{drawn, 1, 2, 2}, 1, 0);
    page->clear(2, 0, 5, 5);
    EXPECT_EQ(painted(), "00000000 40800000 00000000\n80ff0000 ffffffff 00000000\n");
}

TEST_F(GpuDeviceTest, BrokenPicturesAreEmpty) {
    Ref<ByteArray> png = pngOf(bitmapOf(2, {RED, GREEN, BLUE, WHITE}));
    EXPECT_FALSE(make<Texture>(png)->empty());
    png->setLength(png->length() / 2);
    for (const Ref<ByteArray>& bytes : {png, make<ByteArray>(std::string_view("rubbish")), Ref<ByteArray>()}) {
        Ref<Texture> texture = make<Texture>(bytes);
        EXPECT_TRUE(texture->empty());
        Ref<Target> target = make<Target>(1, 1);
        Quads::Into into(quads, target);
        // An empty texture paints nothing, whereas no texture at all would paint a solid quad. The
        // update that follows must not give it a size either.
        quads.add(texture, Quad::of({0, 0, 1, 1}));
        texture->update(bitmapOf(1, {RED}));
        EXPECT_EQ(rows(*target), "00000000\n");
    }
}

namespace {

/// A red square at depth 0 before a textured one at 0.5, which it half covers.
struct Scene {
    Ref<Program> program = make<Program>(R"(
        layout(location = 0) in vec3 place;
        layout(location = 1) in vec2 uvIn;
        uniform vec4 shift[2];
        out vec2 uv;
        void main() { uv = uvIn; gl_Position = vec4(place, 1.0) + shift[1]; })",
                                         R"(
        uniform sampler2D texture0;
        in vec2 uv;
        out vec4 colour;
        void main() { colour = texture(texture0, uv); })");
    Ref<Buffer> places = make<Buffer>(Buffer::Kind::vertices, bytesOf<float>({-1, 1, 0, 1, 1, 0, -1, -1, 0, 1, -1, 0}));
    Ref<Buffer> uvs = make<Buffer>(Buffer::Kind::vertices, bytesOf<float>({0, 0, 1, 0, 0, 1, 1, 1}));
    // Both triangles run anticlockwise and so face the front, which is why culling the front
    // leaves nothing.
    Ref<Buffer> indices = make<Buffer>(Buffer::Kind::indices, bytesOf<uint32_t>({0, 2, 1, 1, 2, 3}));
    Ref<Texture> picture, red;

    void draw(Target& target, RasterState state, Texture* texture, std::array<float, 8> shift) {
        program->set("shift", shift);
        VertexInput inputs[] = {{places.get(), 3}, {uvs.get(), 2}};
        GpuDevice::instance().draw({&target, program.get(), inputs, indices.get(), 0, 6, {&texture, 1}, state});
    }
    std::string picturesOf(Target& target, RasterState state = {}) {
        target.clear(0xFF000000);
        // Moved by 1 in a space that is 2 wide, the red square covers the right column alone. It
        // is drawn first, so the picture behind it shows there only if the depth test lets it
        // through.
        draw(target, state, red.get(), {0, 0, 0, 0, 1, 0, 0, 0});
        draw(target, state, picture.get(), {0, 0, 0, 0, 0, 0, 0.5, 0});
        return rows(target);
    }
};

} // namespace

TEST_F(GpuDeviceTest, DrawsTrianglesByTheirState) {
    Scene scene;
    scene.picture = four;
    scene.red = make<Texture>(bitmapOf(1, {RED}), hard);
    Ref<Target> target = make<Target>(2, 2, true);
    std::string covered = "ffff0000 ffff0000\nff0000ff ffff0000\n", none = "ff000000 ff000000\nff000000 ff000000\n";
    EXPECT_EQ(scene.picturesOf(*target), covered);
    EXPECT_EQ(scene.picturesOf(*target, {.depthTest = Compare::always}), "ffff0000 ff00ff00\nff0000ff ffffffff\n");
    EXPECT_EQ(scene.picturesOf(*target, {.cull = Cull::front}), none);
    EXPECT_EQ(scene.picturesOf(*target, {.scissor = Rect{0, 1, 1, 1}}), "ff000000 ff000000\nff0000ff ff000000\n");
    EXPECT_EQ(scene.picturesOf(*target, {.stencilTest = 1}), none);
    // The edge of the red square falls between two columns of pixels, so smoothing has nothing to
    // mix and the picture must stay the same.
    Ref<Target> smooth = make<Target>(2, 2, true, 4);
    EXPECT_EQ(scene.picturesOf(*smooth), covered);

    // Six indices from index 1 on would need a seventh, and the buffer has six.
    DrawCall past{target.get(), scene.program.get(), {}, scene.indices.get(), 1, 6, {}, {}};
    EXPECT_THROW(gpu.draw(past), RangeError);
}

TEST_F(GpuDeviceTest, ComesBackFromItsSourcesAfterALoss) {
    Scene scene;
    Ref<ByteArray> png = pngOf(bitmapOf(2, {RED, GREEN, BLUE, WHITE}));
    scene.picture = make<Texture>(png, hard);
    // The texture has to come back without the caller's bytes, which are emptied here. The red one
    // has no file at all and must keep what update gave it.
    png->clear();
    scene.red = make<Texture>(1, 1);
    scene.red->update(bitmapOf(1, {RED}));
    Ref<Target> target = make<Target>(2, 2, true, 4), flat = make<Target>(2, 2);
    auto picture = [&] {
        std::string all = scene.picturesOf(*target);
        flat->clear();
        Quads::Into into(quads, flat);
        quads.setEffect(QuadEffect::colours({0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 0, 1, 0}));
        quads.add(target->texture(), Quad::of({0, 0, 2, 2}));
        quads.setEffect({});
        quads.add(four, Quad::of({1, 1, 1, 1}));
        return all + rows(*flat);
    };
    std::string before = picture();
    int losses = 0;
    gpu.lost.add([&] { ++losses; });
    // The second loss shows that a recovery keeps what the next one needs. The contents of targets
    // are not restored: they read as empty until they are painted again.
    for (int i = 0; i < 2; ++i) {
        gpu.lose();
        EXPECT_FALSE(target->drawn());
        EXPECT_EQ(rows(*flat), "00000000 00000000\n00000000 00000000\n");
        EXPECT_EQ(picture(), before);
    }
    EXPECT_EQ(losses, 2);
}

TEST_F(GpuDeviceTest, ShaderErrorsAreErrors) {
    Ref<Target> target = make<Target>(1, 1);
    Quads::Into into(quads, target);
    quads.setEffect({Program::forQuads("rubbish"), {}});
    quads.add({}, Quad::of({0, 0, 1, 1}));
    // The broken shader is noticed only when its quad is drawn, not when the effect is set. The
    // failed quad must then be gone, so that the next one paints normally.
    EXPECT_THROW(quads.flush(), Error);
    quads.setEffect({});
    quads.add({}, Quad::of({0, 0, 1, 1}), {}, Tint::of(0xFF0000));
    EXPECT_EQ(rows(*target), "ffff0000\n");
}

TEST_F(GpuDeviceTest, TheWindowIsATarget) {
    const Ref<Target>& screen = gpu.screen();
    Bitmap bitmap(2, 1);
    {
        Quads::Into into(quads, screen);
        quads.add({}, Quad::of({0, 0, 1, 1}), {}, Tint::of(0x00FF00));
        quads.add({}, Quad::of({1, 0, 1, 1}), {}, Tint::of(0x0000FF));
    }
    // The picture is read before the swap, since a window's back buffer need not keep its contents
    // after one.
    gpu.read(*screen, bitmap);
    EXPECT_EQ(rows(bitmap), "ff00ff00 ff0000ff\n");
    gpu.swap();
}
