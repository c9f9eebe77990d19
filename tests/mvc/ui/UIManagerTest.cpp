/*
 * Checks how UIManager fits the lobby to a stage, orders popups around one backdrop, and works
 * with the mediators made at startup. UIManager and ApplicationFacade are shared instances, so the
 * fixture gives the manager a new stage and an empty popup container before each test. The popup
 * tests write the container's order as a short string, while the last tests ask the facade which
 * mediators exist and listen to what closing the main screens sends out.
 */
#include "mvc/ui/UIManager.h"

#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/MobileDisposeView.h"
#include "mvc/ui/UIStartupCommand.h"
#include "platform/display/tree/Graphics.h"
#include "platform/display/tree/Stage.h"
#include "uikit/component/BaseObject.h"

#include <gmock/gmock.h>

namespace qm {
namespace {

using testing::ElementsAre;

// setStage comes before onResize, which needs a stage to fit the lobby to.
struct Screens : testing::Test {
    UIManager& ui = UIManager::instance();
    Ref<Stage> stage = make<Stage>(1920, 1080);

    Screens() {
        ui.setStage(stage);
        ui.onResize();
        ui.popupContainer = make<Sprite>();
    }
    // The drawn rectangle gives the popup a size of 400x200, without which centring couldn't be
    // checked.
    static Ref<BaseObject> popup(const std::string& name) {
        auto popup = make<BaseObject>();
        popup->name = name;
        popup->graphics().fill(0xFFFFFF);
        popup->graphics().rect({0, 0, 400, 200});
        return popup;
    }
    /// From the bottom; the backdrop is "-".
    std::string stack() const {
        // For example "A-B,B" means A at the bottom, the backdrop over it, B on top, and B
        // current.
        std::string all;
        for (const auto& child : ui.popupContainer->children()) all += child->name.empty() ? "-" : child->name;
        return all + "," + (ui.getCurPopup() ? ui.getCurPopup()->name : "");
    }
};

TEST_F(Screens, FitTheStageAndStayInItsMiddle) {
    auto layer = UIManager::s().ALERT_CONTAINER;
    // The lobby keeps 16:9 and is centred: 2560x1080 allows 1080 * 16 / 9 = 1920 of width and
    // leaves (2560 - 1920) / 2 = 320 at the side. 1280x1024 allows 1280 * 9 / 16 = 720 of height,
    // leaving 152 above. A width of zero keeps the former fit, so the last row repeats the one
    // before it and must follow it.
    const struct {
        int width, height;
        double fittedWidth, fittedHeight, x, y;
    } cases[] = {{2560, 1080, 1920, 1080, 320, 0},
                 {1280, 1024, 1280, 720, 0, 152},
                 {1920, 1080, 1920, 1080, 0, 0},
                 {1000, 700, 1000, 562.5, 0, 68.75},
                 {0, 700, 1000, 562.5, 0, 68.75}}; // no stage at all
    for (const auto& c : cases) {
        stage->resize(c.width, c.height);
        EXPECT_EQ(UIManager::s().WIDTH, c.fittedWidth) << c.width;
        EXPECT_EQ(UIManager::s().HEIGHT, c.fittedHeight) << c.width;
        EXPECT_EQ(layer->x(), c.x) << c.width;
        EXPECT_EQ(layer->y(), c.y) << c.width;
    }
    // Many small steps must not add up to a rounding error: back at 1920 the height is exactly
    // 1080 again.
    for (int width = 1920; width > 1280; width -= 3) stage->resize(width, 1080); // an edge is dragged there and back
    stage->resize(1920, 1080);
    EXPECT_EQ(UIManager::s().HEIGHT, 1080);
}

TEST_F(Screens, DimWhatLiesBeneathTheTopmostPopup) {
    auto a = popup("A"), b = popup("B"), c = popup("C");
    ui.addPopup(a);
    EXPECT_EQ(stack(), "-A,A");
    EXPECT_EQ(a->x(), (1920 - 400) / 2);
    ui.addPopup(b);
    // With false the popup waits outside the container, and B stays current.
    ui.addPopup(c, false);
    EXPECT_EQ(stack(), "A-B,B");
    ui.addPopup(a); // again: current, but where it was
    // The backdrop goes with the current popup: it slides beneath A, while B keeps its place
    // above.
    EXPECT_EQ(stack(), "-AB,A");
    ui.removePopup(a);
    EXPECT_EQ(stack(), "-B,B");
    ui.removePopup(ui.getCurPopup());
    EXPECT_EQ(stack(), "-C,C") << "the one that waited";
    ui.removePopup(c);
    EXPECT_EQ(stack(), ",");
    // Removing a popup that has already gone must change nothing.
    ui.removePopup(c);
    EXPECT_EQ(stack(), ",");
}

TEST_F(Screens, DimTheWholeStageWhateverItsShape) {
    stage->add(UIManager::s().ALERT_CONTAINER);
    UIManager::s().ALERT_CONTAINER->add(ui.popupContainer);
    for (auto [width, height] : {std::pair(1280, 1024), {2400, 1080}}) {
        stage->resize(width, height);
        ui.addPopup(popup("A"));
        // The backdrop lies directly under the topmost popup, hence the second child from the end.
        const Ref<DisplayObject> backdrop = ui.popupContainer->at(ui.popupContainer->count() - 2);
        // The layer is shifted by 152 down at 1280x1024 and by 240 across at 2400x1080, so the
        // backdrop has to reach beyond the lobby to begin at the stage's corner.
        EXPECT_EQ(backdrop->bounds(*stage), (Rect{0, 0, double(width), double(height)}));
    }
}

TEST_F(Screens, EachHasItsMediator) {
    make<UIStartupCommand>()->execute({});
    ApplicationFacade& facade = ApplicationFacade::getInstance();
    for (const char* name : {"UIAchievementMediator", "UIPackageMediator", "ProgressMediator", "LoadMediator",
                             "UIExerciseMediator", "SessionMediator", "UIMenuMobileMediator", "UIMobileSetMediator"})
        EXPECT_TRUE(facade.hasMediator(name)) << name;
    EXPECT_FALSE(facade.hasMediator("UIMarqueeMediator")) << "made when its screen shows";
}

// Records the names of the seven closing notifications in the order they arrive, and keeps them
// from one call to the next.
struct Ear : Mediator {
    Ear() : Mediator("Ear") {}
    std::vector<std::string> listNotificationInterests() override {
        return {"MOBILE_DISPOSE_FREE_MODEL_VIEW", "MOBILE_DISPOSE_HOME_VIEW",       "MOBILE_DISPOSE_STORE_VIEW",
                "MOBILE_DISPOSE_CHANNEL_VIEW",    "MOBILE_DISPOSE_PLAYERLIST_VIEW", "MOBILE_DISPOSE_STORAGE_VIEW",
                "MOBILE_DISPOSE_PERSON_VIEW"};
    }
    void handleNotification(const Notification& notification) override { heard.push_back(notification.name); }
    std::vector<std::string> heard;
};

TEST_F(Screens, ClosesTheOtherMainScreens) {
    auto ear = make<Ear>();
    ApplicationFacade::getInstance().registerMediator(ear);
    // The screen named is the one to stay, so its own MOBILE_DISPOSE_STORE_VIEW is missing from
    // the list.
    MobileDisposeView::disposeView(ui, "MobileStoreView");
    EXPECT_THAT(ear->heard, ElementsAre("MOBILE_DISPOSE_FREE_MODEL_VIEW", "MOBILE_DISPOSE_HOME_VIEW",
                                        "MOBILE_DISPOSE_CHANNEL_VIEW", "MOBILE_DISPOSE_PLAYERLIST_VIEW",
                                        "MOBILE_DISPOSE_STORAGE_VIEW", "MOBILE_DISPOSE_PERSON_VIEW"));
    // An empty name spares none of the screens: seven more names join the six already heard.
    MobileDisposeView::disposeView(ui, "");
    EXPECT_EQ(ear->heard.size(), 6U + 7U);
}

} // namespace
} // namespace qm
