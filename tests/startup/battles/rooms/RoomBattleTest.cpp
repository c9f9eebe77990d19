#include "battle/render/manager/QMBattleIOManager.h"
#include "mvc/models/result/ResultProxy.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/BattleResultVo.h"
#include "mvc/vo/room/RoomVO.h"
#include "startup/DesktopKeys.h"
#include "tests/startup/battles/BattleClient.h"
#include "tests/startup/Guest.h"

namespace qm {
namespace {

/// From a room into its battle against another player, and back.
struct RoomBattle : BattleClient {
    RoomBattle() : BattleClient("mobile", 2) { // kills decide
        begin();
        logIn();
        open("freeModel", "evilModel5.channelState");
        open("freeModel0", "rightView.chosen");
        open("createButton", "switchButton");
    }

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
        awaitBirth();
    }

    Ref<DesktopKeys> keys = make<DesktopKeys>(stage); // with a mouse, which results need back
};

TEST_F(RoomBattle, EndsWithItsResultAndLeadsBackIntoTheRoom) {
    Guest guest(driver);
    guest.join(roomProxy()->room->id);
    fight(guest);
    EXPECT_EQ(render().battleInfoManager->netPlayers.size(), 1);
    EXPECT_NE(ownId(), toInt32(roomProxy()->roomPlayers.getKey(0))) << "a battle has numbers of its own";

    driver.pause(invincible);
    guest.shoot(ownId(), 40);
    await("a wound", [] { return self().hp == 60; });
    guest.shoot(ownId(), 70);
    await("the player's death", [] { return self().hp <= 0; });
    shot("dead");
    await("his next life", [] { return self().hp == 100; });
    driver.pause(invincible);
    guest.shoot(ownId(), 100);

    driver.wait("btnClose", 60'000);
    shot("result");
    const BattleResultVo& own = *resultProxy()->selfBattleVo();
    EXPECT_EQ(own.resultFlag, BattleResultVo::LOSE);
    EXPECT_EQ(own.deathCount, 2);
    EXPECT_EQ(resultProxy()->bottomKillCount, 2);
    driver.click("btnClose");
    driver.wait("switchButton", 60'000);
    EXPECT_EQ(roomProxy()->players.size(), 2);

    // The next battle begins from here as the first one did, also while a popup is open, and can be left before its
    // end.
    fight(guest, true);
    EXPECT_FALSE(UIManager::instance().getCurPopup());
    driver.key("Esc");
    shot("menu");
    driver.click("btnExit");
    await("the end", [] { return !render().inBattle; });
    driver.wait("switchButton", 60'000);
    EXPECT_TRUE(guest.battle->wait<LdQBtl>());
    EXPECT_EQ(roomProxy()->players.size(), 2);
}

} // namespace
} // namespace qm
