/*
 * Drives the desktop race dialogs and result panels on a staged lobby, from the call to a race
 * through waiting and cancellation to the results. Tests send notifications, let the driver click,
 * press keys or pass time, and then look at the shared ui, at the text shown and at the request
 * that went out. A call appears as a lobby dialog or, in BATTLE_STATE, as one that is answered by
 * keys, so the scene state decides much of what a test sees. Titles and tips take their text from
 * the cup with id 7 that the fixture puts into the shared RaceInfoConfig.
 */
#include "config/race/RaceInfoConfig.h"
#include "constants/SceneStateConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/RaceEvent.h"
#include "mvc/models/battle/leaveLobby.h"
#include "mvc/models/race/RaceProxy.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/ui/main/ContainerView.h"
#include "mvc/ui/race/RaceBeginDialog.h"
#include "mvc/ui/race/RaceBeginDialogInBattle.h"
#include "mvc/ui/race/RaceBeginWaitView.h"
#include "mvc/ui/race/RaceOverStateResult.h"
#include "mvc/ui/race/RaceOverStateSelect.h"
#include "mvc/ui/race/RaceOverStateTopThree.h"
#include "mvc/ui/race/RaceOverView.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomSetVO.h"
#include "mvc/vo/room/RoomVO.h"
#include "tests/mvc/ui/Screens.h"
#include "tests/mvc/ui/StagedLobby.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/Competition.h"

namespace qm {
namespace {

using testing::Contains;
using testing::ElementsAre;

/// The game's own texts, and a cup of two rounds.
struct RaceScreens : DesktopLobby {
    RaceScreens() {
        loadTexts();
        const auto cup = make<RaceInfoVO>();
        // The comma-separated lists hold one entry for each of the two rounds, which showResult
        // counts from 0.
        cup->id = 7, cup->mc = "新秀杯", cup->zddt = "1,2", cup->jjrs = "2,0", cup->ttrs = "0,0";
        RaceInfoConfig::h().push("7", cup);
        QMGameEngine::s().chaPlayer->name = "<Ada>";
        send(Names::SHOW_CONTAINER_VIEW);
        ui.onResize();
        // Reading the record empties it, so the tests see only what is told after the setup.
        told();
    }
    // The scene state is static and outlives the fixture. Without the reset, a test that follows
    // the battle one would start in a battle.
    ~RaceScreens() override { SceneStateConstants::setState(0); }
    void call(int32_t race = 7) {
        const auto question = make<IPCmp>();
        question->cID = race;
        send(Names::SHOW_RACE_ACCEPT_DIALOG, question);
    }
    // The view has to be opened first, because the result is handed to the ui.raceResultView that
    // this creates. Places below 3 carry a gm of 2 and the others 0, so place 2 gives 2 and place
    // 3 gives 0.
    void showResult(int32_t round, int32_t place) {
        const auto result = make<CmpRt>();
        result->cID = 7, result->cc = round, result->cr = place, result->tn = 16;
        result->vd = 25, result->gm = place < 3 ? 2 : 0;
        send(Names::SHOW_RACE_RESULT_VIEW);
        ui.raceResultView->setUserData(result);
    }
    // Returns 1 for yes, 0 for no and -1 if the last request was no answer to a call. The request
    // is cleared afterwards, so one answer cannot be counted twice.
    int32_t answered() {
        clock.advance(1);
        const int32_t r = request.is<IfPcpCmp>() ? request.as<IfPcpCmp>()->r : -1;
        request = {};
        return r;
    }
};

TEST_F(RaceScreens, ACallInTheLobbyIsAnsweredByButtonsOrByTime) {
    call();
    driver.pause(1500);
    EXPECT_EQ(text("txtTitle"), "新秀杯即将开始，是否参加？");
    // A call stays open for 40 seconds. After 1.5 of them one whole second is gone, so 39 is
    // shown.
    EXPECT_THAT(text("txtTime"), testing::EndsWith("39秒"));
    shots("race-call");
    driver.click("btnCancel");
    EXPECT_EQ(answered(), 0);
    EXPECT_FALSE(ui.raceAcceptDialog);

    call();
    // 39.5 seconds are just short of the limit, and the 600 ms that follow carry the call past 40.
    driver.pause(39'500);
    EXPECT_EQ(answered(), -1);
    driver.pause(600);
    EXPECT_EQ(answered(), 0) << "silence is a no";

    call();
    driver.click("btnAccept");
    EXPECT_EQ(answered(), 1);
    EXPECT_FALSE(ui.raceAcceptDialog);
    EXPECT_TRUE(ui.raceWaitView->stage());
    driver.pause(400);
    shots("race-wait");
    call(8);
    EXPECT_EQ(answered(), 0) << "he takes part in another one";
    EXPECT_FALSE(ui.raceAcceptDialog);
    silenceServer();
    driver.pause(100);
    EXPECT_TRUE(told("SHOW_CONFIRM_POPUP ConfirmBody"));
    shot("race-wait-question");

    const auto cancelled = make<CCmp>();
    cancelled->cID = 7;
    // The message holds nothing but the id, so the cup's name in the tip must come from the config
    // of race 7.
    facade.retrieveProxy(RaceProxy::NAME).as<RaceProxy>()->cancelCompetition(cancelled);
    EXPECT_FALSE(ui.raceWaitView);
    EXPECT_TRUE(ui.raceView);
    EXPECT_TRUE(told("SHOW_TIP_VIEW 新秀杯因人数不足取消，报名费已退还"));
}

TEST_F(RaceScreens, ACallInABattleIsAnsweredByKeysUnlessThePlayerWrites) {
    SceneStateConstants::setState(SceneStateConstants::BATTLE_STATE);
    const Ref<TextField> chat = make<TextField>();
    chat->setEditable(true);
    chat->name = "chat";
    stage->add(chat);
    call();
    driver.pause(100);
    shots("race-call-battle");
    // While an editable field has the focus, N is a letter of the chat and must not refuse the
    // race. Without the focus the same key is an answer.
    stage->setFocus(chat);
    driver.key("N");
    EXPECT_EQ(answered(), -1);
    stage->setFocus({});
    driver.key("N");
    EXPECT_EQ(answered(), 0);
    EXPECT_FALSE(ui.raceAcceptDialogInBattle);

    // As long as the loading view is up, the dialog exists but stays off the stage, while its time
    // runs on. After 10 of the 40 seconds it therefore comes up with 30.
    ui.loadingView = make<Sprite>();
    call();
    driver.pause(10'000);
    EXPECT_FALSE(ui.raceAcceptDialogInBattle->stage());
    ui.loadingView = nullptr;
    send(Names::RACE_LOADING_COMPLETED);
    driver.pause(100);
    EXPECT_EQ(text("txtTime"), "30秒") << "it has waited";
    send(Names::DISPOSE_RACE_ACCEPT_DIALOG);
    ui.loadingView = make<Sprite>();
    call();
    // The whole time passes behind the loading view. The refusal must still go out, and the dialog
    // must not wait for the loading to end.
    driver.pause(40'100);
    EXPECT_EQ(answered(), 0);
    EXPECT_FALSE(ui.raceAcceptDialogInBattle) << "it would come up dead";
    ui.loadingView = nullptr;
}

TEST_F(RaceScreens, ACallInTheLobbyGoesOnInTheBattleThatBegins) {
    call();
    driver.pause(10'000);
    leaveLobby();
    ui.loadingView = make<Sprite>();
    driver.pause(5'000);
    EXPECT_EQ(ui.getCurPopup(), nullptr);
    EXPECT_EQ(answered(), -1);
    ui.loadingView = nullptr;
    send(Names::RACE_LOADING_COMPLETED);
    driver.pause(100);
    EXPECT_EQ(text("txtTitle"), "新秀杯即将开始，是否参加？");
    // Both waits count against the same 40 seconds: 10 in the lobby and 5 under the loading view
    // leave 25.
    EXPECT_EQ(text("txtTime"), "25秒");
    driver.key("Y");
    EXPECT_EQ(answered(), 1);
}

TEST_F(RaceScreens, AResultChoosesItsPanelAndBanner) {
    // In round 0, place 2 still gets the selection and place 3 does not. Round 1 is the last: its
    // first three places get the top panel with a banner of their own, and place 4 gets the plain
    // result with race4.
    const struct {
        int32_t round, place;
        const char *panel, *banner, *rank;
    } cases[] = {{0, 2, "selectState", "race4", "2/16"}, {0, 3, "resultState", "race4", "3/16"},
                 {1, 1, "topState", "race1", "第1名"},   {1, 2, "topState", "race2", "第2名"},
                 {1, 3, "topState", "race3", "第3名"},   {1, 4, "resultState", "race4", "4/16"}};
    for (const auto& one : cases) {
        SCOPED_TRACE(std::string(one.panel) + " " + one.banner);
        showResult(one.round, one.place);
        driver.pause(1500);
        std::vector<std::string> shown;
        for (const char* part : {"topState", "resultState", "selectState", "race1", "race2", "race3", "race4"})
            if (const auto found = driver.find(part); found && found->visible()) shown.emplace_back(part);
        // The parts are looked up with the panels before the banners, so exactly one of each must
        // be visible, in this order.
        EXPECT_THAT(shown, ElementsAre(one.panel, one.banner));
        EXPECT_EQ(text(std::string(one.panel) + ".txtRank"), one.rank);
        shots("race-result-" + toText(one.round) + "-" + toText(one.place));
        send(Names::DISPOSE_RACE_RESULT_VIEW);
    }
}

// Neither body has anything to show: race 99 is not in the config, and the other list of results
// is empty. The result view must then give way to the race view without any time passing.
TEST_F(RaceScreens, NothingToReadLeadsOnAtOnce) {
    const auto unknown = make<CompetitionEliminateBattle>();
    unknown->crt = make<CmpRt>();
    unknown->crt->cID = 99;
    const Ref<RoomVO> room = model<RoomProxy>()->room = make<RoomVO>();
    room->mode = make<RoomSetVO>();
    for (const auto& [name, body] : {std::pair(Names::RACE_ELIMINATE, Value(unknown)),
                                     {Names::INIT_RACE_RESULT_DATA, Value::record({{"results", Value::list({})}})}}) {
        // The pass before leaves the race view open. Unless it is closed here, the check below
        // would hold without the notification doing anything.
        send(Names::DISPOSE_RACE_VIEW);
        send(Names::SHOW_RACE_RESULT_VIEW);
        send(name, body);
        EXPECT_FALSE(ui.raceResultView) << name;
        EXPECT_TRUE(ui.raceView) << name;
    }
}

TEST_F(RaceScreens, AResultClosesItself) {
    showResult(1, 1);
    // The last round's panel closes after about 19 seconds, between 18.9 and 19.1. The one of
    // round 0 below stays for about 36.
    driver.pause(18'900);
    EXPECT_TRUE(ui.raceResultView);
    driver.pause(200);
    EXPECT_FALSE(ui.raceResultView);
    EXPECT_TRUE(ui.raceView);
    showResult(0, 1);
    driver.pause(35'900);
    EXPECT_TRUE(ui.raceResultView);
    driver.pause(200);
    EXPECT_FALSE(ui.raceResultView);
    EXPECT_TRUE(told("SHOW_TIP_VIEW 很遗憾，你被淘汰了"));
}

} // namespace
} // namespace qm
