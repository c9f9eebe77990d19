/*
 * Checks how the mobile lobby fits its container into the window, and how the home view, the top
 * menu and the price label behave. The tests send notifications or click by the driver, and then
 * read the shared ui, the scene state and what was told. Reading that record empties it, so a bare
 * told() marks the point from which the next check counts.
 */
#include "constants/SceneStateConstants.h"
#include "mvc/ui/mobileHome/MobileHomeView.h"
#include "mvc/ui/mobileMain/DiscountPriceMobile.h"
#include "mvc/ui/mobileMain/MobileContainerView.h"
#include "tests/mvc/ui/StagedLobby.h"
#include "uikit/manager/AssetManager.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace qm {
namespace {

using Scenes = SceneStateConstants;

TEST_F(MobileLobby, FollowsTheWindow) {
    // The scale is the smaller ratio to 1920 by 1080, and the rest is split evenly. 2400 by 1080
    // has scale 1 and (2400 - 1920) / 2 = 240 at the left. 1200 by 900 has 1200 / 1920 = 0.625,
    // which makes it 675 high and leaves 112.5 above.
    const struct {
        int width, height;
        double scale, x, y;
    } cases[] = {{2400, 1080, 1, 240, 0}, {1200, 900, 0.625, 0, 112.5}, {1280, 720, 2.0 / 3, 0, 0}};
    for (const auto& c : cases) {
        QMGameEngine::s().scaling = 0; // as after the start
        ui.mobileContainerView = nullptr;
        stage->resize(c.width, c.height);
        send(Names::SHOW_CONTAINER_VIEW);
        EXPECT_DOUBLE_EQ(QMGameEngine::s().scaling, c.scale) << c.width;
        EXPECT_NEAR(ui.mobileContainerView->x(), c.x, 1e-6) << c.width;
        EXPECT_NEAR(ui.mobileContainerView->y(), c.y, 1e-6) << c.width;
    }
    // Now the container is already there, so the resize itself has to fit it anew, from 2/3 back
    // to 1.
    stage->resize(2400, 1080);
    EXPECT_DOUBLE_EQ(QMGameEngine::s().scaling, 1);
    EXPECT_DOUBLE_EQ(ui.mobileContainerView->scaleX(), 1);
    EXPECT_NEAR(ui.mobileContainerView->x(), 240, 1e-6);
    send(Names::SHOW_FANDC_VIEW);
    EXPECT_NEAR(ui.fAndCView->x(), 240, 1e-6);
    EXPECT_FALSE(ui.fAndCView->visible());
}

TEST_F(MobileLobby, OpensOneHomeFromWhichOnlyTheFreeModeLeads) {
    for (int i = 0; i < 2; ++i) send(Names::MOBILE_SHOW_HOME_VIEW_AFTER_LOGIN);
    const Ref<MobileHomeView> home = ui.mobileHomeView;
    EXPECT_EQ(Scenes::state(), Scenes::MOBILE_HOME_STATE);
    // With the state set to 0 it can be seen that asking for an open home changes nothing, neither
    // the view nor the scene.
    Scenes::setState(0);
    send(Names::MOBILE_SHOW_HOME_VIEW);
    EXPECT_EQ(ui.mobileHomeView, home);
    EXPECT_EQ(Scenes::state(), 0);

    for (const char* button : {"ladderModel", "range", "vip", "recharge", "hotsale"})
        EXPECT_THROW(driver.click(button), UiError) << button;
    told();
    driver.click("freeModel");
    EXPECT_TRUE(told("MOBILE_SHOW_FREE_MODEL_VIEW"));
    EXPECT_FALSE(ui.mobileHomeView);
    // The reference held by the test keeps the view alive, which shows that it was also taken off
    // its parent and not just forgotten by ui.
    EXPECT_FALSE(home->parent());
}

TEST_F(MobileLobby, TheMenuKnowsTheWayBack) {
    send(Names::DISPOSE_TOPMENU_VIEW);
    told();
    send(Names::MOBILE_SHOW_HOME_VIEW);
    told();
    driver.click("back");
    EXPECT_THAT(told(), IsEmpty()) << "home already";
    // The back button goes by the scene state alone, so no storage view has to be opened for this.
    Scenes::setState(Scenes::MOBILE_STORAGE_STATE);
    told();
    driver.click("back");
    EXPECT_TRUE(told("MOBILE_SHOW_HOME_VIEW"));
    driver.click("setting");
    EXPECT_TRUE(told("MOBILE_SHOW_SET_VIEW"));
    driver.click("person");
    EXPECT_FALSE(told("MOBILE_SHOW_PERSON_VIEW PlayerVO")) << "before the server has answered";
    for (const char* button : {"contact", "mail", "chat"}) EXPECT_THROW(driver.click(button), UiError) << button;

    told();
    send(Names::DISPOSE_TOPMENU_VIEW);
    EXPECT_THAT(told(), ElementsAre("DISPOSE_TOPMENU_VIEW", "DISPOSE_SHOOTINGRAGE_TIP"));
    EXPECT_FALSE(facade.hasMediator("MobileMenuMediator"));
    // The menu is gone already, so a second disposal must not pass the call on to the tip again.
    send(Names::DISPOSE_TOPMENU_VIEW);
    EXPECT_THAT(told(), ElementsAre("DISPOSE_TOPMENU_VIEW"));
}

TEST_F(MobileLobby, APriceShowsWhatItWasOnlyWhileThatIsMore) {
    // The old price is shown only if it is higher than the new one: 100 over 80 is, while 80, 0
    // and -1 are not. A duration follows after a slash, and without one the slash goes too.
    // Currency 4 has no unit.
    const auto price = make<DiscountPriceMobile>(AssetManager::instance().getTimeclip("ui.mobile.price"));
    const struct {
        int32_t price, currency, regular;
        const char *duration, *shown, *struck;
    } cases[] = {{80, 2, 100, "7", "80rmb/7", "100rmb"},
                 {80, 1, 80, "7", "80youxibi/7", ""},
                 {80, 3, 0, "", "80jifen", ""},
                 {80, 4, 100, "", "80", "100"},
                 {0, 1, -1, "", "0youxibi", ""}};
    // One label serves all cases, so the second one also proves that an old price shown before is
    // hidden again.
    for (const auto& c : cases) {
        price->setPrice(c.price, c.currency, c.regular, c.duration);
        EXPECT_EQ(price->txtDiscount->text(), c.shown);
        EXPECT_EQ(price->txtPrice->visible() ? price->txtPrice->text() : "", c.struck) << c.shown;
    }
}

} // namespace
} // namespace qm
