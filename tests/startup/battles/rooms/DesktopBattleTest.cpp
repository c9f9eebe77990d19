/*
 * Takes a host and a guest through one room, with both moved along by the same driver. The
 * constructor leaves the host in a new room. The test then changes mode and map, dismisses the
 * guest, lets him in again, fights and closes the result. Buttons do the work, while roomProxy()
 * shows whether the model has followed them.
 */
#include "config/MapConfig.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "tests/startup/battles/BattleClient.h"
#include "tests/startup/DesktopLogin.h"
#include "tests/startup/Guest.h"

namespace qm {
namespace {

/// The desktop lobby's room, from its making to its battle and back, against another player.
struct DesktopBattle : BattleClient {
    DesktopBattle() : BattleClient("desktop", 1) { // a kill decides
        begin();
        enterDesktopLobby(driver);
        open("btnFree", "freeView.btnEnter");
        createRoom();
    }

    void choose(const std::string& list, int entry) {
        driver.click(list);
        driver.click("menu.item" + toText(entry));
    }
    void shotWithPictures(const std::string& name) {
        if (std::getenv("SHOTS")) driver.pause(700); // they come
        shot(name);
    }
};

TEST_F(DesktopBattle, LeadsBackIntoTheSameRoom) {
    const int32_t id = roomProxy()->room->id;
    // Held by reference, so that the conditions below read the present settings. The map's key is
    // copied, since it is compared after the change.
    const RoomSetVO& settings = *roomProxy()->room->mode;
    const std::string map = settings.map->key;
    choose("btnWeapon", 1);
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
    // One player left means the host alone. Without this wait the second join could overtake the
    // dismissal.
    await("the guest is gone", [] { return roomProxy()->players.size() == 1; });
    guest.join(id);
    guest.getReady();
    driver.pause(300);
    shotWithPictures("desktop-room");
    driver.click("btnStart");
    guest.enterBattle();
    awaitBattle();
    // A hit of 100 takes a whole life, and as one kill decides, it also ends the battle.
    guest.shoot(ownId(), 100);
    open("btnClose", "btnInvite");
    shotWithPictures("desktop-room-after-battle");
    // The same id shows that the room outlived the battle and no new one was made.
    EXPECT_EQ(roomProxy()->room->id, id);
    EXPECT_EQ(roomProxy()->players.size(), 2);
    await("the host may dismiss again", [&] { return bool(driver.find("btnKick")); });
    driver.expect("btnStart.txtLabel", "开始游戏");
}

} // namespace
} // namespace qm
