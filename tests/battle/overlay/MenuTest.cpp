// The escape menu over a battle, and what it leads to.
#include "battle/render/model/QMRenderPlayer.h"
#include "config/ComplaintConfig.h"
#include "tests/battle/overlay/OverlayStage.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/Root.h"

using namespace qm;

namespace {

using Init = BattleInitData;

// Tests for the menu that Escape, key code 27, opens and closes. The two reasons are set here so
// that the report's list has a known order, whatever the configuration holds.
struct Menu : OverlayStage {
    Menu() { ComplaintConfig::s().comp_reasons = {"comp_reason_waigua", "comp_reason_ruma"}; }
    void toggle() { render().ioManager->handleInput("27", true); }
    // Starts the battle and opens the menu, then empties the records of requests and
    // notifications, so that the tests see only what their own clicks cause.
    void open(int32_t initType = Init::INIT_BATTLE) {
        begin(initType);
        toggle();
        asked();
        told();
    }
    std::string label(const char* button) {
        return driver.find(std::string(button) + ".txtLabel").as<TextField>()->text();
    }
};

} // namespace

TEST_F(Menu, ContinuesAndLeaves) {
    open();
    shot("menu");
    EXPECT_EQ(label("btnExit"), "退出战斗");
    driver.click("btnContinue");
    driver.absent("btnContinue");
    EXPECT_FALSE(overlay().isShowEsc());
    EXPECT_TRUE(stage->wantsFullScreen);

    // Continuing has closed the menu, so it must be opened again before the exit can be clicked.
    toggle();
    driver.click("btnExit");
    EXPECT_THAT(asked(), Contains("QuitLadderBattle")) << "the server's answer ends the battle";
}

TEST_F(Menu, LeavesATrainingAtOnce) {
    open(Init::INIT_TRAIN);
    EXPECT_EQ(label("btnContinue"), "继续训练");
    driver.click("btnExit");
    // No request goes to the server here; the quit command goes straight to the logic worker.
    EXPECT_THAT(asked(), IsEmpty());
    std::vector<int32_t> sent;
    for (const auto& one : commands()) sent.push_back(one->type);
    EXPECT_THAT(sent, Contains(LogicCtrlCmd::TYPE_BATTLEQUIT_DATA));
}

TEST_F(Menu, LeavesAWonStageToItsResult) {
    begin(Init::INIT_CHALLENGE);
    // While the record is on show, leaving only closes the menu and the battle stays. Five seconds
    // later the record is gone, and the same click leads to the challenge view.
    overlay().showChallengeRecord(0, 80);
    toggle();
    driver.click("btnExit");
    EXPECT_TRUE(render().inBattle);
    EXPECT_FALSE(overlay().isShowEsc());
    clock.advance(5000);
    toggle();
    driver.click("btnExit");
    EXPECT_THAT(told(), Contains("SHOW_CHALLENGE_VIEW"));
}

TEST_F(Menu, TellsWhatLeavingALadderMatchCosts) {
    // Fight type and time are set before open(), because the label is read from the menu that
    // open() brings up.
    room->fightType = RoomVO::LADDER;
    QMGameEngine::s().serverTime = 1e12; // long after the match began
    open();
    EXPECT_EQ(label("btnExit"), "退出战斗（扣除10积分）");
}

TEST_F(Menu, LeavingTheGuidesBattleCostsNothing) {
    room->fightType = RoomVO::LADDER;
    open(Init::INIT_ROBOT1);
    EXPECT_EQ(label("btnExit"), "退出战斗");
}

TEST_F(Menu, ShowsTheSettingsAndReturns) {
    open();
    driver.click("btnSetting");
    driver.absent("btnContinue");
    shot("settings");
    driver.click("closeButton");
    driver.click("btnContinue");

    // Closing the settings by their button returned to the menu. Escape with the settings open has
    // to close both.
    toggle();
    driver.click("btnSetting");
    toggle();
    driver.absent("closeButton");
    driver.absent("btnContinue");
}

TEST_F(Menu, ReportsAPlayerOnceItIsAllowed) {
    open();
    // No report is left for this battle, though one is left for the day. The refusals come in a
    // fixed order: count, player, reason, time. Each step below removes one cause and meets the
    // next.
    info().localPlayer->sueBattleCnt = 0, info().localPlayer->sueDayCnt = 1;
    info().netPlayers.getArray()[0]->playerBattleVo->player->account = "bo-1";
    driver.click("btnKick");
    shot("report");

    // Refused, for one reason after the other.
    driver.click("btnOk");
    driver.expect("txtTip", "本场举报次数已用完");
    info().localPlayer->sueBattleCnt = 2;
    driver.click("btnOk");
    driver.expect("txtTip", "请选择玩家");
    driver.click("dropName");
    shot("report-players");
    driver.click("item1");
    driver.click("btnOk");
    driver.expect("txtTip", "请选择原因");
    driver.click("dropReason");
    // The second of the two reasons set in the constructor, comp_reason_ruma.
    driver.click("item2");
    driver.click("btnOk");
    driver.expect("txtTip", "进入战斗满一分钟后才能举报");
    EXPECT_THAT(asked(), IsEmpty());

    clock.advance(60'000);
    pass(2); // the clock is asked for
    driver.click("btnOk");
    const BattleSue& report = requested<BattleSue>();
    EXPECT_EQ(report.ac->aid, "bo-1");
    EXPECT_EQ(report.r, "comp_reason_ruma");
    driver.wait("btnContinue");

    // The next one begins anew.
    driver.click("btnKick");
    // Player and reason were chosen for the first report, so being asked for a player again shows
    // that the choices were forgotten.
    driver.click("btnOk");
    driver.expect("txtTip", "请选择玩家");
    driver.click("dropName");
    driver.click("item1");
    driver.click("dropReason");
    driver.click("item2");
    // The choice was valid when made. It has to be checked again on sending, or a report would go
    // out about a player who is no longer there.
    info().netPlayers.removeAll(); // he leaves meanwhile
    driver.click("btnOk");
    driver.expect("txtTip", "请选择玩家");
    driver.click("btnCancel");
    driver.wait("btnContinue");
}
