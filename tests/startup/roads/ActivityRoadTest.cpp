// From the login through the activity centre to a membership and its gift, on the sample server.
#include "battle/protocol/QMThreadProxy.h"
#include "hub/QMGameEngine.h"
#include "mvc/ui/UIManager.h"
#include "mvc/ui/vip/VipView.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/display/testing/UiDriver.h"
#include "platform/display/tree/Stage.h"
#include "platform/loop/Worker.h"
#include "platform/services/Calendar.h"
#include "platform/services/Settings.h"
#include "startup/StartUp.h"
#include "tests/startup/DesktopLogin.h"
#include "tests/startup/ServerThread.h"

#include <gmock/gmock.h>

namespace qm {
namespace {

// Presses named buttons of the desktop client and waits for a sign of each answer before it goes
// on. Three entries of the activity list are visited in turn: a missed day is made up for and a
// reward claimed, a purchase is opened and cancelled, and a membership is bought and its gift
// taken. The player object then confirms the outcome.
TEST(ActivityRoad, LeadsToAMembership) {
    // The server gets a fixed date, so that the day at item3 counts as missed whenever the test
    // runs.
    ServerThread server{0, Calendar::fromLocal(2026, 12, 20, 10)};
    Settings::set("lobby", "desktop");
    // Set before StartUp::begin, so that a worker started by it finds its function.
    Worker::setStart([] { StartUp::beginInBackground(); });
    const Ref<Stage> stage = make<Stage>(1280, 720);
    UiDriver driver{stage};
    StartUp::begin(stage);
    logInToDesktop(driver);

    driver.click("activity.list.item1");
    driver.wait("listDay.item3.uiMend"); // missed
    driver.click("listDay.item3");
    driver.wait("btnOk");
    driver.click("btnOk");
    driver.wait("listDay.item3.uiSign");
    driver.click("claim");
    driver.pause(1000);
    driver.expect("listRwd.item0.txtState", "已领取");

    driver.click("activity.list.item4");
    // Ends on the tab it began with, so that coming back to a tab is tried too.
    for (const char* tab : {"role", "gun", "role"}) {
        driver.wait("actView." + std::string(tab));
        driver.pause(500); // pictures come from the server
        driver.click("actView." + std::string(tab));
    }
    driver.wait("buy2505");
    driver.pause(500);
    driver.click("buy2505");
    driver.wait("btnCancel");
    driver.click("btnCancel");

    driver.click("activity.list.item3");
    driver.wait("vip");
    driver.pause(500);
    driver.click("vip");
    driver.wait("vipView");
    driver.click("btnGs");
    driver.wait("btnYes");
    driver.click("btnYes");
    driver.wait("vipView.uiIcon");
    const PlayerVO& player = *QMGameEngine::s().chaPlayer;
    EXPECT_EQ(player.vipAdvance(), 1);
    driver.click("vipView.uiTab.item2");
    driver.click("gift_list.item0.btnRcv");
    // Waits at most 100 times 50, then lets the expectation fail instead of hanging.
    for (int i = 0; i < 100 && player.vipIsRcv != 0; ++i) driver.pause(50);
    EXPECT_EQ(player.vipIsRcv, 0) << "the gift has come";
    driver.click("vipView.btnClose");
    driver.wait("btnFree");
    EXPECT_FALSE(UIManager::instance().vipView);
    // Comes last, while the server, stage and driver still exist.
    QMThreadProxy::terminateLogicThread();
}

} // namespace
} // namespace qm
