// The competitions' screen: its list, registration, and prizes.
#include "config/LadderConfig.h"
#include "config/race/RaceInfoConfig.h"
#include "config/race/RaceModeConfig.h"
#include "config/race/RaceRewardConfig.h"
#include "constants/SceneStateConstants.h"
#include "mvc/events/RaceEvent.h"
#include "mvc/ui/common/components/LobbyGround.h"
#include "mvc/ui/race/RaceBeginDialogInBattle.h"
#include "mvc/ui/race/RaceCenterPanel.h"
#include "mvc/ui/race/RaceRoomPanel.h"
#include "mvc/ui/race/RaceView.h"
#include "mvc/vo/ladder/LadderVO.h"
#include "platform/services/Calendar.h"
#include "tests/mvc/models/GoodsLobby.h"
#include "tests/mvc/ui/Screens.h"
#include "tests/mvc/ui/StagedLobby.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Competition.h"
#include "zgamenet/logicServerData/Friend.h"

namespace qm {
namespace {

/// Two grades; the first has two kinds. It is twelve o'clock.
struct RaceLists : DesktopLobby {
    RaceLists() {
        loadTexts();
        fillGoods();
        for (const auto& [id, name] : {std::pair{1, "xinxiu"}, {2, "dashi"}}) {
            const auto mode = make<RaceModeVO>();
            mode->id = id, mode->name = name, mode->color = 0x66CC8A;
            RaceModeConfig::h().push(toText(id), mode);
        }
        // At twelve sharp the cups of 9:0:0 and 12:0:0 have begun, and the one of 12:0:1 is the
        // next. Of the four still to come the list has room for three. Cup 4 is added before the
        // earlier cup 5, so the order must come from the times.
        add(1, "cup", 1, 1, "9:0:0"), add(2, "cup", 1, 1, "12:0:0"), add(3, "cup", 1, 1, "12:0:1");
        add(4, "cup", 1, 1, "18:0:0"), add(5, "cup", 1, 1, "15:0:0"), add(6, "cup", 1, 1, "20:0:0");
        add(7, "night", 1, 2, "22:0:0");
        add(8, "masters", 2, 1, "13:0:0")->gs = 7;
        // hdsx limits the days of a race: this one's ended with 2025, the next one's include
        // today. The "0,0" that add() sets is no limit.
        add(9, "over", 2, 2, "13:0:0")->hdsx = "2025-1-1 0:0:0,2025-12-31 0:0:0";
        add(10, "running", 2, 3, "13:0:0")->hdsx = "2026-1-1 0:0:0,2026-12-31 0:0:0";
        setTime(12, 0);
        send(Names::SHOW_CONTAINER_VIEW);
        ui.onResize();
    }
    static Ref<RaceInfoVO> add(int32_t id, const char* name, int32_t grade, int32_t kind, const std::string& time) {
        const auto row = make<RaceInfoVO>();
        row->id = id, row->mc = name, row->fj = grade, row->fjlx = kind;
        // The days run from 2025 to 2099, so for these races the hour alone decides whether they
        // are still to come.
        row->sjfw = "2025-1-1 " + time + ",2099-12-31 " + time;
        row->hdsx = "0,0", row->zddt = "1,2", row->jjrs = "2,0", row->ttjf = "1000,1400";
        row->rsxx = 2, row->rssx = 16, row->zwq = "305", row->fwq = 1, row->hj = 0;
        // djjl and djsl belong together by place: ten of 2201 for the first, 305 for 30 days for
        // the second, and 305 for good for the third, as -1 means.
        row->ewxz = "3,0,0", row->ewdsf = "0,0,0", row->djjl = "2201,305,305", row->djsl = "10,30,-1";
        RaceInfoConfig::h().push(toText(id), row);
        // The configuration holds the same object, so a caller can still change the row through
        // the result.
        return row;
    }
    // The second number is seconds, not minutes; the minute is zero.
    static void setTime(int hour, int second) {
        QMGameEngine::s().serverTime = Calendar::fromLocal(2026, 1, 5, hour, 0, second);
        QMGameEngine::s().lastReqTimeLocalTime = toInt32(double(Clock::runtimeMs()));
    }
    static Ref<CmpDt> state(int32_t id, int32_t players, bool isOpen = true, bool isRegistered = false) {
        const auto state = make<CmpDt>();
        state->cID = id, state->rn = players, state->ia = isOpen, state->ir = isRegistered;
        return state;
    }
    void open(std::initializer_list<Ref<CmpDt>> states) {
        send(Names::SHOW_RACE_VIEW);
        // The requests of opening and, at the end, what was told are cleared away, so a test sees
        // just what its own steps cause.
        asked();
        const auto reply = make<CmpDts>();
        reply->cds = states;
        say(reply);
        driver.pause(50);
        told();
    }
    // The path finds an object inside the button, and whether it's disabled is known to the button
    // around it.
    bool isOff(const std::string& button) const { return driver.find(button)->parent().as<Button>()->disable(); }
    /// "name time players status" of each row.
    Lines rows() const {
        Lines found;
        for (const Ref<BaseObject>& item : ui.raceView->racePanel->roomPanel->list->items) {
            // The list keeps items it doesn't need at the moment as invisible ones; they aren't
            // rows.
            if (!item->visible()) continue;
            const auto row = item.as<RaceRoomItem>();
            found.push_back(row->txtRoomName->text() + " " + row->txtBeginTime->text() + " " +
                            row->txtApplyNum->text() + " " + row->txtStatus->text());
        }
        return found;
    }
};

TEST_F(RaceLists, ListsTheNextThreeOfEachGroupThatOpens) {
    // The heading of a group stands for the race he is registered for, here the one at 18:0:0, and
    // not for the next to begin. Races the server said nothing about have no number of players,
    // hence the two spaces.
    open({state(3, 4), state(5, 16), state(4, 2, true, true)});
    EXPECT_EQ(rows(),
              (Lines{"cup 18:0:0 2 已报名", "night 22:0:0  参加", "masters 13:0:0  参加", "running 13:0:0  参加"}));
    driver.click("roomPanel.list.item0");
    // The opened group lists its races by time. 16 players are the limit set by rssx, so the one
    // of 15:0:0 is full; the cup of 20:0:0 would be a fourth and is left out.
    EXPECT_EQ(rows(), (Lines{"cup 18:0:0 2 已报名", "    开赛时间 12:0:1 4 参加", "    开赛时间 15:0:0 16 人数已满",
                             "    开赛时间 18:0:0 2 已报名", "night 22:0:0  参加", "masters 13:0:0  参加",
                             "running 13:0:0  参加"}));

    setTime(19, 0);
    // Nobody clicks: the list has to notice by itself, within ten seconds, that races have begun.
    // The cup of 20:0:0 moves up, and the group stays open.
    driver.pause(10'000);
    EXPECT_EQ(rows(), (Lines{"cup 20:0:0  参加", "    开赛时间 20:0:0  参加", "night 22:0:0  参加"}));
    setTime(21, 0);
    driver.pause(10'000);
    // The first row is another group's now. That the first one was open must not carry over to it.
    EXPECT_EQ(rows(), (Lines{"night 22:0:0  参加"})) << "another group has taken the place of the open one";
    setTime(23, 0);
    driver.pause(10'000);
    EXPECT_TRUE(driver.find("roomPanel.txtEmpty"));
}

TEST_F(RaceLists, AGradeIsChosenByClick) {
    open({});
    driver.click("modePanel.list.item1");
    EXPECT_EQ(rows(), (Lines{"masters 13:0:0  参加", "running 13:0:0  参加"}));
    driver.click("modePanel.list.item0");
    // Cup and night are of the first grade, masters and running of the second; without a choice
    // the four show together.
    EXPECT_EQ(rows().size(), 2u);
    driver.click("btnAllMode");
    EXPECT_EQ(rows().size(), 4u);
    driver.click("modePanel.list.item0");
    EXPECT_EQ(rows().size(), 2u) << "as often as he likes";
}

TEST_F(RaceLists, RegistersForOneOfAGroup) {
    open({state(3, 4), state(5, 0, false), state(8, 1)});
    QMGameEngine::s().chaPlayer->gold = 100;
    driver.click("roomPanel.list.item0");
    // Row 0 is the heading, so row 1 is race 3 and row 2 race 5, which the server reported as not
    // open. It tells so and gets no dialog.
    driver.click("roomPanel.list.item2");
    EXPECT_TRUE(told("SHOW_TIP_VIEW 这场比赛暂未开放"));

    driver.click("roomPanel.list.item1");
    driver.pause(50);
    driver.click("btnApply");
    // The dialog closes with the click and doesn't wait for the answer; the row changes only after
    // it.
    EXPECT_FALSE(ui.raceView->applyView);
    EXPECT_EQ(requested<RegCmp>().cID, 3);
    sayCode<RegCmpRe>(1);
    driver.pause(50);
    EXPECT_EQ(rows()[1], "    开赛时间 12:0:1 5 已报名") << "counted once, though its group's heading shows it, too";

    driver.click("roomPanel.list.item1");
    driver.pause(50);
    EXPECT_TRUE(isOff("btnApply"));
    driver.click("applyView.btnClose");
    // The registration from before is still held as the last request and would spoil the check
    // below.
    request = {};
    // Sent to the view directly. Race 4 is of the same group as race 3, for which he is
    // registered, so it's refused without asking the server.
    ui.raceView->dispatchEvent(make<RaceEvent>(RaceEvent::APPLY_RACE, Value::record({{"id", 4}}), false));
    EXPECT_TRUE(told("SHOW_TIP_VIEW 同类赛事只能报名一场"));
    EXPECT_FALSE(request.is<RegCmp>());
}

TEST_F(RaceLists, AnApplicationTellsConditionsMapsAndPrizes) {
    const auto level = make<LadderVO>();
    level->id = 2;
    LadderConfig::s().levels.push("2", level);
    open({state(3, 4), state(8, 1)});
    const auto condition = [&](int32_t points) {
        QMGameEngine::s().chaPlayer->ladderPoint = points;
        // Row 1 is the first cup only while the group is open, so its heading has to be clicked
        // before the first call. The points are set first, as the dialog judges them when it
        // opens.
        driver.click("roomPanel.list.item1");
        driver.pause(50);
        const auto field = driver.find("txtLimitApplyValue").as<TextField>();
        const std::string shown = field->text().ends_with("（未达到）") ? "unmet" : "met";
        if (points == 1400) {
            // The three medals go to the first place only, after ewxz with "3,0,0". Amounts read
            // as pieces, as days, or as for good with -1.
            EXPECT_EQ(text("txtReward1"), "冠军 +3勋章horn10个+荣誉奖励");
            EXPECT_EQ(text("txtReward2"), "亚军 霰弹枪（30天）+荣誉奖励");
            EXPECT_EQ(text("txtReward3"), "季军 霰弹枪（永久）+荣誉奖励");
            EXPECT_EQ(text("txtSystemValue"), "最多16人参赛，每场12人\n初赛：前2名晋级\n决赛：决出冠亚季军");
            EXPECT_EQ(text("mapItem1.txtType") + text("mapItem2.txtType"), "初赛地图决赛地图");
            // zddt names two maps, one for the preliminary round and one for the final, so there
            // is no third.
            EXPECT_FALSE(driver.find("mapItem3"));
            EXPECT_FALSE(driver.find("equip_main0.uiLocked"));
            EXPECT_TRUE(driver.find("equip_armor.uiLocked"));
        }
        driver.click("btnLeave");
        return shown;
    };
    driver.click("roomPanel.list.item0");
    // Both ends of "1000,1400" still belong to the range: 1000 and 1400 are met, 999 and 1401 are
    // not.
    EXPECT_EQ(condition(999), "unmet");
    EXPECT_EQ(condition(1000), "met");
    EXPECT_EQ(condition(1400), "met");
    EXPECT_EQ(condition(1401), "unmet");
}

TEST_F(RaceLists, PrizesArePaidWithPointsAndPlaces) {
    const auto prize = [](int32_t id, int32_t tab, int32_t goods, double amount) {
        const auto row = make<RaceRewardVO>();
        row->ID = id, row->catogory = tab, row->propid = goods, row->rewardtime = amount;
        // Without titles to hold; a test that wants a condition overwrites one of them in the row
        // it gets back.
        row->month = row->week = row->day = "0";
        RaceRewardConfig::h().push(toText(id), row);
        return row;
    };
    const auto points = [&] {
        return text("rewardView.txtGloryValue") + " " + text("rewardView.txtMedalValue") + " " +
               text("rewardView.txtScoreValue");
    };
    const auto horns = prize(1, 1, 2201, 10);
    horns->score = 100, horns->masterscore = 5;
    // A limit of -1 disables the button, yet shows no lock.
    prize(2, 1, 305, -1)->numlimit = -1;
    // Such a row asks for a title in place of points, so its price names that title and its
    // question no cost.
    prize(3, 2, 305, 30)->month = "8";
    open({});
    const auto own = make<GPCIRe>();
    own->s = 260, own->m = 7, own->md = 3;
    say(own);
    driver.click("btnReward");
    driver.pause(50);

    // Glory, medals and master points are s, md and m of the reply, in this order.
    EXPECT_EQ(points(), "260 3 7");
    EXPECT_EQ(text("prize1.txtName") + " " + text("prize1.txtPrice"), "horn10个 100荣誉 5大师分");
    EXPECT_EQ(text("prize2.txtName"), "霰弹枪（永久）");
    EXPECT_TRUE(isOff("prize2.btnEx"));
    EXPECT_FALSE(driver.find("prize2.uiLock"));

    driver.click("prize1.btnEx");
    driver.pause(50);
    EXPECT_EQ(text("question.txtInfo"), "是否花费100荣誉 5大师分兑换horn10个？");
    driver.click("question.btnOk");
    EXPECT_EQ(requested<ComExg>().id, 1);
    const auto reply = make<ComExgRe>();
    reply->flag = 2, reply->st = QMGameEngine::s().serverTime;
    say(reply);
    driver.pause(50);
    // The reply as built here brings no new points; the view subtracts the price itself: 260 - 100
    // and 7 - 5. The medals aren't touched.
    EXPECT_EQ(points(), "160 3 2");

    driver.click("uiTab.item1");
    driver.pause(50);
    EXPECT_EQ(text("prize3.txtPrice"), "大师赛冠军");
    driver.click("prize3.btnEx");
    driver.pause(50);
    EXPECT_EQ(text("question.txtInfo"), "是否兑换霰弹枪（30天）？");

    // The question and the prizes are opened from the competitions' screen and have to close with
    // it.
    send(Names::DISPOSE_RACE_VIEW);
    EXPECT_FALSE(driver.find("question"));
    EXPECT_FALSE(driver.find("rewardView"));
}

TEST_F(RaceLists, ACallStaysInSightWhenItsBattleEnds) {
    // The battle's state decides that the call appears as the dialog for battles. It's static, so
    // the last line sets it back.
    SceneStateConstants::setState(SceneStateConstants::BATTLE_STATE);
    const auto call = make<IPCmp>();
    call->cID = 3;
    send(Names::SHOW_RACE_ACCEPT_DIALOG, call);
    for (const char* result : {Names::SHOW_RESULT_VIEW, Names::SHOW_LADDER_RESULT_VIEW}) {
        send(result);
        // A result is put on the stage after the call, which must nevertheless remain the topmost
        // child, or it would be covered.
        EXPECT_EQ(stage->children().back(), ui.raceAcceptDialogInBattle);
    }
    driver.key("N");
    EXPECT_FALSE(ui.raceAcceptDialogInBattle);
    SceneStateConstants::setState(0);
}

/// The lobby is closed then, and nothing else would be behind them.
TEST_F(RaceLists, ResultsHaveTheLobbysGroundBelowThem) {
    const auto grounds = [this] {
        std::vector<Ref<LobbyGround>> found;
        for (const auto& child : stage->children())
            if (const auto ground = child.as<LobbyGround>()) found.push_back(ground);
        return found;
    };
    for (const auto& [open, close] : {std::pair(Names::SHOW_RESULT_VIEW, Names::DISPOSE_RESULT_VIEW),
                                      {Names::SHOW_LADDER_RESULT_VIEW, Names::DISPOSE_LADDER_RESULT_VIEW},
                                      {Names::SHOW_RACE_WAITING_BATTLE, Names::DISPOSE_RACE_WAITING_BATTLE}}) {
        SCOPED_TRACE(open);
        // Shown twice without being closed in between: the second time must not lay another
        // ground. One close then has to remove it.
        for (int times = 0; times < 2; ++times) send(open);
        ASSERT_EQ(grounds().size(), 1U);
        EXPECT_GE(grounds().front()->width(), stage->stageWidth());
        EXPECT_GE(grounds().front()->height(), stage->stageHeight());
        send(close);
        EXPECT_TRUE(grounds().empty());
    }
}

} // namespace
} // namespace qm
