/*
 * Checks where the return button and an invitation lead in the desktop lobby. The helpers build on
 * each other: logIn() reaches the lobby, enterHall() the list of rooms, and enterRoom() goes
 * through the hall into a new room. From there the tests go back screen by screen, also after the
 * room has vanished, or skip the login and start inside a room.
 */
#include "battle/protocol/QMThreadProxy.h"
#include "constants/SceneStateConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/base/ModelAccess.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerBattleVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/display/testing/UiDriver.h"
#include "platform/display/tree/Stage.h"
#include "platform/loop/Worker.h"
#include "platform/services/Settings.h"
#include "startup/StartUp.h"
#include "tests/startup/DesktopLogin.h"
#include "tests/startup/Guest.h"
#include "tests/startup/ServerThread.h"

#include <cstdlib>

namespace qm {
namespace {

using Scenes = SceneStateConstants;

/// The whole client in the desktop lobby, played by its buttons. SHOTS names a folder for the pictures.
struct DesktopRoad : testing::Test, ModelAccess {
    DesktopRoad() {
        Settings::set("lobby", "desktop");
        Worker::setStart([] { StartUp::beginInBackground(); });
    }
    // This body runs before the members are destroyed, so the logic thread is told to end while
    // server and stage still exist.
    ~DesktopRoad() override { QMThreadProxy::terminateLogicThread(); }

    void logIn() {
        StartUp::begin(stage);
        enterDesktopLobby(driver);
        driver.wait("btnFree", 60'000);
    }
    void open(const std::string& button, const std::string& sign) {
        driver.wait(button, 60'000);
        driver.pause(300);
        driver.click(button);
        driver.wait(sign, 60'000);
        if (const char* folder = std::getenv("SHOTS")) {
            driver.pause(700); // pictures come
            // Named after the sign and not the button, because btnReturn leads to several screens
            // and its pictures would replace each other.
            driver.shot(std::string(folder) + "/road-" + sign + ".png");
        }
    }
    void enterHall() {
        open("btnFree", "freeView.btnEnter");
        open("freeView.btnEnter", "btnCreate");
    }
    void enterRoom() {
        enterHall();
        open("btnCreate", "btnOk");
        open("btnOk", "btnInvite");
    }
    template <class Condition>
    void await(const std::string& what, Condition condition) {
        // Waits up to 1200 times 50, so 60,000. The condition is asked once more afterwards and
        // must therefore have no side effects. A failure leaves only this function, and the test
        // goes on.
        for (int i = 0; i < 1200 && !condition(); ++i) driver.pause(50);
        ASSERT_TRUE(condition()) << what;
    }

    ServerThread server;
    Ref<Stage> stage = make<Stage>(1280, 720);
    UiDriver driver{stage};
};

TEST_F(DesktopRoad, LeadsIntoARoomAndBackToTheModes) {
    logIn();
    enterRoom();
    EXPECT_EQ(Scenes::state(), Scenes::ROOM_STATE);
    // The size changes between the steps, so that the way back is also walked in windows unlike
    // the 1280 by 720 of the start.
    stage->resize(1600, 1000);
    open("btnReturn", "btnTrain");
    EXPECT_FALSE(roomProxy()->room);
    stage->resize(1920, 1080);
    open("btnReturn", "freeView.btnEnter");
    open("btnReturn", "btnFree");
    EXPECT_EQ(Scenes::state(), Scenes::CHANNEL_SELECT_STATE);
}

/// A player dismissed from his room while he looks at his weapons comes back to the hall.
TEST_F(DesktopRoad, LeadsToTheHallFromAScreenOverARoomThatIsGone) {
    logIn();
    enterRoom();
    driver.click("btnWarehouse");
    // The warehouse has to be the current state before the room goes, otherwise this would be an
    // ordinary return from a room.
    Scenes::setFuState(Scenes::WAREHOUSE_STATE);
    roomProxy()->leaveRoom();
    await("the room is gone", [] { return !roomProxy()->room; });
    open("btnReturn", "btnTrain");
}

TEST_F(DesktopRoad, LeadsWhoIsInvitedIntoTheRoom) {
    // These have to be set before the client starts. With them it goes straight to the room, and
    // no login is typed here.
    for (const auto& [key, value] : {std::pair("isIT", "1"), {"channeltype", "3"}, {"hallid", "2"}, {"roomid", "1"}})
        Settings::set(std::string("loader.") + key, value);
    StartUp::begin(stage);
    driver.wait("btnInvite", 120'000);
    EXPECT_TRUE(roomProxy()->room->inEvilChannel());
    driver.wait("actView", 60'000);
    driver.click("actView.btnClose");
    open("btnReturn", "btnTrain");
}

} // namespace
} // namespace qm
