/*
 * Follows a room of the desktop lobby from its settings through a battle and back into the same
 * room. The fixture's constructor logs in and creates the room, so the test begins inside it as
 * its owner. Settings and players are changed through the screen, then read from `roomProxy()`
 * once they have arrived. A `Guest` is the second player: he is kicked, comes back, gets ready and
 * fires the shot that ends the battle.
 */
#include "battle/protocol/QMThreadProxy.h"
#include "battle/render/QMRenderThread.h"
#include "battle/render/manager/QMBattleInfoManager.h"
#include "battle/render/model/QMRenderPlayer.h"
#include "config/MapConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/base/ModelAccess.h"
#include "mvc/manager/room/RoomProxy.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomSetVO.h"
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

/// The desktop lobby's room, from its making to its battle and back, against another player.
struct DesktopBattle : testing::Test, ModelAccess {
    DesktopBattle() {
        Settings::set("lobby", "desktop");
        Worker::setStart([] { StartUp::beginInBackground(); });
        StartUp::begin(stage);
        enterDesktopLobby(driver);
        open("btnFree", "freeView.btnEnter");
        open("freeView.btnEnter", "btnCreate");
        open("btnCreate", "btnOk");
        open("btnOk", "btnInvite");
    }
    // The logic thread must end while the server and the stage still exist, and members go only
    // after this body.
    ~DesktopBattle() override { QMThreadProxy::terminateLogicThread(); }

    void open(const std::string& button, const std::string& sign) {
        driver.wait(button, 60'000);
        driver.pause(300);
        driver.click(button);
        driver.wait(sign, 60'000);
    }
    template <class Condition>
    void await(const std::string& what, Condition condition) {
        for (int i = 0; i < 2400 && !condition(); ++i) driver.pause(50);
        ASSERT_TRUE(condition()) << what;
    }
    // Opens the list and takes an entry by its index, counted from 0: entry 1 is "menu.item1".
    void choose(const std::string& list, int entry) {
        driver.click(list);
        driver.click("menu.item" + toText(entry));
    }
    void shot(const std::string& name) {
        if (const char* folder = std::getenv("SHOTS")) {
            driver.pause(700); // pictures come
            driver.shot(std::string(folder) + "/" + name + ".png");
        }
    }

    ServerThread server{1}; // a kill decides
    Ref<Stage> stage = make<Stage>(1280, 720);
    UiDriver driver{stage};
};

TEST_F(DesktopBattle, LeadsBackIntoTheSameRoom) {
    const int32_t id = roomProxy()->room->id;
    // The reference stays with the room's settings, so the conditions below see each change. The
    // map's key is copied, as the old one is needed for comparison.
    const RoomSetVO& settings = *roomProxy()->room->mode;
    const std::string map = settings.map->key;
    choose("btnWeapon", 1);
    // A choice takes effect only after a while, so each is awaited before the next click. Mode 0
    // is the first entry.
    await("another mode", [&] { return settings.modeId != 0; });
    choose("btnWeapon", 0);
    await("the first mode", [&] { return settings.modeId == 0; });
    choose("btnMap", 1);
    await("another map", [&] { return settings.map->key != map; });

    Guest guest(driver);
    guest.join(id);
    driver.wait("teamRight.player0");
    driver.click("teamRight.player0");
    driver.key("Esc");
    driver.click("btnKick");
    // Only the owner is left. The guest may join again only after this, or the count could still
    // mean his first stay.
    await("the guest is gone", [] { return roomProxy()->players.size() == 1; });
    guest.join(id);
    guest.getReady();
    driver.pause(300);
    shot("desktop-room");
    driver.click("btnStart");
    guest.enterBattle();
    const auto& render = QMThreadProxy::instance().renderThread();
    await("the player's birth", [&] { return render->inBattle && render->battleInfoManager->localPlayer->hp > 0; });

    constexpr int64_t invincible = 3500;
    // The shot has to wait until the player can be hurt after his birth.
    driver.pause(invincible);
    // The server's battle goal is 1, so this kill ends the battle and brings up "btnClose".
    guest.shoot(QMGameEngine::s().chaPlayer->bID, 100);
    open("btnClose", "btnInvite");
    shot("desktop-room-after-battle");
    // The same id and both players show that the old room was kept and no new one made. The start
    // button must offer a new battle again.
    EXPECT_EQ(roomProxy()->room->id, id);
    EXPECT_EQ(roomProxy()->players.size(), 2);
    driver.wait("btnKick");
    driver.expect("btnStart.txtLabel", "开始游戏");
}

} // namespace
} // namespace qm
