/*
 * Checks the 2D display tree, partly by its geometry alone and partly by drawing it into a tiny
 * picture whose pixels are compared as text. The fixture starts the layer, gives the loop one turn
 * so that the root appears, and only then sets the sizes and adds the batch. Drawing tests change
 * the tree and call frame(), which clears the picture, draws the layer and reads the pixels back.
 */
#include "platform/layer2d/Layer2D.h"

#include "platform/gpu/GpuDevice.h"
#include "platform/gpu/GpuStage.h"
#include "platform/layer2d/Image2D.h"
#include "platform/layer2d/MovieClip.h"
#include "platform/layer2d/QuadBatch.h"
#include "platform/layer2d/TextureAtlas.h"
#include "platform/loop/Clock.h"
#include "platform/loop/EventLoop.h"

#include "tests/platform/gpu/Pictures.h"

#include <gmock/gmock.h>

#include <numbers>

using testing::DoubleNear;
using testing::ElementsAre;

namespace {

constexpr double PI = std::numbers::pi;
constexpr uint32_t RED = 0xFFFF0000, GREEN = 0xFF00FF00, BLUE = 0xFF0000FF, WHITE = 0xFFFFFFFF;

Ref<Texture2D> pictureOf(int width, std::vector<uint32_t> argb) {
    // Smoothing is off so that the colours reach the picture unmixed and can be compared exactly.
    return make<Texture2D>(make<Texture>(bitmapOf(width, std::move(argb)), Sampling{.smooth = false}));
}
Ref<Image2D> imageOf(double width, double height) {
    // The rectangle gives the image its size, whatever the size of the page behind it.
    return make<Image2D>(make<Texture2D>(make<Texture>(64, 64), Rect{0, 0, width, height}));
}

/// A layer of 4 by 2 design units on a picture of 4 by 2 pixels.
class Layer2DTest : public testing::Test {
protected:
    Layer2DTest() {
        GpuStage::instance().requestContext("baseline");
        layer->addEventListener(Layer2D::ROOT_CREATED, [this] { ++rootsCreated; });
        layer->start();
        EXPECT_FALSE(layer->root());
        // The root is made on this turn of the loop and not within start(), so nothing below may
        // come earlier.
        clock.advance(0);
        GpuStage::instance().context()->configureBackBuffer(4, 2);
        layer->setDesignSize(4, 2);
        batch = make<QuadBatch>();
        layer->root()->addChild(batch);
    }
    std::string frame() {
        GpuContext& context = *GpuStage::instance().context();
        context.clear();
        layer->nextFrame();
        return rows(*context.backPicture());
    }
    // Declared before the layer, so that the stepped time is there first and outlives it.
    StepClock clock;
    Ref<Layer2D> layer = make<Layer2D>();
    int rootsCreated = 0;
    Ref<QuadBatch> batch;
    Ref<Image2D> dot = make<Image2D>(pictureOf(1, {WHITE}));
};

} // namespace

TEST(Node2D, SettingASizeWorksAtAnyRotation) {
    struct Case {
        double rotation, width, height;
    };
    // At a quarter turn the 10 by 20 image lies 20 wide, so a width of 30 stretches its own height
    // by 1.5. At 0.3 both scales share in each size, so each is checked before the other is set.
    for (const Case& c : {Case{0, 30, 5}, {PI / 2, 30, 5}, {-PI / 2, 30, 5}, {PI, 30, 5}, {0.3, 30, 25}}) {
        auto image = imageOf(10, 20);
        image->rotation = c.rotation;
        image->setWidth(c.width);
        EXPECT_THAT(image->width(), DoubleNear(c.width, 1e-9)) << c.rotation;
        image->setHeight(c.height);
        EXPECT_THAT(image->height(), DoubleNear(c.height, 1e-9)) << c.rotation;
    }
    auto image = imageOf(10, 20);
    image->scaleX = -2;
    // A size has no sign: 10 times -2 gives 20.
    EXPECT_EQ(image->width(), 20);
    // A width of 0 leaves nothing to take a ratio from. The next call has to start from the
    // image's own width, and 10 over 10 gives a scale of 1.
    image->setWidth(0);
    image->setWidth(10); // comes back from nothing
    EXPECT_EQ(image->scaleX, 1);
}

TEST(Node2D, SizesSpanWhatIsInside) {
    auto sprite = make<Sprite2D>();
    auto left = imageOf(10, 10), right = imageOf(10, 20);
    right->x = 50;
    right->pivotX = 5;
    sprite->addChild(left);
    sprite->addChild(right);
    sprite->scaleX = 2;
    // The pivot shifts the right image to 45 up to 55. Together with the left one that spans 0 to
    // 55, doubled by the sprite's scale.
    EXPECT_EQ(sprite->outline(), (Rect{0, 0, 110, 20}));
    auto batch = make<QuadBatch>();
    batch->addImage(*left);
    batch->addImage(*right);
    EXPECT_EQ(batch->width(), 55);
    sprite->clipRect = Rect{-5, -5, 10, 10};
    // The clip rectangle stands in for the children's span and is not cut by it: 10 times 2 is 20,
    // where the overlap of 0 to 5 would give only 10.
    EXPECT_EQ(sprite->width(), 20);
}

TEST(Sprite2D, ChildrenHaveOneParent) {
    auto a = make<Sprite2D>(), b = make<Sprite2D>();
    auto image = imageOf(1, 1), other = imageOf(1, 1);
    a->addChild(image);
    b->addChild(other);
    b->addChildAt(image, 0);
    EXPECT_EQ(a->numChildren(), 0);
    EXPECT_EQ(b->childAt(0), image);
    EXPECT_EQ(image->parent(), b);
    a->addChild(b);
    // b is already inside a, so this would close a ring.
    EXPECT_THROW(b->addChild(a), ArgumentError);
    // Disposing reaches down the tree: b, a child of a, loses its own children too.
    a->dispose();
    EXPECT_FALSE(image->parent());
    EXPECT_EQ(b->numChildren(), 0);
}

TEST_F(Layer2DTest, StartsOnceWithItsRoot) {
    EXPECT_EQ(Layer2D::current(), layer);
    layer->start();
    clock.advance(0);
    EXPECT_EQ(rootsCreated, 1);
}

TEST_F(Layer2DTest, ABatchKeepsACopyOfEachAddedImage) {
    dot->color = 0xFF0000;
    batch->addImage(*dot);
    dot->x = 2;
    dot->color = 0xAA00FF00; // the upper bits do not count
    batch->addImage(*dot);
    dot->x = 3;
    dot->y = 1;
    dot->alpha = 0.5;
    dot->color = 0x0000FF;
    batch->addImage(*dot);
    dot->x = 0;
    // Blue at half alpha over black gives 80, while the picture itself stays opaque.
    EXPECT_EQ(frame(), "ffff0000 ff000000 ff00ff00 ff000000\nff000000 ff000000 ff000000 ff000080\n");

    // As a whole, and copied into another.
    batch->x = 4;
    // Mirrored about its own origin, the batch would lie left of the picture; x = 4 brings it
    // back, so column 0 lands in column 3. The alphas multiply: 0.5 times 0.5 leaves 40 of blue.
    batch->scaleX = -1;
    batch->alpha = 0.5;
    auto copy = make<QuadBatch>();
    // The copy takes over the place, scale and alpha of the batch along with its images, so it
    // draws the same with its own settings untouched.
    copy->addQuadBatch(*batch);
    std::string mirrored = "ff000000 ff008000 ff000000 ff800000\nff000040 ff000000 ff000000 ff000000\n";
    EXPECT_EQ(frame(), mirrored);
    // With the source removed and emptied, the last picture can come from the copy alone.
    batch->removeFromParent();
    batch->reset();
    layer->root()->addChild(copy);
    EXPECT_EQ(frame(), mirrored);
}

TEST_F(Layer2DTest, PicturesTurnAboutTheirPivotAndShowWhatTheirCornersSay) {
    auto image = make<Image2D>(pictureOf(2, {RED, GREEN, BLUE, WHITE}));
    image->x = 1;
    image->y = 1;
    image->pivotX = 1;
    image->pivotY = 1;
    // With y pointing down this turns clockwise: red green over blue white becomes blue red over
    // white green. The pivot in the middle keeps the image on columns 0 and 1.
    image->rotation = PI / 2;
    batch->addImage(*image);
    image->rotation = 0;
    image->x = 3;
    // The corners count top left, top right, bottom left, bottom right. Giving the left ones u = 1
    // and the right ones u = 0 mirrors the image.
    image->setTexCoords(0, 1, 0);
    image->setTexCoords(1, 0, 0);
    image->setTexCoords(2, 1, 1);
    image->setTexCoords(3, 0, 1);
    batch->addImage(*image);
    EXPECT_EQ(frame(), "ff0000ff ffff0000 ff00ff00 ffff0000\nffffffff ff00ff00 ffffffff ff0000ff\n");
}

TEST_F(Layer2DTest, ClipsAndMasksASprite) {
    auto sprite = make<Sprite2D>();
    sprite->x = 1;
    // Measured in the sprite's own units, so with the sprite at x = 1 it opens columns 1 and 2.
    sprite->clipRect = Rect{0, 0, 2, 2};
    layer->root()->addChild(sprite);
    auto cover = make<Image2D>(pictureOf(1, {RED}));
    cover->x = -5;
    cover->scaleX = 20;
    cover->scaleY = 20;
    sprite->addChild(cover);
    EXPECT_EQ(frame(), "ff000000 ffff0000 ffff0000 ff000000\nff000000 ffff0000 ffff0000 ff000000\n");
    // The mask's four texels fall on the four pixels of the clip: the first keeps its red, zeros
    // hide, and alpha 80 leaves half.
    sprite->filter = MaskFilter(pictureOf(2, {WHITE, 0, 0, 0x80FFFFFF}));
    EXPECT_EQ(frame(), "ff000000 ffff0000 ff000000 ff000000\nff000000 ff000000 ff800000 ff000000\n");
    sprite->visible = false;
    EXPECT_EQ(frame(), "ff000000 ff000000 ff000000 ff000000\nff000000 ff000000 ff000000 ff000000\n");
}

TEST_F(Layer2DTest, StretchesTheDesignOverThePicture) {
    batch->addImage(*dot);
    // A unit is now 2 pixels wide and 1 high, so the single dot fills two pixels.
    layer->setDesignSize(2, 2);
    EXPECT_EQ(frame(), "ffffffff ffffffff ff000000 ff000000\nff000000 ff000000 ff000000 ff000000\n");
}

TEST_F(Layer2DTest, ClipsLoopOnTheLayersClock) {
    // Five pictures a second make 200 ms each and 600 ms a round, so 650 ms shows the first one
    // again.
    auto clip = make<MovieClip>(std::vector{pictureOf(1, {RED}), pictureOf(1, {GREEN}), pictureOf(1, {BLUE})}, 5);
    auto shown = [&](int ms) {
        clock.advance(ms);
        layer->nextFrame();
        batch->reset();
        // The batch holds copies, so it has to be filled anew to show the clip's picture of the
        // moment.
        batch->addImage(*clip);
        return frame().substr(0, 8);
    };
    EXPECT_EQ(shown(0), "ffff0000");
    EXPECT_EQ(shown(200), "ff00ff00");
    EXPECT_EQ(shown(450), "ffff0000");
    clip->stop();
    EXPECT_EQ(shown(200), "ffff0000");
    clip->play();
    EXPECT_EQ(shown(200), "ff00ff00");
}

TEST_F(Layer2DTest, ComesBackAfterALoss) {
    batch->addImage(*make<Image2D>(pictureOf(2, {RED, GREEN, BLUE, WHITE})));
    std::string before = frame();
    // The test does not touch the batch or its texture after this. Only the back buffer has to be
    // configured again, once a turn of the loop has brought the context back.
    GpuDevice::instance().lose();
    layer->nextFrame(); // nothing to draw into yet
    clock.advance(0);
    GpuStage::instance().context()->configureBackBuffer(4, 2);
    EXPECT_EQ(frame(), before);
}

TEST(TextureAtlas, AnswersNamesInTheirOrder) {
    TextureAtlas atlas(make<Texture>(64, 32), Xml::parse(R"(<atlas>
        <picture name="kill10" x="1" y="2" width="3" height="4"/>
        <picture name="kill1" x="0" y="0" width="64" height="32"/>
        <picture name="draw" x="0" y="0" width="1" height="1"/>
        <picture name="kill2" x="0" y="0" width="1" height="1"/></atlas>)"));
    // Names sort as text and not by number, so kill10 stands before kill2.
    EXPECT_THAT(atlas.getNames("kill"), ElementsAre("kill1", "kill10", "kill2"));
    EXPECT_EQ(atlas.getTextures("kill")[1], atlas.getTexture("kill10"));
    // Turns a place within the picture into one on the page: x is 1 + 1 * 3 = 4 of 64, y is 2 +
    // 0.5 * 4 = 4 of 32.
    EXPECT_EQ(atlas.getTexture("kill10")->onPage(1, 0.5), (Point{4.0 / 64, 4.0 / 32}));
    // A beginning finds lists only; a single texture needs its full name.
    EXPECT_FALSE(atlas.getTexture("kill"));
    EXPECT_EQ(atlas.getNames().size(), 4u);
}
