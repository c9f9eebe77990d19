/*
 * Leads the desktop client through competitions by moving the test server's clock from one stage
 * to the next. The constructor starts the client and logs in, so a test begins in the lobby,
 * enrols, accepts the call and waits for its round. Guests go through the same stages over their
 * own links, and the clock moves on only after the enrolments and acceptances that the next stage
 * builds on. One test goes as far as a final rank and then through a call that nobody else
 * answers; the other ends at half time.
 */
#include "battle/protocol/QMThreadProxy.h"
#include "battle/render/QMRenderThread.h"
#include "battle/render/manager/QMBattleInfoManager.h"
#include "battle/render/model/QMRenderPlayer.h"
#include "hub/QMGameEngine.h"
#include "mvc/base/ModelAccess.h"
#include "mvc/manager/race/RaceProxy.h"
#include "mvc/manager/room/RoomProxy.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/display/testing/UiDriver.h"
#include "platform/display/tree/Stage.h"
#include "platform/loop/Worker.h"
#include "platform/services/Calendar.h"
#include "platform/services/Settings.h"
#include "startup/StartUp.h"
#include "tests/startup/DesktopLogin.h"
#include "tests/startup/Guest.h"
#include "tests/startup/ServerThread.h"

#include <cstdlib>

namespace qm {
namespace {

/// From a room into a competition, through its rounds and back. SHOTS names a folder for the pictures.
struct RaceBattle : testing::Test, ModelAccess {
    // May use the server, stage and driver at once, because members are initialised before this
    // body runs.
    RaceBattle() {
        Settings::set("lobby", "desktop");
        Worker::setStart([] { StartUp::beginInBackground(); });
        StartUp::begin(stage);
        enterDesktopLobby(driver);
    }
    ~RaceBattle() override { QMThreadProxy::terminateLogicThread(); }

    // The day is the same for all moments, so they differ only by the time: at(12, 30, 50) is
    // fifty seconds after at(12, 30).
    static double at(int hour, int minute, int second = 0) {
        return Calendar::fromLocal(2026, 5, 3, hour, minute, second);
    }
    void open(const std::string& button, const std::string& sign) {
        driver.wait(button, 60'000);
        driver.pause(300);
        driver.click(button);
        driver.wait(sign, 60'000);
    }
    void openRoom() {
        open("btnFree", "freeView.btnEnter");
        open("freeView.btnEnter", "btnCreate");
        open("btnCreate", "btnOk");
        open("btnOk", "btnInvite");
    }
    static QMRenderThread& render() { return *QMThreadProxy::instance().renderThread(); }
    static QMRenderPlayer& self() { return *render().battleInfoManager->localPlayer; }
    template <class Condition>
    void await(const std::string& what, Condition condition) {
        for (int i = 0; i < 2400 && !condition(); ++i) driver.pause(50);
        ASSERT_TRUE(condition()) << what;
    }
    void awaitBattle() {
        // inBattle is asked first, because self() goes through to the local player without a
        // check.
        await("the player's birth", [] { return render().inBattle && self().hp > 0; });
        constexpr int64_t invincible = 3500;
        driver.pause(invincible);
    }
    void shot(const std::string& name) {
        if (const char* folder = std::getenv("SHOTS")) driver.shot(std::string(folder) + "/" + name + ".png");
    }

    ServerThread server{1, at(12, 28)}; // the first kill decides
    Ref<Stage> stage = make<Stage>(1280, 720);
    UiDriver driver{stage};
};

TEST_F(RaceBattle, LeadsThroughTwoRoundsAndLeavesTheRoomFree) {
    constexpr int32_t noon = 7, afternoon = 8; // half past twelve, half past two
    Guest guest(driver);
    raceProxy()->registCompetition(noon);
    guest.enrol(noon);
    openRoom();
    // Kept for the comparison with the room opened after the race, which must have another number.
    const int32_t former = roomProxy()->room->id;

    server.setTime(at(12, 30));
    driver.wait("btnAccept", 60'000);
    shot("race-call-room");
    open("btnAccept", "txtWait");
    driver.pause(500);
    shot("race-waiting");
    // The guest takes part only when his own call has arrived, and both players are in before the
    // clock moves on to the round.
    guest.lobby->wait<IPCmp>();
    guest.takePart(noon);
    driver.pause(500);
    server.setTime(at(12, 30, 50));
    guest.enterRound();
    awaitBattle();
    EXPECT_EQ(roomProxy()->room->fightType, RoomVO::RACE);
    shot("race-first-round");
    // The player dies in both rounds, but the first death leads to selectState and a further
    // round, and only the second to topState with his rank.
    guest.shoot(QMGameEngine::s().chaPlayer->bID, 100);
    driver.wait("selectState.txtTitle", 60'000);
    driver.pause(500);
    shot("race-goes-on");
    // This link belongs to the finished round; enterRound() is called again for the next one.
    guest.battle->link->close();

    server.setTime(at(12, 32));
    guest.enterRound();
    awaitBattle();
    guest.shoot(QMGameEngine::s().chaPlayer->bID, 100);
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
    server.setTime(at(14, 28));
    guest.join(roomProxy()->room->id);
    guest.getReady();
    driver.pause(300);
    driver.click("btnStart");
    guest.enterBattle();
    awaitBattle();
    server.setTime(at(14, 30));
    driver.wait("txtTip", 60'000);
    driver.pause(300);
    shot("race-call-in-battle");
    // The call finds him fighting, so it is answered by a key instead of btnAccept, and the answer
    // also has to end the battle.
    driver.key("Y");
    driver.wait("txtWait", 60'000);
    await("the end of the battle", [] { return !render().inBattle; });
    driver.pause(500);
    shot("race-waiting-after-battle");
    server.setTime(at(14, 30, 50));
    // The guest never enrolled for this competition, so the waiting view goes away without leading
    // into a round.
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
    // The steps of cy are written out so that bea's enterRound() falls between his entry and his
    // BattleBeginState.
    const auto entry = make<JoinLadderBattle>();
    entry->a = cy.lobby->wait<JnCtBI>()->a;
    cy.battle = make<GuestLink>(driver, 2);
    cy.battle->tell(servletOf<JoinLadderBattle>(), entry);
    bea.enterRound();
    cy.battle->tell(BattleBeginState::servletName);
    awaitBattle();
    // Nobody has fired a shot, so the clock alone brings about the elimination, and it has to
    // choose among equals.
    server.setTime(at(12, 34, 10));
    bea.battle->wait<CompetitionEliminateBattle>();
    driver.pause(1000);
    shot("race-eliminated");
    // Being eliminated does not yet take him out: inBattle still holds here and must be false only
    // after resultState.btnLeave.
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
