/*
 * Plays ladder matches through the desktop client's own screens against a test server, with
 * scripted guests on the other side or, in the last test, an opponent who comes without one. A
 * test calls begin() first, opens the screens button by button, waits until the player is alive
 * and can be hurt, and then lets one hit end the battle. Afterwards the result, the proxies and
 * the score on the screen are compared with what was noted before the search. The fixture's
 * server, stage and driver serve the client and the guests alike.
 */
#include "battle/protocol/QMThreadProxy.h"
#include "battle/render/QMRenderThread.h"
#include "battle/render/manager/QMBattleInfoManager.h"
#include "battle/render/model/QMRenderPlayer.h"
#include "hub/QMGameEngine.h"
#include "mvc/base/ModelAccess.h"
#include "mvc/manager/ladder/LadderProxy.h"
#include "mvc/manager/result/ResultProxy.h"
#include "mvc/manager/room/RoomProxy.h"
#include "mvc/vo/BattleResultVo.h"
#include "mvc/vo/ladder/LadderBattleVO.h"
#include "mvc/vo/ladder/LadderResultVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/display/testing/UiDriver.h"
#include "platform/display/tree/Stage.h"
#include "platform/display/tree/TextField.h"
#include "platform/loop/Worker.h"
#include "platform/services/Calendar.h"
#include "platform/services/Settings.h"
#include "startup/StartUp.h"
#include "tests/startup/DesktopLogin.h"
#include "tests/startup/Guest.h"
#include "tests/startup/ServerThread.h"
#include "zgamenet/ZNetManager.h"

#include <cstdlib>

namespace qm {
namespace {

/// From a search on the ladder into the battle against whoever searches too, and back. SHOTS names a folder for the
/// pictures.
struct LadderBattle : testing::Test, ModelAccess {
    explicit LadderBattle(bool opponents = false) : server(1, Calendar::fromUtc(2026, 5, 3, 12), "", opponents) {
        Settings::set("lobby", "desktop");
    }
    // The body runs before the members are destroyed, so the logic thread is told to end while the
    // server, stage and driver still exist.
    ~LadderBattle() override { QMThreadProxy::terminateLogicThread(); }
    void begin() {
        Worker::setStart([] { StartUp::beginInBackground(); });
        StartUp::begin(stage);
        driver.wait("btnLogin", 120'000);
    }
    // The sign belongs to the view behind the button, so one call can build on the last:
    // btnSingleMatch is the sign for btnLadder and then the next button.
    void open(const std::string& button, const std::string& sign) {
        driver.wait(button, 60'000);
        driver.pause(300);
        driver.click(button);
        driver.wait(sign, 60'000);
    }
    static QMRenderThread& render() { return *QMThreadProxy::instance().renderThread(); }
    static QMRenderPlayer& self() { return *render().battleInfoManager->localPlayer; }
    static int32_t ownId() { return QMGameEngine::s().chaPlayer->bID; }
    // Looks up to 2400 times with pauses of 50, which makes 120'000 in all, and then asks once
    // more, so a condition has to stay true once it is met. A failed ASSERT leaves only this
    // helper: the test counts as failed, but its next line still runs.
    template <class Condition>
    void await(const std::string& what, Condition condition) {
        for (int i = 0; i < 2400 && !condition(); ++i) driver.pause(50);
        ASSERT_TRUE(condition()) << what;
    }
    void awaitBattle() {
        // The order matters: hp is read only when inBattle already holds, since before that there
        // may be no local player.
        await("the player's birth", [] { return render().inBattle && self().hp > 0; });
        constexpr int64_t invincible = 3500;
        driver.pause(invincible);
    }
    void shot(const std::string& name) {
        if (const char* folder = std::getenv("SHOTS")) driver.shot(std::string(folder) + "/" + name + ".png");
    }

    ServerThread server; // the first kill decides
    // Built before driver, which takes it, and released by the fixture after driver is gone; the
    // server above goes last.
    Ref<Stage> stage = make<Stage>(1280, 720);
    UiDriver driver{stage};
};

TEST_F(LadderBattle, BringsPointsAndLeavesNothingBehind) {
    begin();
    enterDesktopLobby(driver);
    open("btnLadder", "btnSingleMatch");
    open("btnSingleMatch", "btnMatch");
    // Both later scores are measured against this copy: with 1200 points and a change of -15,
    // preLadderScore must be 1200 and the screen must read 1185.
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
    // Still read after the window is closed, for the score on the ladder's screen, so the way back
    // must not clear the result.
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

    // A room's battle hears each message once: he dies a single death.
    open("btnReturn", "btnSingleMatch");
    open("channelTab.item0", "freeView.btnEnter");
    open("freeView.btnEnter", "btnCreate");
    open("btnCreate", "btnOk");
    open("btnOk", "btnInvite");
    guest.join(roomProxy()->room->id);
    guest.getReady();
    driver.pause(300);
    driver.click("btnStart");
    guest.enterBattle();
    awaitBattle();
    guest.shoot(ownId(), 100);
    await("his death", [] { return self().hp <= 0; });
    // Leaves time for a second message about the same death, which would raise the count to 2.
    driver.pause(300);
    EXPECT_EQ(self().playerRecount->totalDeadCnt, 1);
}

TEST_F(LadderBattle, IsTakenUpAgainAfterTheNextLogin) {
    begin();
    Guest bea(driver);
    {
        // He holds the account that the client logs in with below, and the inner block ends him
        // before that login.
        Guest former(driver, ServerConfig::appendStateServerId("ada"), "secret");
        former.searchMatch();
        bea.searchMatch();
        bea.lobby->wait<JoinLadderBattleInfo>();
        former.battle = make<GuestLink>(driver, 2);
        Ref<JoinLadderBattle> entry = make<JoinLadderBattle>();
        entry->a = former.lobby->wait<JoinLadderBattleInfo>()->a;
        former.battle->tell(servletOf<JoinLadderBattle>(), entry);
        bea.enterMatch();
        // The battle has to have begun for him before he leaves it, so the answer is awaited
        // before his links are closed.
        former.battle->tell(BattleBeginState::servletName);
        former.battle->wait<BattleBeginState>();
        former.battle->link->close();
        former.lobby->link->close();
        // Once bea hears this, the server has noticed the loss, and only then does the client log
        // in.
        bea.battle->wait<LdQBtl>();
    }
    driver.type("txtName", "ada");
    driver.type("txtPassWord", "secret");
    driver.click("btnLogin");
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
    // Needs a battle with somebody else in it; the test asserts the size before the first use.
    static QMRenderPlayer& opponent() { return *render().battleInfoManager->netPlayers.getValueAtIndex(0); }
};

TEST_F(LadderAlone, ANeighbourTakesTheOtherSide) {
    begin();
    enterDesktopLobby(driver);
    open("btnLadder", "btnSingleMatch");
    open("btnSingleMatch", "btnMatch");
    open("btnMatch", "btnStop");
    awaitBattle();
    ASSERT_EQ(render().battleInfoManager->netPlayers.size(), 1);
    shot("ladder-alone");
    // No guest shoots here, so the client reports the hit itself and names the opponent by the
    // number he has in this battle.
    const auto hit = make<HitOne>();
    hit->id = opponent().bID();
    hit->hiT = "cha";
    hit->hiW = "head";
    hit->wID = "305";
    hit->dmgHp = 100;
    BulletHit bullet;
    bullet.hPR = List<Ref<HitOne>>::of({hit});
    ZNetManager::instance().notifyServer(BulletHit::servletName, bullet.encode());
    driver.wait("btnClose", 60'000);
    shot("ladder-alone-result");
    ASSERT_TRUE(resultProxy()->selfBattleVo()->ladderResult);
    EXPECT_GT(resultProxy()->selfBattleVo()->ladderResult->deltaLadderScore, 0);
    open("btnClose", "btnMatch");
    EXPECT_FALSE(ladderProxy()->isMatching);
}

} // namespace
} // namespace qm
