/*
 * Takes the desktop client through a squad's clan battles and checks which screen each ending
 * leads to: the opponent quits, the player dies, the battle breaks off while loading, he is
 * dismissed from the clan, or his connection is lost. The fixture has started the client before a
 * test's body runs, but logging in is left to the test. Guests form the other side, and both sides
 * have to search before a battle can be entered.
 */
#include "mvc/models/room/RoomProxy.h"
#include "mvc/models/team/TeamProxy.h"
#include "mvc/vo/room/RoomVO.h"
#include "tests/startup/battles/BattleClient.h"
#include "tests/startup/DesktopLogin.h"
#include "tests/startup/Guest.h"

namespace qm {
namespace {

/// From founding a clan through a squad into its battles, and back into the squad's room.
struct ClanBattle : BattleClient {
    ClanBattle() : BattleClient("desktop", 1) { begin(); } // the first kill decides
};

TEST_F(ClanBattle, LeadsBackIntoTheSquadsRoomHoweverItEnds) {
    enterDesktopLobby(driver);
    open("btnBattleGroup", "createView.btnCreate");
    open("createView.btnCreate", "btnOk");
    driver.type("txtInput", "长城守望者");
    driver.click("btnOk");
    driver.gone("btnOk");
    driver.wait("infoView.btnAnnounce");
    open("btnReturn", "btnTeam");
    open("btnTeam", "btn0");
    open("btn0", "battleHallPanel.btnJoin");
    open("battleHallPanel.btnJoin", "btnStart");
    // The wins in a row show how each battle was judged: 0 at first, 1 after the opponent quits, 0
    // again after the player's own death.
    driver.expect("txtWinTime", "连胜0场");

    Guest guest(driver);
    guest.joinSquad("星火燎原");
    // The guest searches only after btnCancel shows that the client's own search is running.
    const auto search = [&] {
        open("btnStart", "btnCancel");
        guest.searchSquad();
    };

    search();
    guest.enterClanBattle();
    awaitBattle();
    EXPECT_EQ(roomProxy()->room->fightType, RoomVO::TEAM_BATTLE);
    guest.battle->tell("QuitLadderBattle");
    driver.wait("btnClose", 60'000);
    shot("clan-battle-result");
    open("btnClose", "btnStart");
    driver.expect("txtWinTime", "连胜1场");
    shot("squad-after-battle");

    search();
    guest.enterClanBattle();
    awaitBattle();
    guest.shoot(ownId(), 100);
    driver.wait("btnClose", 60'000);
    open("btnClose", "btnStart");
    driver.expect("txtWinTime", "连胜0场");

    // The opponent leaves while the battle loads.
    search();
    // Nobody gets as far as fighting, so there is no result window to close, and btnStart itself
    // shows that the client is back in the squad's room.
    guest.enterClanBattle(false);
    guest.battle->tell("QuitLadderBattle");
    driver.wait("btnStart", 60'000);
    EXPECT_FALSE(render().inBattle);

    open("btnQuit", "battleHallPanel.btnJoin");
    open("btnReturn", "btn0");
    open("channelTab.item0", "freeView.btnEnter");
    createRoom();
    dieOnceInRoom(guest);
}

TEST_F(ClanBattle, WhoIsDismissedMeanwhileFindsTheModes) {
    enterDesktopLobby(driver);
    Guest bea(driver), cy(driver, "cy-0");
    const std::string& own = QMGameEngine::s().chaPlayer->account;
    const int32_t clan = bea.foundClan("星火燎原");
    cy.joinSquad("长城守望者");
    // The first pass dismisses him in the squad's room, the second during a battle. He applies and
    // is admitted anew in each, because the dismissal before ended his membership.
    for (const bool fights : {false, true}) {
        teamProxy()->applyJoinTeam(clan, [](const Ref<ApyJTR>&) {});
        driver.pause(500);
        bea.admit(own);
        open("btnTeam", "btn0");
        open("btn0", "battleHallPanel.btnJoin");
        open("battleHallPanel.btnJoin", "btnStart");
        if (fights) {
            open("btnStart", "btnCancel");
            cy.searchSquad();
            cy.enterClanBattle();
            awaitBattle();
        }
        bea.dismiss(own);
        // During a battle the dismissal shows only afterwards: the opponent quits, the result is
        // closed, and btnClose then leads to btnFree instead of the squad's btnStart.
        if (fights) {
            cy.battle->tell("QuitLadderBattle");
            open("btnClose", "btnFree");
        }
        driver.wait("btnFree");
        shot(fights ? "squad-dismissed-in-battle" : "squad-dismissed");
    }
}

TEST_F(ClanBattle, IsTakenUpAgainAfterTheNextLogin) {
    constexpr int32_t ofSix = 20;
    Guest bea(driver);
    bea.joinSquad("星火燎原", ofSix);
    {
        Guest former(driver, ServerConfig::appendStateServerId("ada"), "secret");
        former.joinSquad("长城守望者", ofSix);
        former.searchSquad();
        bea.searchSquad();
        bea.lobby->wait<JnBTBI>();
        former.joinBattle(former.lobby->wait<JnBTBI>()->a, 2);
        bea.enterClanBattle();
        // He begins before he vanishes, so that a battle under way is lost; bea's message then
        // shows that the server has noticed, before the client logs in.
        former.begin();
        former.vanish();
        bea.battle->wait<LdQBtl>();
    }
    logIn();
    driver.wait("btnOk", 60'000);
    driver.click("btnOk");
    bea.battle->wait<LdBgnReB>();
    awaitBattle();
    // The battle that was taken up again must still count for the squad, so this win has to raise
    // the row to 1.
    bea.battle->tell("QuitLadderBattle");
    driver.wait("btnClose", 60'000);
    open("btnClose", "btnStart");
    driver.expect("txtSquadName", "六人战队 第二小队 ada的小队");
    driver.expect("txtWinTime", "连胜1场");
    shot("squad-after-resuming");
}

} // namespace
} // namespace qm
