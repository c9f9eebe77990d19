/*
 * Takes a player from founding a clan to its squad's room, and from there into battles against a
 * guest's squad. The screen is driven through `driver`, while the `Guest` acts for the other side
 * over links of its own, so the order of their steps decides who searches, enters or leaves first.
 * After each battle the squad's room must be back with the right number of wins in a row. The
 * second test starts a battle from another client under the same account, drops it, and takes it
 * up again after the login on the screen.
 */
#include "battle/protocol/QMThreadProxy.h"
#include "battle/render/QMRenderThread.h"
#include "battle/render/manager/QMBattleInfoManager.h"
#include "battle/render/model/QMRenderPlayer.h"
#include "hub/QMGameEngine.h"
#include "mvc/base/ModelAccess.h"
#include "mvc/manager/room/RoomProxy.h"
#include "mvc/manager/team/TeamProxy.h"
#include "mvc/vo/player/PlayerVO.h"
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

/// From founding a clan through a squad into its battles, and back into the squad's room. SHOTS names a folder for the
/// pictures.
struct ClanBattle : testing::Test, ModelAccess {
    // The body runs after all members are made, so the server's settings are already there when
    // the client starts. It stops at the login, since the tests differ in who logs in first.
    ClanBattle() {
        Settings::set("lobby", "desktop");
        Worker::setStart([] { StartUp::beginInBackground(); });
        StartUp::begin(stage);
        driver.wait("btnLogin", 120'000);
    }
    // Ends the logic thread before the server, stage and driver go, as members are destroyed after
    // this body.
    ~ClanBattle() override { QMThreadProxy::terminateLogicThread(); }

    void open(const std::string& button, const std::string& sign) {
        driver.wait(button, 60'000);
        // The button may have only just come up, so it gets a moment before the click.
        driver.pause(300);
        driver.click(button);
        driver.wait(sign, 60'000);
    }
    static QMRenderThread& render() { return *QMThreadProxy::instance().renderThread(); }
    static QMRenderPlayer& self() { return *render().battleInfoManager->localPlayer; }
    static int32_t ownId() { return QMGameEngine::s().chaPlayer->bID; }
    template <class Condition>
    void await(const std::string& what, Condition condition) {
        for (int i = 0; i < 2400 && !condition(); ++i) driver.pause(50);
        ASSERT_TRUE(condition()) << what;
    }
    void awaitBattle() {
        await("the player's birth", [] { return render().inBattle && self().hp > 0; });
        constexpr int64_t invincible = 3500;
        // A player can't be hurt for a while after his birth, so a shot before the end of this
        // pause would not kill him.
        driver.pause(invincible);
    }
    void shot(const std::string& name) {
        if (const char* folder = std::getenv("SHOTS")) driver.shot(std::string(folder) + "/" + name + ".png");
    }

    ServerThread server{1}; // the first kill decides
    Ref<Stage> stage = make<Stage>(1280, 720);
    UiDriver driver{stage};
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
    driver.expect("txtWinTime", "连胜0场");

    Guest guest(driver);
    guest.joinSquad("星火燎原");
    // The own squad searches first, and "btnCancel" shows that its search is running before the
    // guest's squad joins in.
    const auto search = [&] {
        open("btnStart", "btnCancel");
        guest.searchSquad();
    };

    search();
    guest.enterClanBattle();
    awaitBattle();
    EXPECT_EQ(roomProxy()->room->fightType, RoomVO::TEAM_BATTLE);
    // The guest gives up, so this side wins and the row goes from 0 to 1.
    guest.battle->tell("QuitLadderBattle");
    driver.wait("btnClose", 60'000);
    shot("clan-battle-result");
    open("btnClose", "btnStart");
    driver.expect("txtWinTime", "连胜1场");
    shot("squad-after-battle");

    search();
    guest.enterClanBattle();
    awaitBattle();
    // With a battle goal of 1 this death loses the battle, and the row falls from 1 back to 0.
    guest.shoot(ownId(), 100);
    driver.wait("btnClose", 60'000);
    open("btnClose", "btnStart");
    driver.expect("txtWinTime", "连胜0场");

    // The opponent leaves while the battle loads.
    search();
    // With `false` the guest doesn't finish entering, and he quits at once. No result is closed
    // this time: the wait is for the squad's room itself, and no battle may be running.
    guest.enterClanBattle(false);
    guest.battle->tell("QuitLadderBattle");
    driver.wait("btnStart", 60'000);
    EXPECT_FALSE(render().inBattle);

    // A room's battle hears each message once: he dies a single death.
    open("btnQuit", "battleHallPanel.btnJoin");
    open("btnReturn", "btn0");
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
    // The room must have its own fight type and not keep the one of the clan battles before it.
    EXPECT_NE(roomProxy()->room->fightType, RoomVO::TEAM_BATTLE);
    guest.shoot(ownId(), 100);
    await("his death", [] { return self().hp <= 0; });
    driver.pause(300);
    // Three clan battles came before this one. If anything of theirs still listened, the one death
    // would be counted more than once.
    EXPECT_EQ(self().playerRecount->totalDeadCnt, 1);
}

TEST_F(ClanBattle, IsTakenUpAgainAfterTheNextLogin) {
    constexpr int32_t ofSix = 20;
    Guest bea(driver);
    bea.joinSquad("星火燎原", ofSix);
    {
        // This guest logs in as "ada", the account that the screen uses below. The block ends his
        // life before that login.
        Guest former(driver, ServerConfig::appendStateServerId("ada"), "secret");
        former.joinSquad("长城守望者", ofSix);
        former.searchSquad();
        bea.searchSquad();
        bea.lobby->wait<JnBTBI>();
        former.battle = make<GuestLink>(driver, 2);
        const auto entry = make<JoinLadderBattle>();
        // The value from the lobby's message goes into the request on the battle link, which is
        // how the server knows which battle is meant.
        entry->a = former.lobby->wait<JnBTBI>()->a;
        former.battle->tell(servletOf<JoinLadderBattle>(), entry);
        bea.enterClanBattle();
        former.battle->tell(BattleBeginState::servletName);
        former.battle->wait<BattleBeginState>();
        // Both links close without "QuitLadderBattle", so the battle isn't given up and can be
        // resumed. The wait for `LdQBtl` makes sure that the server has noticed before "ada" logs
        // in again.
        former.battle->link->close();
        former.lobby->link->close();
        bea.battle->wait<LdQBtl>();
    }
    driver.type("txtName", "ada");
    driver.type("txtPassWord", "secret");
    driver.click("btnLogin");
    driver.wait("btnOk", 60'000);
    // Agreeing leads back into the battle, and bea's client is told so by `LdBgnReB`.
    driver.click("btnOk");
    bea.battle->wait<LdBgnReB>();
    awaitBattle();
    bea.battle->tell("QuitLadderBattle");
    driver.wait("btnClose", 60'000);
    open("btnClose", "btnStart");
    driver.expect("txtSquadName", "六人战队 第二小队 ada的小队");
    driver.expect("txtWinTime", "连胜1场");
    shot("squad-after-resuming");
}

} // namespace
} // namespace qm
