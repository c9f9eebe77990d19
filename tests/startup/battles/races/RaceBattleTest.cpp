/*
 * Moves the test server's clock through the stages of a competition and checks that the desktop
 * client follows: call, waiting, rounds, rank or elimination, and the way back to the lobby. The
 * constructor already logs in, so a test starts by enrolling. Before each step of the clock,
 * client and guests have done what the next stage needs. The battles themselves are waited for
 * through BattleClient.
 */
#include "mvc/models/race/RaceProxy.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/services/Calendar.h"
#include "tests/startup/battles/BattleClient.h"
#include "tests/startup/DesktopLogin.h"
#include "tests/startup/Guest.h"

namespace qm {
namespace {

/// From a room into a competition, through its rounds and back.
struct RaceBattle : BattleClient {
    // at() can be called for the base's arguments because it is static and needs no finished
    // object. The clock starts two minutes before the first call, which leaves time to enrol.
    RaceBattle() : BattleClient("desktop", 1, at(12, 28)) { // the first kill decides
        begin();
        enterDesktopLobby(driver);
    }

    static double at(int hour, int minute, int second = 0) {
        return Calendar::fromLocal(2026, 5, 3, hour, minute, second);
    }
    void openRoom() {
        open("btnFree", "freeView.btnEnter");
        createRoom();
    }
};

TEST_F(RaceBattle, LeadsThroughTwoRoundsAndLeavesTheRoomFree) {
    constexpr int32_t noon = 7, afternoon = 8; // half past twelve, half past two
    Guest guest(driver);
    raceProxy()->registCompetition(noon);
    guest.enrol(noon);
    openRoom();
    const int32_t former = roomProxy()->room->id;

    server.setTime(at(12, 30));
    driver.wait("btnAccept", 60'000);
    shot("race-call-room");
    open("btnAccept", "txtWait");
    driver.pause(500);
    shot("race-waiting");
    guest.lobby->wait<IPCmp>();
    guest.takePart(noon);
    driver.pause(500);
    // Client and guest have both accepted by now; the round is entered only after this step of the
    // clock.
    server.setTime(at(12, 30, 50));
    guest.enterRound();
    awaitBattle();
    EXPECT_EQ(roomProxy()->room->fightType, RoomVO::RACE);
    shot("race-first-round");
    guest.shoot(ownId(), 150); // in spite of his vest
    driver.wait("selectState.txtTitle", 60'000);
    driver.pause(500);
    shot("race-goes-on");
    // Ends the guest's link to the first round before he enters the second.
    guest.battle->link->close();

    server.setTime(at(12, 32));
    guest.enterRound();
    awaitBattle();
    guest.shoot(ownId(), 150); // in spite of his vest
    driver.wait("topState.btnLeave", 60'000);
    driver.expect("topState.txtRank", "第2名");
    shot("race-second");
    open("topState.btnLeave", "btnReturn");
    shot("race-screen");
    open("btnReturn", "btnFree");

    // The next call reaches him in a battle, and nobody else comes.
    openRoom();
    EXPECT_NE(roomProxy()->room->id, former);
    raceProxy()->registCompetition(afternoon);
    // Two minutes before the call, so that the battle in the room is under way when it comes.
    server.setTime(at(14, 28));
    fightInRoom(guest);
    server.setTime(at(14, 30));
    driver.wait("txtTip", 60'000);
    driver.pause(300);
    shot("race-call-in-battle");
    driver.key("Y");
    driver.wait("txtWait", 60'000);
    await("the end of the battle", [] { return !render().inBattle; });
    driver.pause(500);
    shot("race-waiting-after-battle");
    server.setTime(at(14, 30, 50));
    // The client is the only one enrolled for this competition, so the waiting ends without a
    // round.
    driver.gone("txtWait", 60'000);
    driver.pause(500);
    shot("race-cancelled");
    open("btnReturn", "btnFree");
    openRoom();
}

TEST_F(RaceBattle, IsOverAtHalfTimeForWhoeverWouldNotGoOn) {
    constexpr int32_t noon = 7;
    Guest bea(driver), cy(driver, "cy-0");
    raceProxy()->registCompetition(noon);
    bea.enrol(noon), cy.enrol(noon);
    server.setTime(at(12, 30));
    for (Guest* guest : {&bea, &cy}) {
        guest->lobby->wait<IPCmp>();
        guest->takePart(noon);
    }
    open("btnAccept", "txtWait"); // the last one: among equals he is the third
    driver.pause(500);
    server.setTime(at(12, 30, 50));
    const auto entry = make<JoinLadderBattle>();
    // The message from the lobby supplies what the entry on the battle link has to carry, so it
    // must be awaited before the link is used.
    entry->a = cy.lobby->wait<JnCtBI>()->a;
    cy.battle = make<GuestLink>(driver, 2);
    cy.battle->tell(servletOf<JoinLadderBattle>(), entry);
    bea.enterRound();
    cy.battle->tell(BattleBeginState::servletName);
    awaitBattle();
    // All three are alive and without a kill, so passing half time is what forces the choice.
    server.setTime(at(12, 34, 10));
    bea.battle->wait<CompetitionEliminateBattle>();
    driver.pause(1000);
    shot("race-eliminated");
    // The news of his elimination comes while the battle still runs for him; he is out only after
    // he leaves through resultState.
    EXPECT_TRUE(render().inBattle);
    driver.wait("resultState.btnLeave", 60'000);
    driver.pause(500);
    shot("race-out");
    driver.expect("resultState.txtRank", "3/3");
    open("resultState.btnLeave", "btnReturn");
    EXPECT_FALSE(render().inBattle);
    open("btnReturn", "btnFree");
}

} // namespace
} // namespace qm
