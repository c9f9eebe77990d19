// The activity centre. The test plays the server.
#include "zgamenet/logicServerData/Activity.h"
#include "config/ActConfig.h"
#include "config/daily/DailyConfig.h"
#include "config/PropConfig.h"
#include "mvc/ui/activity/ActivityDetailView2.h"
#include "mvc/ui/activity/ActivityMediator.h"
#include "mvc/ui/activity/ActivityRows.h"
#include "mvc/ui/activity/ActivityTipView2.h"
#include "mvc/ui/activity/ActivityView2.h"
#include "mvc/ui/activity/ButtonActivity.h"
#include "mvc/ui/activity/DailyItems.h"
#include "mvc/ui/activity/DailyView.h"
#include "mvc/ui/alert/AlertView.h"
#include "mvc/vo/act/ActivityVO.h"
#include "platform/data/Xml.h"
#include "platform/display/input/Input.h"
#include "platform/services/Calendar.h"
#include "tests/mvc/ui/Screens.h"
#include "tests/mvc/ui/StagedLobby.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/TextButton.h"
#include "uikit/component/TextTab.h"
#include "zgamenet/logicServerData/Root.h"

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;

namespace qm {
namespace {

// Fills the activity table from a piece of XML and opens the centre on it. Requests and
// notifications are recorded on the way, and the tests read them back.
struct ActivityCentre : DesktopLobby {
    ActivityCentre() { loadTexts(); }
    void open(const std::string& activities) {
        ActConfig::fill(Xml::parse("<r>" + activities + "</r>"));
        send(Names::SHOW_ACT_VIEW);
        driver.pause(40);
        // Reading empties both records, so what opening the view caused doesn't count in the test
        // that follows.
        asked(), told();
    }
    ActivityDetailView2& page() { return *ui.actView->activity; }
    // Positions in the XML are relative to the page's picture. A part that isn't found gives (-1,
    // -1), which matches none of the expected places.
    Point offset(const std::string& part) { // from the picture
        const Ref<DisplayObject> found = driver.find(part);
        return found ? Point{found->x() - page().pic->x(), found->y() - page().pic->y()} : Point{-1, -1};
    }
    // This uses up the record of notifications, so a second question about the same step would
    // find it empty.
    bool toldText(const std::string& key) { return told("SHOW_TIP_VIEW " + qm::text(key)); }
    // Takes the whole record and keeps the lines with this beginning; the others are gone
    // afterwards.
    Lines lines(const std::string& start) { // of what was told
        Lines found;
        for (const std::string& line : told())
            if (line.starts_with(start)) found.push_back(line);
        return found;
    }
};

// --- Pages -------------------------------------------------------------------------------------------------------

TEST_F(ActivityCentre, PagesFollowTheirRecords) {
    // A tab's parts are placed from its background: btnA stands at (0 + 3, 40 + 4) = (3, 44) and
    // btnB at (7 + 1, 0 + 1) = (8, 1). The first tab is open at the start. Of the three activities
    // the shortcut one is left out, so the list has two.
    open("<a p='3' name='tabs'><button name='btnOwn' x='5' y='6'/><tip name='tipOwn' x='10' y='20'>text</tip>"
         "<tab name='tabA' x='1' y='2' bgX='0' bgY='40'><button name='btnA' x='3' y='4'/></tab>"
         "<tab name='tabB' x='9' y='2' bgX='7' bgY='0'><button name='btnB' x='1' y='1'/></tab></a>"
         "<a p='3' name='shoucangjiangli_road'/><a p='3' name='plain' isNew='1'/>");
    EXPECT_EQ(page().list->length(), 2) << "no shortcut can be made here";
    EXPECT_EQ(offset("btnOwn"), (Point{5, 6}));
    EXPECT_EQ(offset("tipOwn"), (Point{10, 20}));
    EXPECT_EQ(offset("tabB"), (Point{9, 2}));
    EXPECT_EQ(offset("btnA"), (Point{3, 44}));
    driver.find("tabB").as<ButtonActivity>()->clickHandler.execuse();
    driver.absent("btnA");
    EXPECT_EQ(offset("btnB"), (Point{8, 1}));
    // The last page has no parts, so whatever remains here would be left over from the page
    // before.
    page().list->setSelectedIndex(page().list->length() - 1);
    for (const char* part : {"btnOwn", "tipOwn", "tabA", "tabB", "btnB"}) driver.absent(part);

    send(Names::DISPOSE_ACT_VIEW);
    EXPECT_FALSE(ui.actView);
    EXPECT_FALSE(facade.hasMediator(ActivityMediator::NAME));
    // Opening again after the close also shows that the mediator can be made a second time.
    open("");
    EXPECT_EQ(page().list->length(), 0) << "an empty page, and no fault";
}

TEST_F(ActivityCentre, ButtonsLeadElsewhere) {
    const struct {
        const char* type;
        Lines told;
    } cases[] = {
        {"buy", {"BUY_SOMETHING Value"}},
        {"competition", {"DISPOSE_ACT_VIEW", "SHOW_CHANNEL_SELECT", "SHOW_RACE_VIEW"}},
        {"evil", {"DISPOSE_ACT_VIEW", "SHOW_CHANNEL_SELECT", "SHOW_CHANNEL_EVIL"}},
        {"free", {"DISPOSE_ACT_VIEW", "SHOW_CHANNEL_SELECT", "SHOW_CHANNEL_FREE"}},
        {"ladder", {"DISPOSE_ACT_VIEW", "SHOW_CHANNEL_SELECT", "SHOW_CHANNEL_LADDER"}},
        {"team", {"DISPOSE_ACT_VIEW", "SHOW_CHANNEL_SELECT", "SHOW_TEAM_BATTLE_SELECT"}},
        {"shooting", {"DISPOSE_ACT_VIEW", "SHOW_SHOOTING_VIEW"}},
        {"mail", {"DISPOSE_ACT_VIEW", "SHOW_MAIL_VIEW", "RECEIVE_ALL_MAIL"}},
        {"store", {"DISPOSE_ACT_VIEW", "SELECT_STORE_PAGE Value"}},
        {"vip", {"DISPOSE_ACT_VIEW", "SHOW_VIP_VIEW"}},
        {"save", {"SAVE_SHORTCUT"}},
        {"charge", {}},
        {"goto", {}},
        {"unheard of", {}},
    };
    for (const char* other : {"UIChannelMediator", "UIRaceMediator", "UITeamMediator", "UIStoreMediator"})
        facade.removeMediator(other); // their screens are not on this stage
    for (const auto& c : cases) {
        open("<a p='3' name='a'><button name='btn' propId='7' page='2' type='" + std::string(c.type) + "'/></a>");
        Lines sent; // by the button, not by those who hear of it
        // Gathers the notifications whose name, up to the first space, stands in the row. Their
        // order and number must then match, while names the row doesn't list go by.
        facade.watcher = [&](const Notification& n) {
            for (const std::string& line : c.told)
                if (n.name == line.substr(0, line.find(' '))) sent.push_back(line);
        };
        driver.find("btn").as<ButtonActivity>()->clickHandler.execuse();
        EXPECT_EQ(sent, c.told) << c.type;
        send(Names::DISPOSE_ACT_VIEW);
    }
}

TEST_F(ActivityCentre, TopPayersAreRankedWithMaskedNames) {
    // Names of up to two characters stay as they are. Longer ones lose the first two, and at seven
    // the first four: "abcdef" gives "**cdef", but "abcdefg" gives "****efg". Characters count,
    // not bytes, so a Chinese name of four keeps its last two.
    for (const auto& [name, shown] : {std::pair("", ""),
                                      {"ab", "ab"},
                                      {"abc", "**c"},
                                      {"abcdef", "**cdef"},
                                      {"abcdefg", "****efg"},
                                      {"远山的人", "**的人"}})
        EXPECT_EQ(ChargeRankItem::getMaskName(name), shown);

    open("<a p='3' name='first'/><a p='3' name='diwangzailin_road'/>");
    const auto answer = [this] {
        auto payers = make<TpP>();
        for (int i = 0; i < 12; ++i) {
            payers->pys.push(make<PPy>());
            payers->pys.get(i)->n = "somebody" + toText(i);
        }
        say(payers);
    };
    // This answer comes while another page is open, so it must not build the ranking there.
    answer();
    driver.absent("rank1");
    page().list->setSelectedIndex(1);
    // Turning to the page is what asks for the ranking; opening the centre on the first page did
    // not.
    EXPECT_THAT(asked(), ElementsAre("GetTopPay"));
    answer();
    driver.pause(40);
    // "somebody0" has nine characters, so the first four are masked.
    EXPECT_EQ(text("rank1.txtName"), "****body0");
    driver.find("rank10");
}

// --- Signing in --------------------------------------------------------------------------------------------------

struct SignIn : ActivityCentre {
    // Goods, rewards and date are in place before the page opens. The date is 10 February 2023, in
    // a month of 28 days.
    SignIn() {
        loadGoods();
        at(2023, 2, 10);
        open("<a p='3' name='meiriqiandao_road'/>");
    }
    void loadGoods() {
        PropConfig::fill(Xml::parse("<r><w id='10' type='4' name='gunA'><shuxing csfs='1'/></w>"
                                    "<p id='20' type='15' name='horn' csfs='1'/></r>"));
        // A row holds month, days, kind and goods, the goods written as id:count:term with commas
        // between. "10:1:7" shows as one gunA for 7 days, and a term of -1 shows none. February
        // has no row, so the two of March apply rather than January's; id 99 isn't among the goods
        // filled in above.
        const std::tuple<int, int, int, const char*> rows[] = {
            {1, 3, 1, "20:5:-1"}, {3, 3, 1, "10:1:7,20:2:-1,20:9:-1"}, {3, 2, 2, "99:1:-1"}};
        for (const auto& [month, days, kind, goods] : rows) {
            auto reward = make<DailyVO>();
            reward->em = month, reward->ad = days, reward->at = kind, reward->ag = goods;
            // The size so far serves as the key, so a new row doesn't overwrite an earlier one.
            DailyConfig::h().push(toText(DailyConfig::h().size()), reward);
        }
    }
    // Noon keeps the date clear of midnight. The two fields go together: the server's time and the
    // local moment it belongs to.
    static void at(int year, int month, int day) {
        QMGameEngine::s().serverTime = Calendar::fromLocal(year, month, day, 12);
        QMGameEngine::s().lastReqTimeLocalTime = toInt32(double(Clock::runtimeMs()));
    }
    /// Signed in on the days 1 to 3 and 9; the reward for three days is ready.
    void answer() {
        auto record = make<Atn>();
        // Day 1 is bit 30 and day 31 is bit 0, so day 9 sets bit 22.
        for (int day : {1, 2, 3, 9}) record->dt |= 1 << (31 - day);
        record->fc = 2;
        // Kind, days and state: the reward for three days is ready with state 1, the one of kind 2
        // isn't yet with state 0. Kind and days match the two March rows of the table.
        for (const auto& [kind, days, state] : {std::tuple(1, 3, 1), {2, 2, 0}}) {
            auto reward = make<AtnGs>();
            reward->t = kind, reward->d = days, reward->s = state;
            record->res.push(reward);
        }
        say(record);
        driver.pause(40);
    }
    DailyView& daily() { return *page().daily; }
    // Days count from 1 and the cells from 0, so day 8 is listDay.item7.
    DailyItem& day(int number) { return *daily().listDay->items[size_t(number - 1)].as<DailyItem>(); }
};

TEST_F(SignIn, AMissedDayCanBeMadeUp) {
    send(Names::GET_DAILY_DATA);
    EXPECT_THAT(asked(), ElementsAre("AtnStatus"));
    answer();
    shot("activity-daily");
    EXPECT_EQ(daily().listDay->length(), 28);
    EXPECT_TRUE(day(28).visible());
    // The cell for day 29 exists even in a month of 28 days, but hidden.
    EXPECT_FALSE(day(29).visible());
    EXPECT_TRUE(day(9).uiSign->visible());
    EXPECT_FALSE(day(9).needMend());
    EXPECT_TRUE(day(8).uiMend->visible());
    // Today and tomorrow haven't been missed, so they offer nothing to make up.
    for (int notYet : {10, 11}) EXPECT_FALSE(day(notYet).uiMend->visible()) << notYet;

    told();
    // Item 9 is day 10, today, and item 0 is day 1, already signed; neither may start making up a
    // day.
    for (const char* cell : {"listDay.item9", "listDay.item0"}) driver.click(cell);
    EXPECT_THAT(lines("DAILY_PAT"), IsEmpty());
    // The first round cancels the question and the second confirms it. DAILY_PAT comes with the
    // click in both.
    for (int again = 0; again < 2; ++again) {
        driver.click("listDay.item7");
        EXPECT_THAT(lines("DAILY_PAT"), ElementsAre("DAILY_PAT 8"));
        driver.click(again ? "btnOk" : "btnCancel");
    }
    EXPECT_EQ(requested<AtnPat>().pd, 8);
    EXPECT_EQ(ui.getCurPopup().get(), ui.actView.get()) << "the question has gone";

    // 2024 is a leap year, so the same month now has 29 days once the new answer is in.
    at(2024, 2, 10);
    send(Names::GET_DAILY_DATA);
    answer();
    EXPECT_EQ(daily().listDay->length(), 29);
}

TEST_F(SignIn, ARewardIsClaimedOnce) {
    answer();
    EXPECT_EQ(daily().listRwd->length(), 2) << "this month has none: those of the latest month";
    EXPECT_EQ(daily().uiRwd1->txtName->text(), "gunA（7天） x1");
    EXPECT_EQ(daily().uiRwd2->txtName->text(), "horn x2");
    // Empties the requests, so the one read after the click is the claim itself.
    asked();
    driver.click("claim");
    EXPECT_EQ(requested<AtnGft>().d, 3);
    // Code 2 refuses the claim and must leave the reward claimable, as the second try below
    // depends on it.
    sayCode<AtnGftRe>(2);
    EXPECT_TRUE(ui.getCurPopup().as<AlertView>()) << "the warehouse is full";
    driver.click("btnCancel");

    driver.click("claim");
    sayCode<AtnGftRe>(0);
    EXPECT_EQ(daily().listRwd->items[0].as<DailyRwdItem>()->state(), DailyRwdItem::CLAIMED);
    // With code 0 the row turns to CLAIMED and the button goes dead, so the reward can't be asked
    // for twice.
    EXPECT_FALSE(daily().imgGet->interactiveEnable());

    // The second reward holds just the goods with id 99: the first slot finds nothing to show, and
    // the second must be cleared of the horn from the reward before.
    driver.click("listRwd.item1");
    EXPECT_FALSE(daily().uiRwd1->commodity()) << "unknown goods";
    EXPECT_EQ(daily().uiRwd2->txtName->text(), "");
    EXPECT_FALSE(daily().imgGet->interactiveEnable()) << "not yet";
}

// --- Gift codes, news, the toggle --------------------------------------------------------------------------------

TEST_F(ActivityCentre, GiftCodesAreRedeemed) {
    ActConfig::fillGifts(Xml::parse("<r/>"));
    open("<a p='3' name='a'/>");
    // Without gifts the second tab, the one for codes, is hidden.
    EXPECT_FALSE(ui.actView->tab->btnArr()[1]->visible());
    send(Names::DISPOSE_ACT_VIEW);

    ActConfig::fillGifts(Xml::parse("<r><g p='3' name='gift'/></r>"));
    open("<a p='3' name='a'/>");
    driver.click("tab.item1");
    // An empty field is answered on the spot with a hint, and no request goes out.
    driver.key("Enter");
    EXPECT_TRUE(toldText("jihuoma_tofill"));
    EXPECT_THAT(asked(), IsEmpty());
    stage->input().text("aB-3 45678901234567890123"); // the cursor is there
    driver.click("cdKey.btnOk");
    // The hyphen and the space are dropped and the rest is cut to 20 characters: "aB" and the
    // first 18 digits.
    EXPECT_EQ(requested<ExGt>().c, "aB345678901234567890");
    const auto answer = [this](int32_t result) {
        auto reply = make<ExGtRe>();
        reply->rlt = result;
        say(reply);
    };
    answer(-4);
    // A refused code stays in the field, while result 0 further down clears it.
    EXPECT_TRUE(toldText("jihuoma_alreadyused"));
    EXPECT_EQ(text("cdKey.txtInput").size(), 20u) << "to be corrected";
    driver.click("cdKey.btnOk");
    asked();
    answer(0);
    EXPECT_EQ(text("cdKey.txtInput"), "");
}

TEST_F(ActivityCentre, RemembersWhetherToOpenAfterTheLogin) {
    for (const bool shows : {true, false}) {
        QMGameEngine::s().showActEver = shows;
        open("<a p='3' name='a'/>");
        // The box means "don't show again", so it is ticked when showActEver is false.
        EXPECT_EQ(page().btnLoginShow->selected(), !shows);
        driver.click("btnLoginShow");
        // What the click told is thrown away here, so the line expected below has to come from
        // closing the view: the choice is saved then, once.
        told();
        send(Names::DISPOSE_ACT_VIEW);
        EXPECT_THAT(lines("SAVE_SHOW_ACT"), ElementsAre(std::string("SAVE_SHOW_ACT ") + (shows ? "false" : "true")));
    }
}

TEST_F(ActivityCentre, TheNewsAreReadOneByOne) {
    ActConfig::fill(Xml::parse("<r><a p='3' url='1.jpg'/><a p='3' url='2.jpg'/></r>"));
    ui.actTip = make<ActivityTipView2>();
    const auto button = ui.actTip->btnNext;
    const std::string next = button->label();
    button->clickHandler.execuse();
    // With two pictures the first click reaches the last one, which changes the label; the next
    // click closes the view and clears actTip.
    EXPECT_NE(button->label(), next) << "the last one";
    button->clickHandler.execuse();
    EXPECT_FALSE(ui.actTip);
}

} // namespace
} // namespace qm
