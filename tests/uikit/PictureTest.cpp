/*
 * Loads small pictures from the disk into the components that show them, and checks which one
 * wins, how it is scaled and placed, and what remains after a failure. The size of a picture is
 * part of its file name, so a width read from the screen tells which address was loaded. Loads
 * finish later, hence the wait() between a request and its result.
 */
#include "platform/display/tree/Picture.h"
#include "platform/core/ByteArray.h"
#include "platform/display/testing/Png.h"
#include "platform/gpu/Bitmap.h"
#include "platform/services/Files.h"
#include "tests/uikit/Kit.h"
#include "uikit/component/Image.h"
#include "uikit/component/PicContainer.h"
#include "uikit/display/label/VLabel.h"
#include "uikit/display/panel/VImagePanel.h"

namespace qm {
namespace {

/// Pictures on the disk whose width tells them apart.
struct PictureTest : Kit {
    static std::string file(int width, int height = 50) {
        const std::string name = toText(width) + "x" + toText(height) + ".png";
        Files::write(name, ByteArray());
        savePng(*make<Bitmap>(width, height, false, 0xFF00FF00), Files::path(name));
        return Files::address(name);
    }
    static std::string absent(int number = 0) { return Files::address("absent" + toText(number) + ".png"); }
    void wait() { driver.pause(600); }

    Ref<PicContainer> boxOf(const std::string& lines = "60x60\n  - box *x*") {
        auto made = make<PicContainer>(skin(lines));
        stage->add(made);
        return made;
    }
    // The picture's layer is the second child of the box. An empty layer gives an empty rectangle,
    // so a width of 0 means that no picture shows.
    static Rect shown(const PicContainer& box) {
        auto layer = box.at(1).as<Sprite>();
        return layer->count() ? layer->bounds(box) : Rect{};
    }
};

TEST_F(PictureTest, AMissingPictureIsReplacedByTheBackup) {
    auto box = boxOf();
    box->setUrl(absent(), file(100));
    wait();
    // url() names the picture that was really shown, here the backup; when both are missing it is
    // empty.
    EXPECT_EQ(box->url(), file(100));
    EXPECT_EQ(shown(*box).width, 100);
    box->setUrl(absent(), absent());
    wait();
    EXPECT_EQ(box->url(), "");
    EXPECT_EQ(shown(*box).width, 0);

    // Asked while it loads: the last one counts, also when that is nothing.
    box->setUrl(file(110), "");
    box->setUrl(file(120));
    box->setUrl(file(130));
    wait();
    EXPECT_EQ(shown(*box).width, 130);
    box->setUrl(file(140));
    // The empty address must also cancel the load of 140, or that picture would appear during the
    // wait.
    box->setUrl("");
    wait();
    EXPECT_EQ(shown(*box).width, 0);
    box->setUrl(file(150));
    box->clear();
    wait();
    EXPECT_EQ(shown(*box).width, 0);
    box->setUrl(file(160));
    box->destroy(); // ends the load; the box may be shown again
    box->setUrl(file(160));
    wait();
    EXPECT_EQ(shown(*box).width, 160);
    // This picture was loaded above, so it shows without a wait.
    box->setUrl(file(130)); // known: at once
    EXPECT_EQ(shown(*box).width, 130);
}

TEST_F(PictureTest, IsScaledToItsSkinAsConfigured) {
    struct Case {
        bool fitToBg, keepScale, fitToMin;
        Rect place;
    };
    // A picture of 100 by 50 in a box of 60. Unfitted, it is centred: (60 - 100) / 2 = -20.
    // Fitting uses 55, which leaves 2.5 at each side. The smaller scale gives 55 by 27.5, the
    // larger 110 by 55, and without keepScale both sides become 55.
    for (auto& c : {Case{false, false, true, {-20, 5, 100, 50}},
                    {true, true, true, {2.5, 16.25, 55, 27.5}},
                    {true, true, false, {-25, 2.5, 110, 55}},
                    {true, false, true, {2.5, 2.5, 55, 55}}}) {
        auto box = boxOf();
        box->fitToBg = c.fitToBg;
        box->keepScale = c.keepScale;
        box->fitToMin = c.fitToMin;
        box->addBmp(make<Picture>(make<Bitmap>(100, 50)));
        const Rect place = shown(*box);
        for (auto [is, wanted] : {std::pair{place.x, c.place.x}, {place.y, c.place.y}, {place.width, c.place.width}})
            EXPECT_NEAR(is, wanted, 1e-6);
    }
}

TEST_F(PictureTest, LargeImagesAreScaledDown) {
    auto image = make<Image>(Skin(), "", make<TextField>("..."));
    stage->add(image);
    image->setMaxWidthAndHeight(80, 80);
    image->setUrl(file(160, 100));
    EXPECT_EQ(image->count(), 1); // the waiting indicator
    wait();
    // The stricter limit counts: 80 / 160 = 0.5 against 80 / 100 = 0.8.
    EXPECT_EQ(image->scaleX(), 0.5);
    EXPECT_EQ(image->count(), 1);
    image->setUrl(file(40, 20));
    // Overtakes the load of the small picture, which must not replace this one when it arrives.
    image->setUrl(file(160, 100));
    EXPECT_EQ(image->scaleX(), 0.5);
    wait();
    EXPECT_EQ(image->width(), 80);
}

TEST_F(PictureTest, PanelsCentreTheirImageAndShowTheHighlight) {
    auto panel = make<VImagePanel>("", Ref<DisplayObject>(), 114.5, 112.75, Ref<DisplayObject>(), -1);
    stage->add(panel);
    panel->resetLoad(file(200, 100));
    wait();
    ASSERT_TRUE(panel->isLoaded());
    // The width decides: 114.5 / 200 = 0.5725. The height becomes 57.25, and (112.75 - 57.25) / 2
    // = 27.75 centres it.
    EXPECT_NEAR(panel->bitmap->scaleX(), 0.5725, 1e-9);
    EXPECT_NEAR(panel->bitmap->y(), 27.75, 1e-9);
    panel->setLightBd(make<Bitmap>(20, 20, true, 0xFFFFFFFF));
    panel->openLight(120, 120);
    // The highlight takes the picture's place in the panel, and closing it puts the same picture
    // back.
    EXPECT_FALSE(panel->bitmap->parent());
    EXPECT_EQ(panel->at(0)->width(), 120);
    panel->closeLight();
    EXPECT_EQ(panel->at(0), panel->bitmap);

    panel->resetLoad(absent());
    wait();
    EXPECT_EQ(panel->at(1).as<VLabel>()->text(), "图片加载失败");
    panel->resetLoad(file(200, 100));
    panel->dispose(); // the load ends with it
    wait();
    EXPECT_EQ(panel->count(), 0);
    // The text "null" counts as no address, so neither a picture nor a message is added.
    EXPECT_EQ(make<VImagePanel>("null")->count(), 0);
}

} // namespace
} // namespace qm
