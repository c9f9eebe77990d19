/*
 * Takes small photos of scenes built from a few squares and checks single pixels. The scenes are
 * laid out so that the answer can be worked out by hand: plain paints, a camera 100 units before
 * the origin and a view 90 degrees wide, so at the origin a pixel covers 3.125 units. The tests
 * cover what hides what, smooth edges, shadows and the blurring of fine textures.
 */
#include "tools/models/Photo.h"

#include <gmock/gmock.h>

namespace {

PhotoPaintRef plain(uint32_t argb) { return std::make_shared<PhotoPaint>(Pixels{1, 1, {argb}}); }

/// Lies level, or stands and faces the camera, which looks along y.
std::shared_ptr<const PhotoScene::Triangles> square(const PhotoScene::Coat& coat, const Vector3& middle, double half,
                                                    bool lies = false) {
    // Two triangles, wound so that their corners run anticlockwise seen from the side to which the
    // normal points.
    auto square = std::make_shared<PhotoScene::Triangles>();
    square->coat = coat;
    const Vector3 right{half, 0, 0}, up = lies ? Vector3{0, half, 0} : Vector3{0, 0, half};
    const Vector3 corners[] = {middle - right - up, middle + right - up, middle + right + up, middle - right + up};
    for (const int i : {0, 1, 2, 0, 2, 3})
        square->corners.push_back({corners[i], lies ? Vector3{0, 0, 1} : Vector3{0, -1, 0}});
    return square;
}

PhotoView lookAhead() {
    PhotoView view{.width = 64, .height = 64, .from = {0, -100, 0}, .at = {0, 0, 0}, .wide = 90};
    view.sky = Ink::of(0xFFFFFF);
    return view;
}

// Rows run one after another from the top left, without gaps.
uint32_t at(const Pixels& photo, int x, int y) { return photo.argb[static_cast<size_t>(y * photo.width + x)]; }
int red(uint32_t argb) { return static_cast<int>(argb >> 16 & 0xFF); }

TEST(Photo, showsTheNearestSurfaceAndLooksThroughClearOnes) {
    PhotoScene scene;
    scene.all = {square({.paint = plain(0xFFFF0000)}, {0, 50, 0}, 100),
                 square({.paint = plain(0xFF00FF00)}, {0, 0, 0}, 20),
                 square({.paint = plain(0x800000FF), .clear = true}, {-40, 0, 0}, 10)};
    const Pixels photo = takePhoto(scene, lookAhead());
    EXPECT_EQ(at(photo, 32, 32), 0xFF00FF00U) << "the nearer one hides the other, though it comes later";
    // About 33 units to the right, past the green square's edge at 20 but still on the red one
    // behind.
    EXPECT_EQ(at(photo, 42, 32), 0xFFFF0000U);
    // The mask leaves out green. The clear blue covers 128/255, which leaves 0x7F of the red
    // behind it.
    EXPECT_EQ(at(photo, 19, 32) & 0xFFFF00FF, 0xFF7F0080U) << "half of each";
    EXPECT_EQ(at(photo, 1, 1), 0U) << "nothing is there, and no sky";
}

TEST(Photo, smoothsEdges) {
    PhotoScene scene;
    // The left edge is at -20.31, which is 6.5 pixels from the middle: half of pixel 25.
    scene.all = {square({.paint = plain(0xFFFFFFFF)}, {-0.31, 0, 0}, 20)}; // ends in the middle of a pixel
    const Pixels photo = takePhoto(scene, lookAhead());
    const uint32_t edge = at(photo, 25, 32) >> 24;
    EXPECT_GT(edge, 0x40U);
    EXPECT_LT(edge, 0xC0U);
}

TEST(Photo, castsShadowsAwayFromTheSun) {
    // Something lies in the air over a floor of the map, a roof of the map over half of both.
    const PhotoScene::Coat map{.paint = plain(0xFFFFFFFF), .lightMap = plain(0xFFFFFFFF)};
    const PhotoScene::Coat thing{.paint = plain(0xFF808080), .lit = true};
    PhotoScene scene;
    scene.all = {square(map, {0, 0, 0}, 400, true), square(thing, {0, 0, 60}, 30, true)};
    PhotoView view = lookAhead();
    view.from = {0, -150, 50}, view.at = {0, 0, 0}, view.shade = 0.5;
    // Takes a new photo at each call, so it sees every change made to the scene and the view in
    // between.
    const auto floorBelow = [&] { return red(at(takePhoto(scene, view), 32, 32)); };
    const int shaded = floorBelow();
    EXPECT_LT(shaded, 140);
    // At a height of 60 the way to the sun is already 120 aside, far past the thing's edge at 30.
    view.toSun = {2, 0, 1}; // the shade falls beside it
    EXPECT_GT(floorBelow(), shaded + 60);
    view.toSun = {0, 0, 1};
    // The floor now has both above it, yet has to stay bright.
    scene.all.push_back(square(map, {0, 0, 120}, 100, true));
    EXPECT_GT(floorBelow(), shaded + 60) << "the light map already has the roof's shade";
}

TEST(Photo, blursFineTexturesInTheDistance) {
    // A fine chequer seen from afar is grey, not an accident of single points.
    Pixels chequer{64, 64, {}};
    for (int i = 0; i < 64 * 64; ++i) chequer.argb.push_back((i + i / 64) % 2 ? 0xFFFFFFFF : 0xFF000000);
    PhotoPaint paint(chequer);
    // A quarter of the texture each way is 16 by 16 points, half of them white.
    EXPECT_NEAR(paint.at(0.31, 0.62, 0.25, 0, 0, 0.25).r, 0.5, 0.02);
    EXPECT_NEAR(paint.at(0.5 / 64, 0.5 / 64, 0, 0, 0, 0).r, 0, 0.01) << "from near each point shows";
}

} // namespace
