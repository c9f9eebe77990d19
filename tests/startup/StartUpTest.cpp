/*
 * Runs the program's start against a `StepClock` and checks what it leaves behind: the progress
 * text, the device's exit code and the state of `PreLoader` and `QMGameEngine`. The settings
 * choose the case, so each one is written before `StartUp::begin`. The driver is handed the same
 * clock, which lets the tests pin texts and exits to a moment instead of sleeping. Two further
 * tests look at the version check alone and at the guide that counts its showings in local
 * storage.
 */
#include "startup/StartUp.h"

#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "platform/display/testing/UiDriver.h"
#include "platform/display/tree/Stage.h"
#include "platform/gpu/GpuStage.h"
#include "platform/loop/Clock.h"
#include "platform/services/Device.h"
#include "platform/services/LocalStorage.h"
#include "platform/services/Settings.h"
#include "startup/PluginGuides.h"

#include <gtest/gtest.h>

namespace qm {
namespace {

struct StartsUp : testing::Test {
    StepClock clock;
    Ref<Stage> stage = make<Stage>(1280, 720);
    UiDriver driver{stage, &clock};

    void start(const std::string& update = "none") {
        Settings::set("extension.update", update);
        StartUp::begin(stage);
    }
    // The engine holding a stage is the sign that the program was made, so the tests for waiting
    // and failing starts expect this to be false.
    static bool programThere() { return static_cast<bool>(QMGameEngine::s()._stage); }
};

TEST_F(StartsUp, WaitsForTheAnswerWhetherThereIsAnUpdate) {
    start("silent");
    clock.advance(60'000);
    driver.expect("textProgress", "检查更新...");
    EXPECT_FALSE(programThere());
}

TEST_F(StartsUp, MakesTheProgramWhenThereIsNone) {
    Settings::set("extension.configVersion", "5");
    start();
    driver.wait("textProgress");
    clock.advance(100);
    driver.absent("textProgress");
    EXPECT_TRUE(programThere());
    EXPECT_EQ(PreLoader::s().PLATFORM, 1);
    EXPECT_TRUE(PreLoader::s().mainReelBytes);
    EXPECT_EQ(QMGameEngine::s().configVersion, "5");
}

TEST_F(StartsUp, ShowsHowFarAnUpdateIsAndLeavesOnceItIsInstalled) {
    start("start");
    // The progress is tied to the clock: 50% at 550 ms and 100% by 1550 ms.
    clock.advance(550);
    driver.expect("textProgress", "下载中（50%）");
    stage->dispatchEvent("activate");
    EXPECT_EQ(Device::exitCode(), 0);
    clock.advance(1000);
    driver.expect("textProgress", "下载中（100%）");
    EXPECT_FALSE(programThere());
}

TEST_F(StartsUp, LeavesAfterAFailedUpdate) {
    start("fail");
    // The message still stands at 2900 ms with exit code 0, and 200 ms later the code is 1, so the
    // exit falls between 2900 and 3100 ms.
    clock.advance(2900);
    driver.expect("textProgress", "更新失败");
    EXPECT_EQ(Device::exitCode(), 0);
    clock.advance(200);
    EXPECT_EQ(Device::exitCode(), 1);
}

TEST_F(StartsUp, DoesNotStartWithoutTheWholePackage) {
    for (const char* fault : {"ioError", "missingFrame"}) {
        Settings::set("package.fault", fault);
        start();
        clock.advance(1000);
        EXPECT_FALSE(programThere()) << fault;
    }
}

TEST_F(StartsUp, GoesOnWhenNothingCanBeRemembered) {
    // A folder takes the place of the storage file, so the file can't be opened. The start must
    // still get as far as "moduleState", only without a shared state.
    std::filesystem::create_directory(Settings::folder() / "storage.db");
    GpuStage::instance().scriptDrivers({"OpenGL"});
    start();
    clock.advance(200);
    EXPECT_FALSE(PreLoader::s().sharedState);
    EXPECT_EQ(QMGameEngine::s().gameState, "moduleState");
}

TEST_F(StartsUp, AnInvitationNamesItsServer) {
    // Each value is read from a setting with the prefix "loader.", so "loader.hallid" = "3"
    // arrives as the number 3. No room is named, which leaves `roomid` at 0.
    for (auto [name, value] : {std::pair("isIT", "1"), {"invitesid", "9"}, {"hallid", "3"}, {"inviterid", "ann"}})
        Settings::set(std::string("loader.") + name, value);
    GpuStage::instance().scriptDrivers({"OpenGL"});
    start();
    clock.advance(200);
    EXPECT_EQ(PreLoader::s().InnerSID, "9");
    EXPECT_EQ(QMGameEngine::s().hallid, 3);
    EXPECT_EQ(QMGameEngine::s().roomid, 0);
    EXPECT_EQ(QMGameEngine::s().inviterId, "ann");
    const std::string guest = QMGameEngine::s().PlatformParams["id"].toText();
    EXPECT_EQ(guest.size(), 27U);
    EXPECT_EQ(LocalStorage::open("qm_noreg")->get("Tourist").toText(), guest) << "the same at the next start";
}

TEST(Runtime, VersionsBeforeElevenFiveAreRefused) {
    // 11,5 is the lowest version served. "10,9" is refused although 9 is more than 5, as the major
    // number decides first, and text without a version is refused too.
    for (auto [version, serves] : {std::pair("Linux 11,4,0,0", false),
                                   {"Linux 11,5,0,0", true},
                                   {"Linux 12,0,0,0", true},
                                   {"Linux 10,9,0,0", false},
                                   {"nonsense", false}})
        EXPECT_EQ(StartUp::runtimeServes(version), serves) << version;
}

TEST_F(StartsUp, TheUpdateGuideCountsItsShowings) {
    // The count goes down from showing to showing, -1 and then -2, and the second one brings the
    // longer text. The guide leaves the stage after each pass, so the next `expect` meets only the
    // new one.
    for (auto [shown, text] : {std::pair(-1, "请稍候"), {-2, "建议您使用IE内核浏览器进行游戏\n请稍候"}}) {
        auto guide = make<PluginUpdateGuide>();
        stage->add(guide);
        EXPECT_EQ(LocalStorage::open("pluginupdate")->get("vercheck").toInt32(), shown);
        driver.expect("txtWait", text);
        guide->leaveParent();
    }
}

} // namespace
} // namespace qm
