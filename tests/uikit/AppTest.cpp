/*
 * Runs the whole application against a small local server: App gets the address of a resource
 * list, and AssetManager loads what the list names, reports progress to a loading bar and
 * announces the end. The fixture fills the server and counts the events, and the tests wait by
 * letting the driver run until a condition holds. AssetManager and StateManager are single
 * instances, reached through instance() by the tests and the application alike.
 */
#include "uikit/App.h"

#include "platform/display/skin/Bundle.h"
#include "platform/display/testing/Png.h"
#include "platform/display/testing/UiDriver.h"
#include "platform/display/tree/Picture.h"
#include "platform/display/tree/Stage.h"
#include "platform/display/tree/TextField.h"
#include "platform/gpu/Bitmap.h"
#include "tests/loading/ResourceServer.h"
#include "uikit/component/ILoadingBar.h"
#include "uikit/manager/AssetManager.h"

#include <gmock/gmock.h>

namespace qm {
namespace {

// Stands in for the real loading bar and keeps every share it is told, so that the test can look
// at the last one.
struct Bar : Sprite, ILoadingBar {
    void show(const Ref<Sprite>& container) override { container->add(Ref<Bar>(this)); }
    void remove() override { leaveParent(); }
    void setProgress(double share) override { shares.push_back(share); }
    std::vector<double> shares;
};

// Writes a bundle with a single drawn symbol, so that finding the symbol proves that its bundle
// has been loaded.
Ref<ByteArray> bundle(const std::string& symbol) {
    return Bundle::write({{symbol, make<ByteArray>(std::string_view("symbol " + symbol + " 40x20\n  - box *x*\n"))}});
}

struct Apps : testing::Test {
    Apps() {
        // lost.reel is named in the list but never put on the server, which gives the one expected
        // error.
        server.put("/tool/resource.xml",
                   std::string("<resource><loading><file url='bar.reel'/></loading>"
                               "<asset><file id='ui' url='ui.reel' weight='8'/><file url='lost.reel'/></asset>"
                               "<data><file id='goods' url='goods.xml'/></data></resource>"));
        server.put("/tool/bar.reel", bundle("tool.Bar"));
        server.put("/tool/ui.reel", bundle("tool.First"));
        server.put("/tool/goods.xml", std::string("<goods count='3'/>"));
        assets.addEventListener(BulkLoader::ERROR, [this] { ++errors; });
        assets.addEventListener(AssetManager::INIT_COMPLETE, [this] { complete = true; });
    }
    // Gives up after 400 pauses of 25, and returns in the same way whether the condition held or
    // not. Callers have to check the outcome themselves.
    void await(const Function<bool()>& condition) {
        for (int i = 0; i < 400 && !Function<bool()>(condition)(); ++i) driver.pause(25);
    }

    ResourceServer server;
    Ref<Stage> stage = make<Stage>(800, 600);
    UiDriver driver{stage};
    AssetManager& assets = AssetManager::instance();
    int errors = 0;
    bool complete = false;
};

TEST_F(Apps, LoadWhatTheyNeedAndShowTheirStates) {
    const auto app = make<App>(server.at("/tool/resource.xml"));
    const auto bar = make<Bar>();
    // The function runs only when the bar is needed. By then the list's `loading` group must be
    // there, as it holds the bar's skin, while the `asset` group must not have arrived.
    assets.setLoadingClass(
        [bar]() -> Ref<ILoadingBar> {
            EXPECT_TRUE(AssetManager::instance().getTimeclip("tool.Bar")) << "its skin comes first";
            EXPECT_FALSE(AssetManager::instance().getClass("tool.First"));
            return bar;
        },
        app->menuLayer);
    stage->add(app);
    await([&] { return complete; });
    ASSERT_TRUE(complete);
    // A missing bundle is counted but doesn't stop the rest: completion is still announced and the
    // bar still ends at 1.
    EXPECT_EQ(errors, 1) << "one bundle isn't there";
    ASSERT_FALSE(bar->shares.empty());
    EXPECT_EQ(bar->shares.back(), 1);
    EXPECT_FALSE(bar->parent());
    EXPECT_EQ(assets.getXML("goods").attr("count"), "3");

    // Both states use the same symbol, so the checks below can't pass by a mix-up of skins: they
    // follow the objects themselves in and out of the application's layer.
    const auto first = make<StateManager::State>("tool.First"), second = make<StateManager::State>("tool.First");
    StateManager::instance().switchState(first);
    EXPECT_EQ(first->parent(), app->appLayer);
    StateManager::instance().switchState(second);
    EXPECT_FALSE(first->parent());
    EXPECT_EQ(second->parent(), app->appLayer);

    // The frame rate is measured over time, so the text needs a while before it shows a number
    // above zero.
    driver.pause(1500);
    EXPECT_GT(toNumber(driver.find("txtFrameRate").as<TextField>()->text()), 0);
}

TEST_F(Apps, ReportAMissingListAndDoNotStart) {
    stage->add(make<App>(server.at("/nothing.xml")));
    await([&] { return errors > 0; });
    // Goes on a little after the first error, since a second error or a late start would otherwise
    // go unnoticed.
    driver.pause(100);
    EXPECT_EQ(errors, 1);
    EXPECT_FALSE(complete);
}

} // namespace
} // namespace qm
