/*
 * Takes the whole client through ladder battles against a Guest who plays by requests alone. The
 * fixture starts the client and logs in, a small mediator answers the notifications of the match
 * screens, and the tests follow the battle in the render thread's data and its outcome in the
 * proxies. One test goes from the search to the result and on into a room's battle; the other lets
 * a player drop out and takes up his battle from the client. Client and guest run by the same
 * driver, so a step that waits for the other side must come after that side has acted.
 */
#include "battle/protocol/QMThreadProxy.h"
#include "battle/render/QMRenderThread.h"
#include "battle/render/manager/QMBattleInfoManager.h"
#include "battle/render/model/QMRenderPlayer.h"
#include "hub/QMGameEngine.h"
#include "mvc/base/ModelAccess.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/manager/battle/startBattle.h"
#include "mvc/manager/ladder/LadderProxy.h"
#include "mvc/manager/login/LoginProxy.h"
#include "mvc/manager/result/ResultProxy.h"
#include "mvc/manager/room/RoomProxy.h"
#include "mvc/vo/BattleResultVo.h"
#include "mvc/vo/ladder/LadderBattleVO.h"
#include "mvc/vo/ladder/LadderResultVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "platform/display/testing/UiDriver.h"
#include "platform/display/tree/Stage.h"
#include "platform/loop/Worker.h"
#include "platform/services/Calendar.h"
#include "startup/StartUp.h"
#include "tests/startup/Guest.h"
#include "tests/startup/ServerThread.h"

#include <cstdlib>

namespace qm {
namespace {

using Names = ApplicationConstants;

/// In place of the match screens: begins the battle that was found, and goes on with an interrupted one.
struct MatchScreens : Mediator, ModelAccess {
    MatchScreens() : Mediator("MatchScreens") {}
    std::vector<std::string> listNotificationInterests() override {
        return {Names::START_LADDER_GAME, Names::SHOW_LADDER_SM_VIEW, Names::SHOW_CHANNEL_SELECT};
    }
    void handleNotification(const Notification& notification) override {
        // The last branch is left for SHOW_LADDER_SM_VIEW. Its count goes up in the if's own
        // initializer, whether or not there is a battle to take up.
        if (notification.name == Names::START_LADDER_GAME) startBattle({}, ladderProxy()->ladderBattle);
        else if (notification.name == Names::SHOW_CHANNEL_SELECT) sendNotification(Names::SHOW_CONTAINER_VIEW);
        else if (++shown; ladderProxy()->lastBattle) loginProxy()->enterLastBattle();
    }
    int32_t shown = 0;
};

/// From a search on the ladder into the battle against whoever searches too, and back. SHOTS names a folder for the
/// pictures.
struct LadderBattle : testing::Test, ModelAccess {
    // Runs before the members are destroyed, so the logic thread ends while the stage, the driver
    // and the server still exist.
    ~LadderBattle() override { QMThreadProxy::terminateLogicThread(); }
    void begin() {
        // Set before the client begins, so that a worker started by it finds its entry function.
        Worker::setStart([] { StartUp::beginInBackground(); });
        StartUp::begin(stage);
        ApplicationFacade::getInstance().registerMediator(screens);
        driver.wait("btnLogin", 120'000);
    }
    void logIn() {
        driver.type("txtName", "ada");
        driver.type("txtPassWord", "secret");
        driver.click("btnLogin");
    }
    static QMRenderThread& render() { return *QMThreadProxy::instance().renderThread(); }
    // Usable once there is a local player; awaitBattle() therefore asks for inBattle before it
    // reads hp.
    static QMRenderPlayer& self() { return *render().battleInfoManager->localPlayer; }
    static int32_t ownId() { return QMGameEngine::s().chaPlayer->bID; }
    template <class Condition>
    void await(const std::string& what, Condition condition) {
        // Waits for at most 2400 pauses of 50, 120'000 in all, and then asks the condition once
        // more, so it should have no side effects. A failed ASSERT leaves this function, not the
        // test that called it.
        for (int i = 0; i < 2400 && !condition(); ++i) driver.pause(50);
        ASSERT_TRUE(condition()) << what;
    }
    void awaitBattle() {
        await("the player's birth", [] { return render().inBattle && self().hp > 0; });
        constexpr int64_t invincible = 3500;
        // Lets the protection after the birth run out; the guest's shots must come after it to
        // count.
        driver.pause(invincible);
    }
    void shot(const std::string& name) {
        if (const char* folder = std::getenv("SHOTS")) driver.shot(std::string(folder) + "/" + name + ".png");
    }

    ServerThread server{1, Calendar::fromUtc(2026, 5, 3, 12)}; // the first kill decides
    Ref<Stage> stage = make<Stage>(1280, 720);
    UiDriver driver{stage};
    Ref<MatchScreens> screens = make<MatchScreens>();
};

TEST_F(LadderBattle, BringsPointsAndLeavesNothingBehind) {
    begin();
    logIn();
    driver.wait("freeModel", 60'000);
    bool entered = false;
    // The reply comes later and writes to a local variable, so the test must stay in this scope
    // until then, which the next await does.
    ladderProxy()->getLadderChannelInfo([&](const Ref<GlCInfRe>&) { entered = true; });
    await("the zone", [&] { return entered; });
    const int32_t points = QMGameEngine::s().chaPlayer->ladderPoint;
    EXPECT_GT(points, 1000);
    ladderProxy()->matchGame(-1, -1, [](const Ref<BgMtRe>& reply) { EXPECT_EQ(reply->r, 0); });
    // The client's own search must be running before the guest begins his.
    await("the search", [] { return ladderProxy()->isMatching; });

    Guest guest(driver);
    guest.searchMatch();
    guest.enterMatch();
    awaitBattle();
    EXPECT_EQ(roomProxy()->room->fightType, RoomVO::LADDER);
    EXPECT_EQ(render().battleInfoManager->netPlayers.size(), 1);
    shot("ladder-battle");
    // One hit of 100 kills, and one kill ends this battle. The player therefore loses, which is
    // why his score must go down below.
    guest.shoot(ownId(), 100);
    driver.wait("btnClose", 60'000);
    shot("ladder-result");
    const Ref<LadderResultVO>& result = resultProxy()->selfBattleVo()->ladderResult;
    ASSERT_TRUE(result);
    EXPECT_EQ(result->preLadderScore, points);
    EXPECT_LT(result->deltaLadderScore, 0);
    driver.click("btnClose");
    EXPECT_EQ(screens->shown, 1);
    EXPECT_FALSE(ladderProxy()->isMatching);
    EXPECT_FALSE(roomProxy()->room);

    // A room's battle hears each message once: he dies a single death.
    ApplicationFacade::getInstance().sendNotification(Names::MOBILE_SHOW_HOME_VIEW);
    // Each pair is a button and something that shows the next screen is there. After the last one
    // the client is in a room of its own, whose id the guest needs.
    for (const auto& [button, sign] : {std::pair("freeModel", "evilModel5.channelState"),
                                       {"freeModel0", "rightView.chosen"},
                                       {"createButton", "switchButton"}}) {
        driver.wait(button, 60'000);
        driver.pause(300);
        driver.click(button);
        driver.wait(sign, 60'000);
    }
    guest.join(roomProxy()->room->id);
    guest.getReady();
    driver.pause(300);
    driver.click("quickEnterButton");
    guest.enterBattle();
    awaitBattle();
    guest.shoot(ownId(), 100);
    await("his death", [] { return self().hp <= 0; });
    // Gives a message that was heard twice the time to count: the number of deaths would then be
    // 2.
    driver.pause(300);
    EXPECT_EQ(self().playerRecount->totalDeadCnt, 1);
}

TEST_F(LadderBattle, IsTakenUpAgainAfterTheNextLogin) {
    Settings::set("lobby", "desktop");
    begin();
    // Lives outside the block below, because she stays in the battle while the former player goes
    // and the client takes his place.
    Guest bea(driver);
    {
        // Plays the client's own account by requests, while the client itself still stands at the
        // login screen.
        Guest former(driver, ServerConfig::appendStateServerId("ada"), "secret");
        former.searchMatch();
        bea.searchMatch();
        // The message stays in her list, so enterMatch() finds it again below.
        bea.lobby->wait<JoinLadderBattleInfo>();
        former.battle = make<GuestLink>(driver, 2);
        Ref<JoinLadderBattle> entry = make<JoinLadderBattle>();
        entry->a = former.lobby->wait<JoinLadderBattleInfo>()->a;
        // Doesn't wait for LdBgnRe here: bea enters afterwards from this same thread, and waiting
        // would keep her out.
        former.battle->tell(servletOf<JoinLadderBattle>(), entry);
        bea.enterMatch();
        former.battle->tell(BattleBeginState::servletName);
        former.battle->wait<BattleBeginState>();
        former.battle->link->close();
        former.lobby->link->close();
        // Holds the login back until the server has sent LdQBtl to bea, after both of the former
        // player's links were closed.
        bea.battle->wait<LdQBtl>();
    }
    logIn();
    driver.wait("btnOk", 60'000);
    shot("last-battle");
    driver.click("btnOk");
    bea.battle->wait<LdBgnReB>();
    awaitBattle();
    // Here the ladder screen is asked for before the battle, and that single call took it up
    // through lastBattle.
    EXPECT_EQ(screens->shown, 1);
    bea.shoot(ownId(), 100);
    driver.wait("btnClose", 60'000);
    EXPECT_TRUE(resultProxy()->selfBattleVo()->ladderResult);
}

} // namespace
} // namespace qm
