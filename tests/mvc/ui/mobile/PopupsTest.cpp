// What the top menu opens over a screen: settings, profile, rankings, friends.
#include "config/ToolConfig.h"
#include "mvc/events/TopEvent.h"
#include "mvc/ui/achievement/AchievementMediator.h"
#include "mvc/ui/achievement/AchievementView2.h"
#include "mvc/ui/mobileFriend/MobileFriendView.h"
#include "mvc/ui/mobilePerson/MobilePersonView.h"
#include "mvc/ui/mobileRank/MobileRankView.h"
#include "mvc/ui/mobileSet/MobileSetView.h"
#include "mvc/ui/mobileSet/SetBarView.h"
#include "mvc/ui/top/RankView.h"
#include "mvc/ui/top/TopMediator.h"
#include "tests/mvc/ui/Screens.h"
#include "tests/mvc/ui/StagedLobby.h"
#include "zgamenet/logicServerData/Achi.h"
#include "zgamenet/logicServerData/Player.h"
#include "zgamenet/logicServerData/Root.h"

using namespace qm;
using testing::ElementsAre;

namespace {

struct MobilePopups : MobileLobby {
    MobilePopups() {
        loadTexts();
        // These texts add to the loaded ones. The number in a tt_ key is the one that the rankings
        // ask for: 4 is the daily list and 1 the overall one.
        LanManager::instance().appendText(
            Value::record({{"tt_4", "日榜"}, {"tt_2", "月榜"}, {"tt_1", "总榜"}, {"pveshengcun", "生存战斗"}}));
        // Popups are put below this container, and the driver can reach them only if it is on the
        // stage.
        stage->add(UIManager::s().ALERT_CONTAINER);
        ui.popupContainer = make<Sprite>();
        UIManager::s().ALERT_CONTAINER->add(ui.popupContainer);
        ui.onResize();
        for (const char* name : {Names::SHOW_CONTAINER_VIEW, Names::MOBILE_SHOW_HOME_VIEW}) send(name);
        told();
    }
    std::string label(const std::string& path) { return text(path + ".txtLabel"); }
};

// --- Settings ----------------------------------------------------------------------------------------------------

struct MobileSettings : MobilePopups {
    MobileSettings() {
        tools->userToolData = make<ToolConfig>();
        tools->userToolData->xAxis = 55;
        tools->userToolData->yAxis = 40;
        tools->userToolData->bgMusicVol = 100;
        tools->userToolData->efMusicVol = 1;
        ToolConfig& defaults = *tools->initData;
        // The defaults differ from the player's values in all four settings, so a mix-up of the
        // two cannot pass unseen.
        defaults.xAxis = 29, defaults.yAxis = 57, defaults.bgMusicVol = 58, defaults.efMusicVol = 70;
        send(Names::MOBILE_SHOW_SET_VIEW);
        told();
    }
    std::vector<int32_t> saved() const {
        const ToolConfig& data = *tools->userToolData;
        return {data.xAxis, data.yAxis, data.bgMusicVol, data.efMusicVol};
    }
    // Counts the changes told since the last reading. As this empties the record, a second call
    // starts again from zero.
    auto saves() {
        Lines lines = told();
        return std::ranges::count_if(lines,
                                     [](auto& line) { return line.starts_with(Names::MOBILE_CHANGE_SET_VALUE); });
    }
    // Member initializers run before the body of the constructor, so the proxy is ready when the
    // body fills it.
    Ref<ToolProxy> tools = model<ToolProxy>();
};

TEST_F(MobileSettings, AKnobIsSavedWhereThePointerLetsGo) {
    shot("settings");
    EXPECT_DOUBLE_EQ(ui.mobileSetView->xAxisBar->getValue(), 0.55);
    // The pointer goes far beyond both ends, and the values must stop at 100 and 0.
    driver.drag("xAxisBar.sliderButton", 2000, 0);
    driver.drag("yAxisBar.sliderButton", -2000, 0);
    EXPECT_EQ(saves(), 2);
    // The music starts at 100, and a quarter of the bar to the left takes off 25, which gives the
    // 75 below. The sound is not touched and keeps its 1.
    const double quarter = driver.find("xAxisBar.sliderBar")->width() / 4;
    driver.drag("musicVolumeBar.sliderButton", -quarter, 0);
    EXPECT_THAT(saved(), ElementsAre(100, 0, 75, 1));
}

TEST_F(MobileSettings, AnArrowStepsAndStaysWithinTheEnds) {
    driver.click("musicVolumeBar.rightArrow");
    EXPECT_EQ(saves(), 2) << "as the pointer lets go, and for the click";
    // The music is at its upper end already, so the step is told but changes nothing.
    EXPECT_EQ(saved()[2], 100);
    driver.click("soundVolumeBar.leftArrow");
    EXPECT_EQ(saved()[3], 0);
    driver.press("xAxisBar.rightArrow");
    driver.pause(500);
    driver.release("xAxisBar.rightArrow");
    EXPECT_GT(saved()[0], 60) << "it goes on while it is pressed";
}

TEST_F(MobileSettings, TheDefaultsComeBackExactly) {
    driver.click("defaultButton");
    EXPECT_THAT(saved(), ElementsAre(29, 57, 58, 70));
    // Each of the four values is told on its own.
    EXPECT_EQ(saves(), 4);
    EXPECT_THROW(driver.click("customButton"), UiError);
    driver.click("closeButton");
    EXPECT_FALSE(ui.mobileSetView);
    EXPECT_FALSE(ui.getCurPopup());

    // Without data of the player's own the view falls back on the defaults, where yAxis is 57.
    tools->userToolData = nullptr;
    send(Names::MOBILE_SHOW_SET_VIEW);
    EXPECT_DOUBLE_EQ(ui.mobileSetView->yAxisBar->getValue(), 0.57);
}

// --- Profile -----------------------------------------------------------------------------------------------------

Ref<BattleRecord> battle(int32_t mode, int32_t result, int32_t stats) {
    auto record = make<BattleRecord>();
    record->mode = mode, record->result = result, record->stats = stats;
    record->kill = 12, record->dead = 3;
    return record;
}

TEST_F(MobilePopups, AProfileShowsTheCareer) {
    auto player = make<PlayerVO>();
    player->name = "夜行者";
    player->killCount = 3, player->deadCount = 2, player->winCount = 10;
    send(Names::MOBILE_SHOW_PERSON_VIEW, player);
    shot("profile");
    EXPECT_EQ(text("personName"), "夜行者");
    EXPECT_EQ(text("jisha"), "3");
    // Three kills to two deaths make 1.50. The ratio of wins would divide by zero, and shows 0
    // instead.
    EXPECT_EQ(text("jsswbi"), "1.50");
    EXPECT_EQ(text("shengfubi"), "0") << "no losses";
    EXPECT_THROW(driver.click("toptab.item2"), UiError);

    driver.click("toptab.item1");
    driver.absent("staticInfo");
    driver.absent("listContainer.item0"); // nothing has come yet
    driver.click("closeButton");
    EXPECT_FALSE(ui.mobilePersonView);
}

TEST_F(MobilePopups, RecentBattlesComeFromTheServer) {
    auto player = make<PlayerVO>();
    player->account = "bob-1", player->platform = 7;
    send(Names::MOBILE_SHOW_PERSON_VIEW, player);
    // The battles are asked for as soon as the profile opens, not when their tab is chosen.
    EXPECT_THAT(asked(), ElementsAre("GetRecentBattleRecord"));
    EXPECT_EQ(requested<GRBR>().aid->aid, "bob-1");

    constexpr uint32_t green = 0x00FF00, red = 0xFF3300;
    // What stats means depends on the mode. In the ladder it is the points, with a plus sign from
    // 0 on and red below. In the other modes here 0 is green and 1 red. The result column names a
    // winner or loser only in some modes: evil and survival battles are just over, whatever the
    // result says.
    const struct {
        Ref<BattleRecord> battle;
        std::string mode, result, outcome;
        uint32_t colour;
    } cases[] = {
        {battle(BattleRecord::Lder, 1, -5), "天梯模式", "失败", "积分 -5", red},
        {battle(BattleRecord::Lder, 0, 0), "天梯模式", "胜利", "积分 +0", green},
        {battle(BattleRecord::Free, 0, 0), "自由模式", "胜利", "完成", green},
        {battle(BattleRecord::Evil, 1, 1), "感染模式", "战斗结束", "未完成", red},
        {battle(BattleRecord::Team, 1, 1), "战队战", "失败", "失败", red},
        {battle(BattleRecord::Life, 0, 0), "生存战斗", "战斗结束", "完成", green},
    };
    auto reply = make<GRBRre>();
    for (const auto& row : cases) reply->infos.push(row.battle);
    say(reply);
    driver.click("toptab.item1");
    shot("battles");
    // The rows must keep the order of the reply, since item i is compared with case i.
    for (size_t i = 0; i < std::size(cases); ++i) {
        const std::string row = "listContainer.item" + toText(i) + ".";
        EXPECT_EQ(text(row + "model"), cases[i].mode);
        EXPECT_EQ(text(row + "result"), cases[i].result);
        EXPECT_EQ(text(row + "killNum"), "12/3");
        EXPECT_EQ(text(row + "statics"), cases[i].outcome);
        EXPECT_EQ(driver.find(row + "statics").as<TextField>()->format().colour, cases[i].colour);
    }
}

// --- Rankings ----------------------------------------------------------------------------------------------------

struct MobileRankings : MobilePopups {
    // The request is out before a test begins, so each test has to deal with the first list before
    // it can choose another.
    MobileRankings() { send(Names::MOBILE_SHOW_RANK_VIEW); }
    void answer(int places) {
        auto reply = make<TopsRe>();
        // A list is set even for no places, so answer(0) sends an empty ranking.
        reply->tops = List<Ref<TopInfo>>::of();
        for (int i = 1; i <= places; ++i) {
            auto place = make<TopInfo>();
            place->t = i;
            place->n = "玩家" + toText(i);
            // The values fall with the place by integer division: 100000, 50000, 33333.
            place->td = toText(100'000 / i);
            reply->tops.push(place);
        }
        say(reply);
    }
    std::pair<int32_t, int32_t> ranking() { return {requested<Tops>().bt, requested<Tops>().ct}; }
};

TEST_F(MobileRankings, TheFirstOneIsAskedForOnceAndFillsTheList) {
    EXPECT_THAT(asked(), ElementsAre("Top"));
    EXPECT_EQ(ranking(), std::pair(4, 5));
    EXPECT_TRUE(ui.loadView) << "no other one can be chosen before it has come";
    answer(20);
    EXPECT_FALSE(ui.loadView);
    shot("rankings");
    EXPECT_EQ(text("list.item0.playerName"), "玩家1");
    EXPECT_EQ(text("list.item0.value"), "100000");
    // An unasked reply is dropped. Had this empty one been taken, the first row would be gone.
    answer(0);
    EXPECT_EQ(text("list.item0.playerName"), "玩家1") << "nobody asked";
}

TEST_F(MobileRankings, EachChoiceAsksAndHeadsItsColumn) {
    answer(3);
    asked();
    driver.click("rankTypeTab.item2");
    // Each tab changes one half of the pair and keeps the other: the type turns (4, 5) into (4,
    // 8), and the time then turns this into (1, 8). The answer in between is needed because the
    // indicator blocks the tabs until then.
    EXPECT_EQ(ranking(), std::pair(4, 8));
    answer(3);
    driver.click("rankTimeTab.item2");
    EXPECT_EQ(ranking(), std::pair(1, 8));
    answer(0);
    // An empty ranking has to clear the rows of the one before.
    driver.absent("list.item0");
    EXPECT_EQ(ui.mobileRankView->value->text(), "击杀数");

    driver.click("rankTypeTab.item0");
    driver.pause(10);
    send(Names::MOBILE_DISPOSE_RANK_VIEW);
    answer(3); // too late for the popup, not for the indicator
    EXPECT_FALSE(ui.loadView);
    EXPECT_FALSE(facade.hasMediator("TopMediator"));
}

TEST_F(MobilePopups, TheDesktopPopupsAreServedToo) {
    // The views are made by hand and put into ui before their mediators are registered, since the
    // mediators have to react to the events of exactly these views.
    ui.topView = make<RankView>();
    facade.registerMediator(make<TopMediator>());
    auto chosen = make<TopEvent>(TopEvent::TEAM_CLICK);
    chosen->id = 3, chosen->modeId = 2, chosen->childId = 9;
    ui.topView->dispatchEvent(chosen);
    EXPECT_THAT(asked(), ElementsAre("GetTeamTop"));
    ui.topView->dispatchEvent("close");
    EXPECT_TRUE(told("DISPOSE_TOP_VIEW"));

    ui.achiView = make<AchievementView2>(HashMap<Ref<Achi>>());
    facade.registerMediator(make<AchievementMediator>());
    ui.achiView->dispatchEvent("close");
    EXPECT_TRUE(told("DISPOSE_ACHI_VIEW"));
}

TEST_F(MobilePopups, NothingLiesOverABattle) {
    model<ToolProxy>()->userToolData = make<ToolConfig>();
    auto player = make<PlayerVO>();
    player->account = "bob-1", player->platform = 7;
    const std::pair<const char*, Value> popups[] = {
        {Names::MOBILE_SHOW_SET_VIEW, {}},  {Names::MOBILE_SHOW_PERSON_VIEW, player},
        {Names::MOBILE_SHOW_RANK_VIEW, {}}, {Names::MOBILE_SHOW_FRIEND_VIEW, {}},
        {Names::SHOW_CHALLENGE_VIEW, {}},   {Names::SHOW_SURVIVALREWARD_VIEW, Value::list({0, 0})},
    };
    // Each popup is opened alone and checked to be gone before the next, so one that does not
    // react to DISPOSE_ALL_POPUP is named by its own notification.
    for (const auto& [show, body] : popups) {
        send(show, body);
        EXPECT_TRUE(ui.getCurPopup()) << show;
        send(Names::DISPOSE_ALL_POPUP);
        EXPECT_FALSE(ui.getCurPopup()) << show;
    }
}

// --- Friends -----------------------------------------------------------------------------------------------------

TEST_F(MobilePopups, FriendsAreAnEmptyFrame) {
    send(Names::MOBILE_SHOW_FRIEND_VIEW);
    const Ref<MobileFriendView> view = ui.mobileFriendView;
    // Asking again while the view is open must keep it and not lay a second one over it, as then a
    // single close would leave a popup behind.
    send(Names::MOBILE_SHOW_FRIEND_VIEW);
    EXPECT_EQ(ui.mobileFriendView, view);
    driver.click("topTab.item1");
    shot("friends");
    driver.click("closeBtn");
    EXPECT_FALSE(ui.mobileFriendView);
    EXPECT_FALSE(ui.getCurPopup());
}

} // namespace
