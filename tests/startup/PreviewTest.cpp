/*
 * Shows figures and weapons in model views and checks the pixels they draw. The fixture logs the
 * client in so that the models are loaded, then clears the stage and puts its own sprite there. A
 * view's first child is the picture; a second child is the clip that shows while something loads,
 * and the tests read the state of loading from that count. The tests cover the size of the
 * pictures at different scales, the movement during a load, and a load that is broken off.
 */
#include "battle/render/assets/Model3DViewUtil.h"
#include "battle/render/assets/QMRenderAssetsManager.h"
#include "loading/Mesh3DLoadThread.h"
#include "mvc/ui/common/components/ModelView.h"
#include "platform/display/testing/UiDriver.h"
#include "platform/display/tree/Picture.h"
#include "platform/display/tree/Stage.h"
#include "platform/gpu/Bitmap.h"
#include "platform/services/Settings.h"
#include "startup/StartUp.h"
#include "tests/startup/ServerThread.h"

#include <cstdlib>
#include <gtest/gtest.h>

namespace qm {
namespace {

/// Figures and weapons on the lobby's screens, out of the sample server's packages. SHOTS names a folder for the
/// pictures.
struct Preview : testing::Test {
    Preview() {
        Settings::set("lobby", "mobile");
        StartUp::begin(stage);
        driver.wait("btnLogin", 120'000);
        driver.type("txtName", "ada");
        driver.type("txtPassWord", "secret");
        driver.click("btnLogin");
        driver.wait("freeModel", 60'000); // then the models are loaded
        stage->removeAll();
        stage->setBackground(0x466078);
        stage->add(lobby);
    }

    Ref<ModelView> show(int32_t type, const std::string& id, int32_t width, int32_t height, double dist, double scale) {
        auto view = make<ModelView>(type, id, width, height, dist, scale);
        // Views stand side by side: the first at 20.3, and after a width of 273 the next at 20.3 +
        // 409.5 + 30 = 459.8. The fractions keep them off whole pixels.
        view->setPosition(x_, 30.3);
        x_ += width * 1.5 + 30;
        lobby->add(view);
        return view;
    }
    static Bitmap& picture(const ModelView& view) { return *view.at(0).as<Picture>()->bitmap(); }
    void await(const ModelView& view) {
        // Both must be over, the load and the clip, since the clip may outlast the load.
        for (int i = 0; i < 2000 && (view.model->isLoading() || view.count() > 1); ++i) driver.pause(20);
        ASSERT_EQ(view.count(), 1) << "without the loading clip";
    }
    void shot(const std::string& name) {
        if (const char* folder = std::getenv("SHOTS")) driver.shot(std::string(folder) + "/" + name + ".png");
    }
    /// How much of the picture is covered; there must be nothing half covered, nor any ground.
    static double covered(const Bitmap& picture) {
        size_t count = 0;
        // The top byte is the opacity. A pixel is either wholly 0 or fully opaque, and opaque
        // black would be a ground that was drawn along.
        for (uint32_t pixel : picture.pixels()) {
            EXPECT_TRUE(pixel == 0 || pixel >> 24 == 0xFF);
            EXPECT_NE(pixel, 0xFF000000);
            count += pixel != 0;
        }
        return static_cast<double>(count) / static_cast<double>(picture.pixels().size());
    }

    ServerThread server;
    Ref<Stage> stage = make<Stage>(1280, 720);
    UiDriver driver{stage};
    Ref<Sprite> lobby = make<Sprite>();

private:
    double x_ = 20.3;
};

TEST_F(Preview, ShowsTheSameInTheWindowsOwnPixels) {
    // The figure's picture is 546 wide here, twice its 273. At scale 1 below it is 273 * 1.5 =
    // 409.5, rounded to 410, and the rifle's height is 342 * 1.5 = 513. The picture thus follows
    // the scale on the stage.
    lobby->setScale(2 / 3.0);
    const auto figure = show(Model3DViewUtil::CHARACTER, "2504", 273, 434, 150, 0.55);
    const auto rifle = show(Model3DViewUtil::WEAPON, "305", 488, 342, 100, 0.5);
    figure->model->setChaWeaponId("305");
    driver.pause(50);
    EXPECT_EQ(figure->count(), 2) << "a clip while it loads";
    await(*figure);
    await(*rifle);
    driver.pause(500);
    shot("preview-small");
    EXPECT_EQ(picture(*figure).width(), 273 * 2) << "shown at half its size";
    EXPECT_EQ(picture(*rifle).height(), 342 * 2);
    const double part = covered(picture(*figure)), riflePart = covered(picture(*rifle));
    EXPECT_GT(part, 0.1);
    EXPECT_GT(riflePart, 0.05);

    lobby->setScale(1);
    driver.pause(50);
    shot("preview-large");
    EXPECT_EQ(picture(*figure).width(), 410);
    EXPECT_EQ(picture(*rifle).height(), 513);
    // The covered share doesn't depend on the size, so a cut or shifted model would show as a
    // difference.
    EXPECT_NEAR(covered(picture(*figure)), part, 0.02);
    EXPECT_NEAR(covered(picture(*rifle)), riflePart, 0.02);
}

TEST_F(Preview, StaysAliveWhileSomethingNewLoads) {
    const auto figure = show(Model3DViewUtil::CHARACTER, "2501", 273, 434, 150, 0.55);
    figure->model->setChaWeaponId("305");
    await(*figure);
    figure->model->setChaWeaponId("no such weapon");
    driver.pause(100);
    // A copy, because the view may go on drawing into the same bitmap.
    const Ref<Bitmap> before = picture(*figure).clone();
    driver.pause(700);
    EXPECT_FALSE(std::ranges::equal(before->pixels(), picture(*figure).pixels())) << "it breathes";

    figure->model->setChaId("2502"); // not there yet
    // One step by hand is enough to bring the clip back, before the load can end during a pause.
    figure->advance();
    EXPECT_EQ(figure->count(), 2) << "a clip again";
    await(*figure);

    figure->running = false;
    const Bitmap* last = &picture(*figure);
    driver.pause(100);
    // Compares addresses, not pixels: a view that doesn't run must keep the very same bitmap.
    EXPECT_EQ(last, &picture(*figure));
}

/// The logic worker of a battle that begins knows nothing of what was asked for before it.
TEST_F(Preview, ALoadThatABattleInterruptsDoesNotCountAsThere) {
    const auto figure = show(Model3DViewUtil::CHARACTER, "2504", 273, 434, 150, 0.55);
    // This step asks for the model; then the view is stopped so that it can't ask again after the
    // resources are disposed of. The long pause lets a late result arrive, which must not be
    // entered as loaded.
    figure->advance();
    figure->running = false;
    QMRenderAssetsManager::instance().disposeAll3DResources();
    driver.pause(1500);
    EXPECT_FALSE(Mesh3DLoadThread::instance().loadedMesh3Ds.contains("2504"));
}

} // namespace
} // namespace qm
