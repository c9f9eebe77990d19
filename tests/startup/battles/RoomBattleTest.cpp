/*
 * Fights battles out of a room in the mobile lobby and checks the way back into it. The
 * constructor logs in and creates the room, so the test starts there; a guest joins, and fight()
 * brings both into a battle. The first battle runs until the second death decides it, the later
 * one is left through the menu, and after each the room must still hold both players.
 */
#include "battle/protocol/QMThreadProxy.h"
#include "battle/render/QMRenderThread.h"
#include "battle/render/manager/QMBattleIOManager.h"
#include "battle/render/manager/QMBattleInfoManager.h"
#include "battle/render/model/QMRenderPlayer.h"
#include "hub/QMGameEngine.h"
#include "mvc/base/ModelAccess.h"
#include "mvc/manager/result/ResultProxy.h"
#include "mvc/manager/room/RoomProxy.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/BattleResultVo.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/display/testing/UiDriver.h"
#include "platform/display/tree/Stage.h"
#include "platform/loop/Worker.h"
#include "startup/DesktopKeys.h"
#include "startup/StartUp.h"
#include "platform/services/Settings.h"
#include "tests/startup/Guest.h"
#include "tests/startup/ServerThread.h"

#include <cstdlib>

namespace qm {
namespace {

/// From a room into its battle against another player, and back. SHOTS names a folder for the pictures.
struct RoomBattle : testing::Test, ModelAccess {
    // Ends in the client's own room. Its last sign, switchButton, is also how the test recognises
    // the room after a battle.
    RoomBattle() {
        Settings::set("lobby", "mobile");
        Worker::setStart([] { StartUp::beginInBackground(); });
        StartUp::begin(stage);
        driver.wait("btnLogin", 120'000);
        driver.type("txtName", "ada");
        driver.type("txtPassWord", "secret");
        driver.click("btnLogin");
        open("freeModel", "evilModel5.channelState");
        open("freeModel0", "rightView.chosen");
        open("createButton", "switchButton");
    }
    ~RoomBattle() override { QMThreadProxy::terminateLogicThread(); }

    void open(const std::string& button, const std::string& sign) {
        driver.wait(button, 60'000);
        driver.pause(300);
        driver.click(button);
        driver.wait(sign, 60'000);
    }
    static QMRenderThread& render() { return *QMThreadProxy::instance().renderThread(); }
    static QMRenderPlayer& self() { return *render().battleInfoManager->localPlayer; }
    // The number that shots must name. It holds for the battle and differs from the key under
    // which roomPlayers lists a player.
    static int32_t ownId() { return QMGameEngine::s().chaPlayer->bID; }

    template <class Condition>
    void await(const std::string& what, Condition condition) {
        for (int i = 0; i < 2400 && !condition(); ++i) driver.pause(50);
        ASSERT_TRUE(condition()) << what;
    }
    void shot(const std::string& name) {
        if (const char* folder = std::getenv("SHOTS")) driver.shot(std::string(folder) + "/" + name + ".png");
    }
    // Expects a guest who has already joined. With fromPopup a window is opened first and the
    // start goes through the proxy, so the battle has to begin over an open popup.
    void fight(Guest& guest, bool fromPopup = false) {
        guest.getReady();
        driver.pause(300);
        if (fromPopup) {
            open("rank", "rankTypeTab");
            roomProxy()->startGame(); // as when somebody else is the host
        } else {
            driver.click("quickEnterButton");
        }
        guest.enterBattle();
        // Returns at the birth and does not wait until the player can be hurt; whoever shoots next
        // has to do that.
        await("the player's birth", [] { return render().inBattle && self().hp > 0; });
    }

    ServerThread server{2}; // kills decide
    Ref<Stage> stage = make<Stage>(1280, 720);
    UiDriver driver{stage};
    Ref<DesktopKeys> keys = make<DesktopKeys>(stage); // with a mouse, which results need back
};

TEST_F(RoomBattle, EndsWithItsResultAndLeadsBackIntoTheRoom) {
    Guest guest(driver);
    guest.join(roomProxy()->room->id);
    fight(guest);
    EXPECT_EQ(render().battleInfoManager->netPlayers.size(), 1);
    EXPECT_NE(ownId(), toInt32(roomProxy()->roomPlayers.getKey(0))) << "a battle has numbers of its own";

    constexpr int64_t invincible = 3500;
    driver.pause(invincible);
    // Two hits against a life of 100: the 40 leave exactly 60, and the 70 are more than the rest,
    // so death is asked for as hp <= 0 and not as a fixed value.
    guest.shoot(ownId(), 40);
    await("a wound", [] { return self().hp == 60; });
    guest.shoot(ownId(), 70);
    await("the player's death", [] { return self().hp <= 0; });
    shot("dead");
    await("his next life", [] { return self().hp == 100; });
    // The new life starts with the same spell in which hits do not count, so it is waited out
    // again.
    driver.pause(invincible);
    guest.shoot(ownId(), 100);

    driver.wait("btnClose", 60'000);
    shot("result");
    const BattleResultVo& own = *resultProxy()->selfBattleVo();
    EXPECT_EQ(own.resultFlag, BattleResultVo::LOSE);
    // One death came from the hits of 40 and 70, the other from the single 100; together they
    // reach the 2 that the server was given.
    EXPECT_EQ(own.deathCount, 2);
    EXPECT_EQ(resultProxy()->bottomKillCount, 2);
    driver.click("btnClose");
    driver.wait("switchButton", 60'000);
    EXPECT_EQ(roomProxy()->players.size(), 2);

    // The next battle begins from here as the first one did, also while a popup is open, and can be left before its end.
    fight(guest, true);
    // The window opened before the start must be gone, since Esc is now meant for the battle's
    // menu.
    EXPECT_FALSE(UIManager::instance().getCurPopup());
    driver.key("Esc");
    shot("menu");
    driver.click("btnExit");
    await("the end", [] { return !render().inBattle; });
    driver.wait("switchButton", 60'000);
    // The guest is told that his opponent left, yet leaving the battle does not mean leaving the
    // room.
    EXPECT_TRUE(guest.battle->wait<LdQBtl>());
    EXPECT_EQ(roomProxy()->players.size(), 2);
}

} // namespace
} // namespace qm
