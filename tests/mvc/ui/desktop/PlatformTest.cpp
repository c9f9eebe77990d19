// What the messaging platform offers: the binding, gifts for its members, the customer service.
#include "config/AmberConfig.h"
#include "config/ChirpBindingConfig.h"
#include "mvc/ui/amber/AmberAwards.h"
#include "mvc/ui/amber/AmberView.h"
#include "mvc/ui/bondingChirp/BondingChirpView.h"
#include "mvc/ui/chirpcustomservice/ChirpCustomServiceMediator.h"
#include "mvc/ui/chirpcustomservice/ChirpCustomServiceView.h"
#include "mvc/ui/chirpcustomservice/ChirpZuiWenView.h"
#include "mvc/ui/menu/MorvaneMenuView.h"
#include "mvc/vo/AmberCrestVO.h"
#include "platform/services/Settings.h"
#include "tests/mvc/ui/mobile/store/Trade.h"
#include "tests/mvc/ui/Screens.h"
#include "uikit/component/ScrollList.h"
#include "uikit/component/TextButton.h"
#include "uikit/component/TextTab.h"
#include "zgamenet/logicServerData/Chirp.h"
#include "zgamenet/logicServerData/Vip.h"

using testing::Contains;

namespace qm {
namespace {

struct Platform : Trade {
    Platform() : Trade("desktop") { loadTexts(); }
    bool shows(const char* path) { return bool(driver.find(path)); }
};

// --- PlatformMembers ---------------------------------------------------------------------------------------------

struct PlatformMembers : Platform {
    // In the daily rows, type 1, the amount of gold equals the level, so the text of the first
    // award tells which row was picked. The yearly row is type 2 and the rows for levels reached
    // are type 4.
    PlatformMembers() {
        std::vector<Ref<AmberAwardVO>> rows;
        for (int32_t level = 1; level <= 7; ++level) rows.push_back(row(1, level, "9991:" + toText(level) + ",9994:1"));
        rows.push_back(row(2, 0, "9991:70,9994:1"));
        rows.push_back(row(3, 0, "9991:1,9994:1,9992:1,9996:1"));
        for (int32_t level : {10, 20}) rows.push_back(row(4, level, "9991:5,9994:5,9996:5"));
        // The key is the number of rows already there, so rows are added one after another.
        for (const auto& entry : rows) AmberConfig::h().push(toText(AmberConfig::h().size()), entry);
        // Between the 10 and the 20 of the two level rows, so one is reached and the other is not.
        player().level = 12;
    }
    static Ref<AmberAwardVO> row(int32_t type, int32_t level, const std::string& pool) {
        const auto made = make<AmberAwardVO>();
        made->type = type, made->level = level, made->pool = pool;
        return made;
    }
    // The old view is closed first so that the new one is built for this crest. The second
    // SHOW_AMBER_VIEW comes while the view is open and must do no harm.
    void open(const Ref<AmberCrestVO>& crest) {
        player().amberCrest = crest;
        send(Names::DISPOSE_AMBER_VIEW);
        send(Names::SHOW_AMBER_VIEW);
        send(Names::SHOW_AMBER_VIEW);
    }
};

TEST_F(PlatformMembers, SeeWhatTheirLevelGives) {
    // A crest with 0 in front is no membership even at level 3, and shows the gift of level 1 as a
    // foretaste without a button to take it. Level 9 is above the seven rows and gets the highest,
    // 7.
    const struct {
        Ref<AmberCrestVO> crest;
        const char* gift;
        bool member, yearly;
    } cases[] = {{{}, "金币x1", false, false},
                 {make<AmberCrestVO>(0, 3), "金币x1", false, false},
                 {make<AmberCrestVO>(1, 3), "金币x3", true, false},
                 {make<AmberCrestVO>(1, 9, 1), "金币x7", true, true}};
    for (const auto& c : cases) {
        open(c.crest);
        EXPECT_EQ(shows("btnOpenA"), c.member);
        EXPECT_EQ(shows("btnOpenYearA"), c.yearly);
        // The items are made by themselves, apart from the open view, and find the player's crest
        // on their own.
        const auto each = make<AmberDailyAwardItem>(), year = make<AmberDailyAwardItem>();
        each->setUserData(AmberDailyAwardItem::EACH_DAY);
        year->setUserData(AmberDailyAwardItem::YEARLY);
        EXPECT_EQ(each->txtAward0->text(), c.gift);
        EXPECT_EQ(each->btnGet->visible(), c.member);
        EXPECT_EQ(each->btnSeeAll->visible(), c.member);
        EXPECT_EQ(year->btnGet->visible(), c.yearly);
    }
    std::vector<bool> reached;
    // Gives the rows for 10 and 20 in that order. With level 12 the button shows on the first
    // alone.
    for (const auto& entry : AmberConfig::getLevelUpAward()) {
        const auto item = make<AmberLevelUpAwardItem>();
        item->setUserData(entry);
        reached.push_back(item->btnGet->visible());
    }
    EXPECT_THAT(reached, ElementsAre(true, false));
    shot("members");
}

TEST_F(PlatformMembers, AreToldOfOneGiftASecond) {
    open(make<AmberCrestVO>(1, 3));
    const auto item = make<AmberLevelUpAwardItem>();
    // This first row must leave nothing behind: the gold at the end has to be the 5 of the second
    // and not this 1.
    item->setUserData(row(4, 1, "9991:1"));
    item->setUserData(row(4, 2, "9991:5,9994:5,9996:5")); // rows are used again while the list scrolls
    item->btnGet->clickHandler.execuse();
    EXPECT_EQ(requested<VRev>().gainType, 1);
    // Empties the record, so the counting below begins with the reply.
    told();
    sayCode<VRevRe>(0);
    std::vector<int64_t> counts;
    // Three awards in the pool give one tip in each of the first three looks, a second apart, and
    // none in the fourth.
    for (int i = 0; i < 4; ++i) {
        const Lines lines = told();
        counts.push_back(std::ranges::count_if(lines, [](auto& line) { return line.starts_with("SHOW_AWARD_TIP"); }));
        clock.advance(1000);
    }
    EXPECT_THAT(counts, ElementsAre(1, 1, 1, 0));
    EXPECT_EQ(player().gold, 1005);
    item->btnGet->clickHandler.execuse();
    clock.advance(1);
    told();
    // A refusal brings an alert in place of the tips.
    sayCode<VRevRe>(-1);
    EXPECT_THAT(said(), ElementsAre("SHOW_ALERT_VIEW 你已经领取过同类礼包"));
}

// --- The binding -------------------------------------------------------------------------------------------------

TEST_F(Platform, TheBindingsRewardIsTakenOnce) {
    // Bound, with the reward still waiting: the button for binding is off while the one for the
    // reward works.
    player().isBindChirp = 1;
    send(Names::SHOW_TOPMENU_VIEW);
    const auto menu = ui.menuView.as<MorvaneMenuView>();
    driver.click("btnBindChirp");
    EXPECT_TRUE(ui.bondingChirp->btnChirpBonding->disable());
    driver.click("btnChirpReceive");
    clock.advance(1);
    // Once the reward is taken the window closes, and the menu drops the button that led to it.
    sayCode<ChirpRwRe>(0);
    EXPECT_FALSE(ui.bondingChirp);
    EXPECT_FALSE(menu->btnBindChirp->visible());
}

/// The server that everybody plays on has gifts, and rewards the binding.
TEST(PlatformServer, GivesWhatItPromises) {
    // ServedLobby is a test fixture that needs an argument, so it is made by hand here. The empty
    // TestBody is there because the class could not be created without one.
    struct : ServedLobby {
        using ServedLobby::ServedLobby;
        void TestBody() override {}
    } lobby("amber");
    PlayerVO& player = *QMGameEngine::s().chaPlayer;
    // Noted before the claim, since the server decides how much the player has to begin with.
    const double gold = player.gold;
    lobby.send(Names::SHOW_AMBER_VIEW);
    lobby.driver.click("item1.txtLabel");
    lobby.driver.click("btnGet");
    // Gives the request and the server's answer time to pass.
    lobby.clock.advance(100);
    EXPECT_EQ(player.gold, gold + 900);
}

// --- The customer service ----------------------------------------------------------------------------------------

struct Service : Platform {
    // The mediator is shared, so the time of the last try is cleared. Otherwise the three minutes
    // from one test would refuse the first question of the next.
    Service() {
        ChirpCustomServiceMediator::s().lastTry = {};
        Settings::set("service.url", ""); // what passes the tests fails there
        send(Names::CHIRP_SERVICE_OPEN);
    }
    /// The reason why it doesn't go out; "" when it does.
    std::string ask(int title, int text, size_t picture = 0) {
        // The contents don't matter, just the lengths. A picture of 0 leaves the image out of the
        // record altogether.
        Value question = Value::record({{"title", std::string(static_cast<size_t>(title), 'a')},
                                        {"text", std::string(static_cast<size_t>(text), 'a')},
                                        {"index", 1}});
        if (picture) question.set("image", make<ByteArray>(std::string(picture, 'a')));
        send(Names::CHIRP_SERVICE_SEND, question);
        // An alert with a btnCancel is the sign of a refusal. It is closed again, or the next call
        // would read the old reason. The parameter hides the method text(), hence the full name.
        const std::string reason = driver.find("btnCancel") ? StagedLobby::text("txtInfo") : "";
        if (driver.find("btnCancel")) driver.click("btnCancel");
        return reason;
    }
};

TEST_F(Service, RefusesInOrderAndWaitsBetweenTwoTries) {
    const std::string title = "标题需要五到十个字", words = "内容需要十到二百个字", picture = "图片不能超过1MB",
                      wait = "两次提交需要间隔三分钟";
    // The first case breaks both rules and names the title, so that is looked at first. 1'000'000
    // bytes pass and start the wait. Two minutes later a try is refused, and another two minutes
    // on as well, though four have gone by since the accepted one: a try refused for the wait
    // starts it anew. Three quiet minutes then suffice. Refusals for title, words or picture start
    // no wait, as the picture cases follow without a pause.
    const struct {
        int title, text;
        size_t picture;
        int minutesBefore;
        std::string reason;
    } cases[] = {{4, 1, 0, 0, title},    {11, 10, 0, 0, title},          {5, 9, 0, 0, words},
                 {10, 201, 0, 0, words}, {5, 10, 1'000'001, 0, picture}, {5, 10, 1'000'000, 0, ""},
                 {10, 200, 0, 2, wait},  {10, 200, 0, 2, wait},          {10, 200, 0, 3, ""}};
    for (const auto& c : cases) {
        clock.advance(c.minutesBefore * 60'000);
        EXPECT_EQ(ask(c.title, c.text, c.picture), c.reason) << c.title << " " << c.text << " " << c.minutesBefore;
    }
    // Sent right after an accepted question, and still it is the empty title that is named: the
    // form is checked before the wait.
    driver.click("ChirpServiceSend");
    EXPECT_EQ(text("txtInfo"), title);
    EXPECT_TRUE(ui.chirpService) << "what was written stays";
}

TEST_F(Service, SaysWhenNoPictureCanBeChosen) {
    // Empties the record, so the message found below belongs to the click.
    said();
    driver.click("textbg"); // on a machine without a file chooser
    clock.advance(1);
    EXPECT_THAT(said(), Contains(testing::HasSubstr("无法打开文件选择窗口")));
}

TEST_F(Service, ShowsQuestionsAndWhatWasSaid) {
    driver.click("service.tab.item1");
    const auto questions = make<GchirpQ>();
    // The lists run side by side: entry 0 of each together makes one question.
    questions->ids = {7}, questions->types = {2}, questions->status = {2}, questions->times = {1.4e9};
    clock.advance(1);
    say(questions);
    EXPECT_EQ(text("item0.key") + text("item0.type"), "游戏建议受理中");
    EXPECT_FALSE(shows("ChirpServiceSend"));
    driver.click("chirpquestion.list.item0");
    clock.advance(1);
    const auto dialogue = make<ChirpDh>();
    dialogue->dids = {1}, dialogue->contents = {"谢谢"}, dialogue->create_times = {1.4e9};
    say(dialogue);
    // Stops the test here if the window is missing, as the next line reads from it.
    ASSERT_TRUE(ui.chirpZuiwen);
    EXPECT_EQ(ui.chirpZuiwen->id, 7);
    EXPECT_EQ(text("questionstatic.list.item0.context"), "谢谢");
    driver.click("dialogue.btnClose");
    driver.click("delAllQu");
    EXPECT_THAT(asked(), Contains("ChirpGetAllQues")) << "they are gone from the list as well";
    // The client asked for the list again after deleting, and the row goes with the empty reply.
    say(make<GchirpQ>());
    EXPECT_FALSE(shows("item0.key"));
    driver.click("service.tab.item0");
    EXPECT_TRUE(shows("ChirpServiceSend"));
    send(Names::DISPOSE_ALL_POPUP);
    EXPECT_FALSE(ui.chirpService);
}

} // namespace
} // namespace qm
