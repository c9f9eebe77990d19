// What the top menu opens over a screen: settings, profile, rankings, friends.
#include "config/ToolConfig.h"
#include "mvc/ui/mobileFriend/view/MobileFriendView.h"
#include "mvc/ui/mobileSet/view/MobileSetView.h"
#include "mvc/ui/mobileSet/view/SetBarView.h"
#include "tests/mvc/ui/Screens.h"
#include "tests/mvc/ui/mobile/MobileLobby.h"

using namespace qm;
using testing::ElementsAre;

namespace {

struct MobilePopups : MobileLobby {
    MobilePopups() {
        loadTexts();
        LanManager::instance().appendText(
            Value::record({{"tt_4", "日榜"}, {"tt_2", "月榜"}, {"tt_1", "总榜"}, {"pveshengcun", "生存战斗"}}));
        stage->add(UIManager::s().ALERT_CONTAINER);
        ui.popupContainer = make<Sprite>();
        UIManager::s().ALERT_CONTAINER->add(ui.popupContainer);
        ui.onResize();
        for (const char* name : {Names::SHOW_CONTAINER_VIEW, Names::MOBILE_SHOW_HOME_VIEW}) send(name);
        told();
    }
    std::string label(const std::string& path) { return text(path + ".txtLabel"); }
    /// A picture of the stage, when SHOTS names a folder.
    void shot(const std::string& name) {
        if (const char* folder = std::getenv("SHOTS")) driver.shot(std::string(folder) + "/" + name + ".png");
    }
};

// --- settings --------------------------------------------------------------------------------------------------------

struct MobileSettings : MobilePopups {
    MobileSettings() {
        tools->userToolData = make<ToolConfig>();
        tools->userToolData->xAxis = 55;
        tools->userToolData->yAxis = 40;
        tools->userToolData->bgMusicVol = 100;
        tools->userToolData->efMusicVol = 1;
        ToolConfig& defaults = *tools->initData;
        defaults.xAxis = 29, defaults.yAxis = 57, defaults.bgMusicVol = 58, defaults.efMusicVol = 70;
        send(Names::MOBILE_SHOW_SET_VIEW);
        told();
    }
    std::vector<int32_t> saved() const {
        const ToolConfig& data = *tools->userToolData;
        return {data.xAxis, data.yAxis, data.bgMusicVol, data.efMusicVol};
    }
    auto saves() {
        Lines lines = told();
        return std::ranges::count_if(lines,
                                     [](auto& line) { return line.starts_with(Names::MOBILE_CHANGE_SET_VALUE); });
    }
    Ref<ToolProxy> tools = model<ToolProxy>();
};

TEST_F(MobileSettings, AKnobIsSavedWhereThePointerLetsGo) {
    shot("settings");
    EXPECT_DOUBLE_EQ(ui.mobileSetView->xAxisBar->getValue(), 0.55);
    driver.drag("xAxisBar.sliderButton", 2000, 0);
    driver.drag("yAxisBar.sliderButton", -2000, 0);
    EXPECT_EQ(saves(), 2);
    const double quarter = driver.find("xAxisBar.sliderBar")->width() / 4;
    driver.drag("musicVolumeBar.sliderButton", -quarter, 0);
    EXPECT_THAT(saved(), ElementsAre(100, 0, 75, 1));
}

TEST_F(MobileSettings, AnArrowStepsAndStaysWithinTheEnds) {
    driver.click("musicVolumeBar.rightArrow");
    EXPECT_EQ(saves(), 2) << "as the pointer lets go, and for the click";
    EXPECT_EQ(saved()[2], 100);
    driver.click("soundVolumeBar.leftArrow");
    EXPECT_EQ(saved()[3], 0);
    driver.press("xAxisBar.rightArrow");
    driver.pause(500);
    driver.release("xAxisBar.rightArrow");
    EXPECT_GT(saved()[0], 60) << "it goes on while it is pressed";
}

TEST_F(MobileSettings, TheDefaultsComeBackExactly) {
    driver.click("defaultButton");
    EXPECT_THAT(saved(), ElementsAre(29, 57, 58, 70));
    EXPECT_EQ(saves(), 4);
    EXPECT_THROW(driver.click("customButton"), UiError);
    driver.click("closeButton");
    EXPECT_FALSE(ui.mobileSetView);
    EXPECT_FALSE(ui.getCurPopup());

    tools->userToolData = nullptr;
    send(Names::MOBILE_SHOW_SET_VIEW);
    EXPECT_DOUBLE_EQ(ui.mobileSetView->yAxisBar->getValue(), 0.57);
}

// --- friends ---------------------------------------------------------------------------------------------------------

TEST_F(MobilePopups, FriendsAreAnEmptyFrame) {
    send(Names::MOBILE_SHOW_FRIEND_VIEW);
    const Ref<MobileFriendView> view = ui.mobileFriendView;
    send(Names::MOBILE_SHOW_FRIEND_VIEW);
    EXPECT_EQ(ui.mobileFriendView, view);
    driver.click("topTab.item1");
    shot("friends");
    driver.click("closeBtn");
    EXPECT_FALSE(ui.mobileFriendView);
    EXPECT_FALSE(ui.getCurPopup());
}

} // namespace
