// Missions, the exchange of medals, and the shooting range.
#include "config/ShootingConfig.h"
#include "config/TaskConfig.h"
#include "constants/SceneStateConstants.h"
#include "mvc/models/battle/leaveLobby.h"
#include "mvc/models/task/TaskProxy.h"
#include "mvc/ui/alert/AlertView.h"
#include "mvc/ui/store/StoreListView.h"
#include "mvc/ui/store/StoreView3.h"
#include "mvc/ui/task/ShootingView.h"
#include "mvc/ui/task/ShootRewardView.h"
#include "mvc/ui/task/ShootRotary.h"
#include "mvc/ui/task/TaskList.h"
#include "mvc/ui/task/TaskNewItem.h"
#include "mvc/ui/task/TaskNewView.h"
#include "mvc/ui/task/TaskShootingView.h"
#include "mvc/ui/task/TaskTips.h"
#include "mvc/ui/task/UITaskTipMediator.h"
#include "mvc/ui/warehouse/list/WarehouseListView.h"
#include "mvc/ui/warehouse/WarehouseView3.h"
#include "mvc/vo/task/TaskVO.h"
#include "platform/services/Calendar.h"
#include "tests/mvc/ui/mobile/store/Trade.h"
#include "tests/mvc/ui/Screens.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/Button.h"
#include "uikit/component/ScrollList.h"
#include "uikit/component/TextButton.h"
#include "uikit/component/TextMaskButton.h"
#include "uikit/component/TextTab.h"
#include "zgamenet/logicServerData/ShootingRange.h"
#include "zgamenet/logicServerData/Store.h"
#include "zgamenet/logicServerData/Task.h"

using testing::Contains;

namespace qm {
namespace {

// --- Missions ----------------------------------------------------------------------------------------------------

struct MissionScreen : Trade {
    // Texts, mission table and medal costs are in place before SHOW_TASK_VIEW goes out at the end,
    // because the view is built from them. A test that needs other data has to change it
    // afterwards and send the notice again.
    MissionScreen() : Trade("desktop") {
        loadTexts();
        // The second of a reward pair is the amount: 9991 raises the gold and 9996 the medals, so
        // 1001 brings 500 gold and 2 medals. 1003 has an overNum of 0 on purpose, for the check
        // that it counts as 1.
        TaskConfig::fill(
            Xml::parse("<r><t><property id='1001' taskType='1' overNum='1' reward='9991:500 9996:2'/></t>"
                       "<t><property id='1002' taskType='2' overNum='3' reward='9991:1'/></t>"
                       "<t><property id='1003' taskType='3' overNum='0' reward='9991:1'/></t>"
                       "<t><property id='2001' taskType='4' overNum='5' reward='9991:100 305:1 2201:5'/></t></r>"));
        TaskConfig::s().reward_cost = {10, 10, 10, 30, 60, 120};
        // One short of the 30 that the fourth exchange costs, and enough for the three at 10.
        player().medal = 29;
        // Status 2 can be claimed and status 1 is still under way. 1002 has status 3 and is
        // missing from the rows until a reply brings it back as a follow-up.
        for (const auto& [id, status] : {std::pair(1001, 2), {1003, 1}, {2001, 2}, {1002, 3}}) add(id, status);
        missions->exchanged = {0, 1, 0, 0, 0, 0};
        send(Names::SHOW_TASK_VIEW);
    }
    // The status is set on a clone, so the mission in TaskConfig keeps its own and serves the next
    // test unchanged.
    void add(int32_t id, int32_t status) {
        const Ref<TaskVO> task = TaskConfig::s().tasks.getValue(toText(id))->clone();
        task->status = status;
        missions->tasks.push(toText(id), task);
    }
    Ref<TaskList> list() { return driver.find("taskList").as<TaskList>(); }
    // The name leads to a part inside the button, so the state is read from its parent.
    bool isOff(const std::string& button) { return driver.find(button)->parent().as<Button>()->disable(); }
    /// The ids from the top; the open one's is negative.
    std::vector<int32_t> rows() {
        // The rows are children of the list's first child. Children of another kind are passed
        // over, and the order of the children is taken as the order on the screen.
        std::vector<int32_t> ids;
        for (const auto& child : list()->at(0).as<Sprite>()->children())
            if (const auto row = child.as<TaskNewItem>())
                ids.push_back(row->itemData()->id * (row->selected() ? -1 : 1));
        return ids;
    }
    // Claims the open mission and answers as the server would: status 1 for success, with one
    // follow-up in nms. The follow-up carries progress but no status, so the client has to work
    // out for itself whether it is complete.
    void claim(int32_t followUp, int32_t progress) {
        driver.click("btnGet");
        const auto reply = make<GetRewardRe>();
        reply->status = 1;
        const auto next = make<MissionStatus>();
        next->id = followUp;
        next->pg = progress;
        reply->nms.push(next);
        say(reply);
    }
    Ref<TaskProxy> missions = model<TaskProxy>();
};

TEST_F(MissionScreen, ShowsWhatCanBeClaimedOnTopAndWhatFollows) {
    EXPECT_THAT(rows(), ElementsAre(-2001, 1001, 1003));
    EXPECT_EQ(missions->tasks.getValue("1003")->overNum, 1) << "a mission without a count is one step";
    // The open row is 2001, so this claim is for that one. The follow-up 1002 does not show up
    // here, unlike after the claim of 1001 below.
    claim(1002, 3);
    EXPECT_THAT(rows(), ElementsAre(-2001, 1001, 1003)) << "a claimed one outside the main line stays";
    EXPECT_TRUE(isOff("btnGet"));

    // Index 1 is 1001, the second row from the top. The minus moves to it while the order stays.
    list()->selectItemByIndex(1);
    EXPECT_THAT(rows(), ElementsAre(2001, -1001, 1003));
    claim(1002, 3);
    // 1002 has taken the place of 1001 and is open at once, and the claimed 2001 has now left the
    // list.
    EXPECT_THAT(rows(), ElementsAre(-1002, 1003));
    EXPECT_EQ(missions->tasks.getValue("1002")->status, 2) << "its goal was reached before it came";
    // 29 and the 2 medals of 1001. The reward of 2001 holds none, so the first claim left the
    // number alone.
    EXPECT_EQ(player().medal, 31);
    shot("missions");
}

TEST_F(MissionScreen, ExchangesForEnoughMedalsOnceADay) {
    const auto buttons = [&] {
        std::vector<bool> open;
        for (int i = 0; i < 6; ++i) open.push_back(!isOff("awardList.item" + toText(i) + ".btnChange"));
        return open;
    };
    // With 29 medals the three at 10 are within reach, but the second was exchanged already. The
    // others cost 30, 60 and 120.
    EXPECT_THAT(buttons(), ElementsAre(true, false, true, false, false, false));
    driver.click("awardList.item0.btnChange");
    EXPECT_EQ(requested<Exchange>().kind, 0);
    sayCode<ExchangeRe>(1);
    // The first closes because it has been used. The third stays open, as even 29 less 10 covers
    // its cost of 10.
    EXPECT_THAT(buttons(), ElementsAre(false, false, true, false, false, false));
    driver.click("btnClose");
    EXPECT_FALSE(ui.taskView);
}

TEST_F(MissionScreen, TheNoticeOfACompletedOneEndsWithTheLobby) {
    // Looks at the direct children of the stage, since the notice is put there and not into a view
    // of the lobby.
    const auto shows = [this] {
        return std::ranges::any_of(stage->children(),
                                   [](const auto& child) { return bool(child.template as<TaskTipView>()); });
    };
    // The count has to be set before the notice is asked for.
    missions->overTasks = 1;
    send(Names::SHOW_TASK_TIP);
    EXPECT_TRUE(shows());
    closeScreens();
    EXPECT_FALSE(shows());
}

TEST_F(MissionScreen, WhatIsWonShowsInTheStoreAndInTheWarehouseBehind) {
    send(Names::SHOW_STORE_VIEW);
    clock.advance(1);
    say(make<LmtPrpsIf>());
    send(Names::SHOW_TASK_VIEW);
    claim(1002, 3);
    // The store stays open behind the missions and has to follow the claim of 2001: 1000 gold at
    // the start and 100 from its reward.
    EXPECT_EQ(ui.storeView->shop->txtGCoin->text(), "1100");

    send(Names::DISPOSE_STORE_VIEW);
    send(Names::SHOW_WAREHOUSE_VIEW);
    send(Names::SHOW_TASK_VIEW);
    driver.click("awardList.item0.btnChange");
    // w and ws run side by side, one entry of ws for the weapon in w. The warehouse was opened
    // before the missions, so its list has to take the new weapon without being opened again.
    const auto reply = make<ExchangeRe>();
    reply->status = 1;
    reply->w = {weapon(305)};
    reply->ws = {0};
    say(reply);
    EXPECT_EQ(ui.warehouseView->warehouse->list->userData().items().size(), 1);
    // The state is static and would otherwise be carried over into the next test.
    SceneStateConstants::setFuState(0);
}

// --- The range ---------------------------------------------------------------------------------------------------

struct Range : Trade {
    // Sixteen prizes of ten pieces. Number 3 is bullets, which the tests see as ten more normal
    // ones, and number 7 alone has a dj of 5, which makes it the best. Of the three offers the
    // first ended in 2002, the second costs 30 parts and the third 9.
    Range() : Trade("desktop") {
        loadTexts();
        std::string prizes;
        for (int i = 1; i <= 16; ++i)
            prizes += "<a sn='" + toText(i) + "' id='" +
                      toText(i == 3   ? 9001
                             : i == 4 ? 9011
                                      : 9991) +
                      "' sl='10' dj='" + toText(i == 7 ? 5 : 1) + "'/>";
        ShootingConfig::fill(
            Xml::parse("<r><cj>" + prizes +
                       "</cj><dh>"
                       "<i sn='1' id='305' ljs='1' sjfw='2001-1-1 0:0:0,2002-1-1 0:0:0'/>"
                       "<i sn='2' id='305' ljs='30' cd='2' dj='1' sjfw='2001-1-1 0:0:0,2100-1-1 0:0:0'/>"
                       "<i sn='3' id='305' ljs='9' sjfw='2001-1-1 0:0:0,2100-1-1 0:0:0'/></dh></r>"));
        send(Names::SHOW_SHOOTING_VIEW);
        clock.advance(1);
    }
    // Puts the range into a known state. The tab goes to -1 first because choosing the tab that is
    // already chosen would be no change and would ask for nothing. The reply follows the request,
    // and what was said and asked on the way is thrown away, so a test sees just what its own
    // steps cause.
    void stock(int32_t allowed, int32_t gold, int32_t normal) {
        info->dgbu = allowed;
        info->tgb = gold;
        info->tnb = normal;
        // Read at the time of the call, so a test sets parts first and then stocks again.
        info->wb = parts;
        // One entry for each offer in the table: the third is cooling down for another 1000, the
        // others are free.
        info->wcds = {0, 0, now + 1000};
        ui.shootingView->tab->setIndex(-1);
        ui.shootingView->tab->setIndex(0); // asks for it
        clock.advance(1);
        say(info);
        said();
        asked();
    }
    void fire() {
        driver.click("btnFire");
        clock.advance(1);
    }
    // os holds the numbers of the prizes won and ds those that the full warehouse could not take.
    // A status other than 0 is a refusal.
    void won(List<int32_t> prizes, List<int32_t> held = {}, int32_t status = 0) {
        const auto reply = make<UsBRe>();
        reply->sts = status;
        reply->os = std::move(prizes);
        reply->ds = std::move(held);
        say(reply);
    }
    // Counts from 0 while prizes count from 1, so prize 5 is light 4. -1 means that no light is
    // on.
    int32_t light() { return ui.shootingView->shooting->list->selectedIndex(); }
    // Reads the numbers off the screen in the order allowed today, gold, normal. The two counts
    // have one character in front that is cut off, and the tip has words around its number, so
    // reading begins at the first digit.
    std::array<int32_t, 3> left() {
        const auto shown = [&](const char* field) { return toInt32(text(field).substr(1)); };
        const std::string allowed = text("txtGoldBulletTip");
        return {std::stoi(allowed.substr(allowed.find_first_of("0123456789"))), shown("txtNumGlod"),
                shown("txtNumFree")};
    }
    Ref<RIRe> info = make<RIRe>();
    int32_t parts = 29;
};

TEST_F(Range, TheLightStopsWhereTheServerSays) {
    stock(3, 1, 2);
    shot("range");
    fire();
    // The light is running and no reply has come: the view takes no input and tells of no prize
    // yet.
    driver.pause(1500);
    EXPECT_FALSE(ui.shootingView->interactiveEnable());
    EXPECT_THAT(said(), IsEmpty());
    won({5});
    driver.pause(5000);
    EXPECT_EQ(light(), 4);
    EXPECT_TRUE(ui.shootingView->interactiveEnable());
    EXPECT_THAT(said(), Contains("SHOW_AWARD_ALERT "));
    // 1000 at the start and the ten pieces of prize 5.
    EXPECT_EQ(player().gold, 1010);
}

TEST_F(Range, ALostReplyLeavesTheLobbyToThePlayer) {
    stock(3, 1, 2);
    fire();
    // Long enough for the view to give up waiting. It takes input again and puts the light out.
    driver.pause(16'000);
    EXPECT_TRUE(ui.shootingView->interactiveEnable());
    EXPECT_EQ(light(), -1);
    // Empties the record, so the award found below can come just from the late reply.
    said();
    won({5});
    EXPECT_THAT(said(), Contains("SHOW_AWARD_ALERT ")) << "late, but won";
    for (const int32_t refusal : {1, 3}) {
        fire();
        won({}, {}, refusal);
        // Checked without a pause: a refusal frees the view at once and not after the light has
        // run.
        EXPECT_TRUE(ui.shootingView->interactiveEnable());
    }
}

TEST_F(Range, TakesTheSpentBulletsBeforeTheWonOnesCome) {
    using Left = std::array<int32_t, 3>; // allowed today, gold, normal
    // Firing all of {5, 3, 4} spends min(5, 3) = 3 gold and the 4 normal ones. A single shot takes
    // a normal bullet if there is one and a gold one otherwise. In the last case 4 are spent and
    // then 10 come; in the other order the 10 would be spent too and 0 remain.
    const struct {
        Left before;
        bool all;
        int32_t prize;
        Left after;
    } cases[] = {
        {{5, 3, 4}, true, 1, {2, 0, 0}},   {{2, 6, 0}, true, 1, {0, 4, 0}},  {{3, 1, 2}, false, 1, {3, 1, 1}},
        {{3, 2, 0}, false, 3, {2, 1, 10}}, {{0, 0, 4}, true, 3, {0, 0, 10}},
    };
    for (const auto& c : cases) {
        stock(c.before[0], c.before[1], c.before[2]);
        // Set for each case, since the button keeps its state from the case before.
        ui.shootingView->shooting->btnAuto->setSelected(c.all);
        fire();
        EXPECT_EQ(requested<UsB>().isAll, c.all);
        won({c.prize});
        driver.pause(7000);
        EXPECT_EQ(left(), c.after);
    }
    // Two gold bullets but none allowed today, and no normal ones: the shot ends in a tip and no
    // request goes out.
    stock(0, 2, 0);
    fire();
    EXPECT_THAT(asked(), IsEmpty());
    EXPECT_THAT(said(), Contains("SHOW_TIP_VIEW 今日的黄金子弹已经用完"));
}

TEST_F(Range, SeveralPrizesComeAsAListTheBestFirst) {
    stock(0, 0, 4);
    driver.click("btnAuto");
    fire();
    EXPECT_TRUE(requested<UsB>().isAll);
    // Prize 3 is won twice and becomes one row with a count of 2. Prize 7 comes from the held ones
    // and still goes on top for its dj of 5. 99 is not in the table and gets no row.
    won({3, 3}, {7, 99});
    driver.pause(7000);
    const auto alert = ui.getCurPopup();
    EXPECT_TRUE(alert.as<ShootRewardView>()) << "over the one that tells of the full warehouse";
    EXPECT_EQ(text("list.item0.txtName"), "金币X10  1个");
    EXPECT_TRUE(text("list.item1.txtName").ends_with("  2个"));
    EXPECT_EQ(text("list.item2.txtName"), "") << "the table has no such prize";
    shot("prizes");
    // Called on the view itself, because the alert underneath has a btnOk too.
    alert.as<ShootRewardView>()->btnOk->clickHandler.execuse();
    EXPECT_TRUE(ui.getCurPopup().as<AlertView>());
    // This one belongs to the alert. Agreeing closes the range and leads to the warehouse.
    driver.click("btnOk");
    EXPECT_FALSE(ui.shootingView);
    EXPECT_THAT(said(), Contains("GO_WAREHOUSE"));
}

TEST_F(Range, PartsAreExchangedForWhatIsOnOffer) {
    stock(0, 0, 1);
    const auto& offers = ui.shootingView->shooting->changeList;
    EXPECT_EQ(offers->length(), 2) << "the first has ended";
    // The ended offer is left out, so item0 is number 2, which costs 30 with 29 at hand. Item1 is
    // number 3, which 29 would pay for, but it is still cooling down.
    driver.click("changeList.item0");
    driver.click("changeList.item1");
    EXPECT_THAT(said(), ElementsAre("SHOW_ALERT_VIEW 零件不足，无法兑换", "SHOW_ALERT_VIEW 兑换冷却中"));
    parts = 30;
    stock(0, 0, 1);
    driver.click("changeList.item0");
    driver.click("btnOk");
    // The number in the table, neither the place in the list, 0, nor the weapon, 305.
    EXPECT_EQ(requested<UsWp>().id, 2);
    sayCode<UsWpRe>(0);
    // 30 less the 30 of the offer, reckoned without a new stock from the server.
    EXPECT_EQ(text("txtPart"), "武器零件：0");
    EXPECT_THAT(said(), Contains("SHOW_TIP_VIEW 成功兑换霰弹枪(0天)"));
}

// --- Notices -----------------------------------------------------------------------------------------------------

TEST_F(Range, TheWeeklyReminderComesOnce) {
    // The reminder runs from Sunday into Monday and ends at 4:00: 3:59 is still inside, 4:00 is
    // not. Saturday noon lies before it.
    const struct {
        Calendar at;
        bool reminds;
    } cases[] = {
        {{.year = 2027, .month = 1, .day = 3, .hour = 23, .minute = 59}, true}, // a Sunday
        {{.year = 2027, .month = 1, .day = 4, .hour = 3, .minute = 59}, true},
        {{.year = 2027, .month = 1, .day = 4, .hour = 4}, false},
        {{.year = 2027, .month = 1, .day = 2, .hour = 12}, false},
    };
    for (const auto& [at, reminds] : cases) {
        QMGameEngine::s().serverTime = Calendar::fromLocal(at.year, at.month, at.day, at.hour, at.minute);
        // Set along with serverTime, so no time has passed since the last request and the clock
        // stands at the moment of the case.
        QMGameEngine::s().lastReqTimeLocalTime = toInt32(double(Clock::runtimeMs()));
        // Arms the reminder again. The mediator is shared by the cases, and the first tip uses it
        // up.
        UITaskTipMediator::s().clearTipEnable = true;
        const auto tip = make<ShootingTip>();
        const auto information = make<BuRe>();
        information->bn = 2;
        tip->setData(information);
        EXPECT_EQ(tip->tip() == "今天还有免费子弹没有使用", reminds) << at.day << " " << at.hour;
        // The same data a second time now gives the plain count, whatever the hour.
        tip->setData(information);
        EXPECT_EQ(tip->tip(), "还有2次免费射击");
    }
}

} // namespace
} // namespace qm
