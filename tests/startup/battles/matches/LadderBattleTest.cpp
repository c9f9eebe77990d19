/*
 * Plays ladder matches on the desktop client to their end, out through the menu and across a lost
 * connection, and checks the score, the room and the search afterwards. BattleClient brings the
 * client, the server and the helpers for waiting; the fixture chooses their settings and calls
 * begin(), so a test's body starts at the login. Guests are the opponents, except in LadderAlone,
 * which passes true for opponents and reports the deadly hit itself.
 */
#include "mvc/models/ladder/LadderProxy.h"
#include "mvc/models/result/ResultProxy.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/vo/BattleResultVo.h"
#include "mvc/vo/ladder/LadderBattleVO.h"
#include "mvc/vo/ladder/LadderResultVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/display/tree/TextField.h"
#include "platform/services/Calendar.h"
#include "startup/DesktopKeys.h"
#include "tests/startup/battles/BattleClient.h"
#include "tests/startup/DesktopLogin.h"
#include "tests/startup/Guest.h"
#include "zgamenet/ZNetManager.h"

namespace qm {
namespace {

/// From a search on the ladder into the battle against whoever searches too, and back.
struct LadderBattle : BattleClient {
    // The opponents setting goes to the base before begin() runs, so LadderAlone has no chance to
    // change it later and passes it through this constructor.
    explicit LadderBattle(bool opponents = false)
        : BattleClient("desktop", 1, Calendar::fromUtc(2026, 5, 3, 12), "", opponents) { // the first kill decides
        begin();
    }
};

TEST_F(LadderBattle, BringsPointsAndLeavesNothingBehind) {
    enterDesktopLobby(driver);
    open("btnLadder", "btnSingleMatch");
    open("btnSingleMatch", "btnMatch");
    // Noted before the search as the base for both scores: 1500 points and a loss of 20 must show
    // as 1480 after the battle.
    const int32_t points = QMGameEngine::s().chaPlayer->ladderPoint;
    EXPECT_GT(points, 1000);
    driver.expect("txtScore", toText(points));
    const std::string former = driver.find("txtRecent").as<TextField>()->text();
    open("btnMatch", "btnStop");

    Guest guest(driver);
    guest.searchMatch();
    guest.enterMatch();
    awaitBattle();
    EXPECT_EQ(roomProxy()->room->fightType, RoomVO::LADDER);
    EXPECT_EQ(render().battleInfoManager->netPlayers.size(), 1);
    shot("ladder-battle");
    guest.shoot(ownId(), 100);
    driver.wait("btnClose", 60'000);
    shot("ladder-result");
    // Used again after the window is closed, so the result has to survive the way back.
    const Ref<LadderResultVO>& result = resultProxy()->selfBattleVo()->ladderResult;
    ASSERT_TRUE(result);
    EXPECT_EQ(result->preLadderScore, points);
    EXPECT_LT(result->deltaLadderScore, 0);
    open("btnClose", "btnMatch");
    EXPECT_FALSE(ladderProxy()->isMatching);
    EXPECT_FALSE(roomProxy()->room);
    driver.expect("txtScore", toText(points + result->deltaLadderScore));
    EXPECT_NE(driver.find("txtRecent").as<TextField>()->text(), former);
    shot("ladder-after-battle");

    open("btnReturn", "btnSingleMatch");
    open("channelTab.item0", "freeView.btnEnter");
    createRoom();
    dieOnceInRoom(guest);
}

TEST_F(LadderBattle, IsLeftByItsMenuAndTheNextOneCanBeSearched) {
    enterDesktopLobby(driver);
    open("btnLadder", "btnSingleMatch");
    open("btnSingleMatch", "btnMatch");
    const Ref<DesktopKeys> keys = make<DesktopKeys>(stage);
    // The sign depends on how he came into the battle: btnMatch after a search of his own,
    // btnSingleMatch after one with a team.
    const auto leave = [this](const std::string& sign) {
        driver.key("Esc", "btnExit");
        open("btnExit", sign);
    };
    Guest bea(driver), cora(driver, "cora-0");
    open("btnMatch", "btnStop");
    bea.searchMatch();
    bea.enterMatch();
    // No awaitBattle() goes before this, so the menu must offer the way out without a wait for the
    // player's birth.
    leave("btnMatch");

    // Here the client only follows: bea founds the team and invites him, he accepts and reports
    // ready, and the search is left to bea.
    bea.foundTeam();
    bea.inviteToTeam(QMGameEngine::s().chaPlayer->account);
    open("btnOk", "btnReady");
    driver.click("btnReady");
    driver.pause(500);
    cora.foundTeam();
    cora.searchMatch();
    bea.searchMatch();
    cora.joinMatch();
    bea.enterMatch();
    leave("btnSingleMatch");
    shot("ladder-after-team");
    open("btnSingleMatch", "btnMatch");
    // One more search shows that neither of the battles he left still holds him.
    open("btnMatch", "btnStop");
}

TEST_F(LadderBattle, IsTakenUpAgainAfterTheNextLogin) {
    Guest bea(driver);
    {
        Guest former(driver, ServerConfig::appendStateServerId("ada"), "secret");
        former.searchMatch();
        bea.searchMatch();
        bea.lobby->wait<JoinLadderBattleInfo>();
        // Entering and beginning are separate steps here, so bea's enterMatch() can fall between
        // them, and the battle has begun for him before he vanishes.
        former.joinMatch();
        bea.enterMatch();
        former.begin();
        former.vanish();
        // Waits until the server has told bea of the loss; a login before that could come too
        // early to find a battle to take up again.
        bea.battle->wait<LdQBtl>();
    }
    logIn();
    driver.wait("btnOk", 60'000); // lies over the activity centre
    shot("last-battle");
    driver.click("btnOk");
    bea.battle->wait<LdBgnReB>();
    awaitBattle();
    bea.shoot(ownId(), 100);
    driver.wait("btnClose", 60'000);
    EXPECT_TRUE(resultProxy()->selfBattleVo()->ladderResult);
    open("btnClose", "btnMatch");
}

struct LadderAlone : LadderBattle {
    LadderAlone() : LadderBattle(true) {}
    // Takes the first of the other players without a check, so it may be called only when there is
    // one.
    static QMRenderPlayer& opponent() { return *render().battleInfoManager->netPlayers.getValueAtIndex(0); }
};

TEST_F(LadderAlone, ANeighbourTakesTheOtherSide) {
    enterDesktopLobby(driver);
    open("btnLadder", "btnSingleMatch");
    open("btnSingleMatch", "btnMatch");
    open("btnMatch", "btnStop");
    awaitBattle();
    ASSERT_EQ(render().battleInfoManager->netPlayers.size(), 1);
    shot("ladder-alone");
    // The client sends this hit as its own, and the id names the victim, not the shooter.
    const auto hit = make<HitOne>();
    hit->id = opponent().bID();
    hit->hiT = "cha";
    hit->hiW = "head";
    hit->wID = "305";
    hit->dmgHp = 150; // in spite of armour
    BulletHit bullet;
    bullet.hPR = List<Ref<HitOne>>::of({hit});
    ZNetManager::instance().notifyServer(BulletHit::servletName, bullet.encode());
    driver.wait("btnClose", 60'000);
    shot("ladder-alone-result");
    ASSERT_TRUE(resultProxy()->selfBattleVo()->ladderResult);
    // This time the client has killed, so the change must be positive, where the guest's shot in
    // the first test made it negative.
    EXPECT_GT(resultProxy()->selfBattleVo()->ladderResult->deltaLadderScore, 0);
    open("btnClose", "btnMatch");
    EXPECT_FALSE(ladderProxy()->isMatching);
}

} // namespace
} // namespace qm
