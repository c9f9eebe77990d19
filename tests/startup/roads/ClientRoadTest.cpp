/*
 * Walks through the mobile lobby from the login to a room, the store and the personal screens.
 * Most steps go through open(), which presses a button and waits for a part of the screen behind
 * it; sees() then compares shown texts with the sample data. Meanwhile checkText looks at the
 * notifications for texts that were not found. The fixture only holds the server, stage and
 * driver, and the test itself starts the client.
 */
#include "mvc/base/ModelAccess.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/display/testing/UiDriver.h"
#include "platform/display/tree/Stage.h"
#include "platform/services/Settings.h"
#include "startup/StartUp.h"
#include "tests/startup/Guest.h"
#include "tests/startup/ServerThread.h"

#include <cstdlib>
#include <gmock/gmock.h>

namespace qm {
namespace {

/// The whole client against the sample server, played by its buttons alone. SHOTS names a folder for the pictures.
struct ClientRoad : testing::Test, ModelAccess {
    ClientRoad() { Settings::set("lobby", "mobile"); }
    void shot(const std::string& name) {
        if (const char* folder = std::getenv("SHOTS")) {
            driver.pause(1000); // pictures come
            driver.shot(std::string(folder) + "/" + name + ".png");
        }
    }
    void open(const std::string& button, const std::string& sign) {
        driver.wait(button);
        driver.click(button);
        driver.wait(sign, 60'000);
        shot(button);
    }

    void sees(const std::string& text) {
        // Up to 400 pauses of 50, so 20,000 in all. The search runs over the whole listing of
        // names, in which a part stands with its text, as in userName "bea".
        for (int i = 0; i < 400 && driver.names().find(text) == std::string::npos; ++i) driver.pause(50);
        EXPECT_THAT(driver.names(), testing::HasSubstr(text));
    }

    /// The key of a text that is missing shows in its place.
    static void checkText(const Notification& notification) {
        const std::string& name = notification.name;
        const bool shown = name == Names::SHOW_TIP_VIEW || name == Names::SHOW_ALERT_VIEW || name == Names::GET_SYS_MSG;
        const std::string text = notification.body.toText();
        // Keys are plain ASCII and the real texts are not, so one other character is enough to
        // pass. An empty text counts as all ASCII and fails too. Bodies that are objects are left
        // out.
        if (shown && !notification.body.object()) EXPECT_FALSE(std::ranges::all_of(text, isascii)) << text;
    }

    // Members are made in this order and destroyed in reverse, so the server outlives the stage
    // and its driver.
    ServerThread server;
    Ref<Stage> stage = make<Stage>(1280, 720);
    UiDriver driver{stage};
};

TEST_F(ClientRoad, LeadsThroughAllScreens) {
    // Set before the start, so that messages sent while the client loads are checked as well.
    ApplicationFacade::getInstance().watcher = checkText;
    StartUp::begin(stage);
    driver.wait("btnLogin", 120'000);
    shot("login");
    driver.type("txtName", "ada");
    driver.type("txtPassWord", "secret");
    driver.click("btnLogin");
    driver.wait("freeModel", 60'000);
    shot("home");

    open("freeModel", "evilModel5.channelState");
    open("freeModel0", "rightView.chosen");
    driver.expect("roomNum", "房间总数:12");
    open("createButton", "switchButton");
    Guest guest(driver);
    guest.join(roomProxy()->room->id);
    sees("userName \"bea\"");
    shot("room");

    open("store", "storeShowView.buyButton");
    sees("gMoney \"金币:52000\"");
    open("storeShowView.buyButton", "btnCancel");
    driver.click("btnCancel");
    open("storage", "bagTab");
    sees("itemName \"远征\"");
    open("person", "toptab");
    sees("personName \"ada\"");
    driver.click("closeButton");
    open("rank", "rankTypeTab");
    sees("list.item0.rank \"1\"");
    driver.click("closeBtn");
    open("setting", "defaultButton");
    driver.click("closeButton");
    driver.click("home");
    driver.wait("freeModel");
}

} // namespace
} // namespace qm
