// Notices and applications on the clan screen.
#include "config/team/TeamDutyConfig.h"
#include "constants/SceneStateConstants.h"
#include "mvc/events/TeamEvents.h"
#include "mvc/ui/team/TeamRecruitePanel.h"
#include "mvc/ui/team/TeamRightPanel.h"
#include "mvc/ui/team/TeamView2.h"
#include "sample/Catalogue.h"
#include "tests/mvc/ui/Screens.h"
#include "tests/mvc/ui/StagedLobby.h"
#include "uikit/component/TextTab.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Team.h"

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

namespace qm {
namespace {

// Plays the server for the recruiting page: notices in the list, applications, the answers to
// applicants and the publishing of a notice. open brings up the page for a stranger or a leader,
// list fills it, and raise dispatches a wish straight to the screen. Then reply delivers a status
// code and returns the events it caused, which the tests compare line by line. Server time is
// pinned to a constant and the clock moves only when told to, so that remaining times come out
// exactly.
struct Recruiting : DesktopLobby {
    Recruiting() {
        loadTexts();
        sample::loadCatalogue(std::getenv("CONTENT_DIR"));
        QMGameEngine::s().serverTime = now;
        // Server time is set together with the local moment it belongs to, as the pair lets the
        // current time be worked out from the clock.
        QMGameEngine::s().lastReqTimeLocalTime = toInt32(double(Clock::runtimeMs()));
        QMGameEngine::s().chaPlayer->gold = 1000;
        send(Names::SHOW_CONTAINER_VIEW);
    }
    // The state is static and would otherwise carry over into the next test.
    ~Recruiting() override { SceneStateConstants::setFuState(0); }

    /// The page as a member of that clan sees it, or with -1 a stranger.
    void open(int32_t clan) {
        // The membership answer has to come before the tab is chosen, since it decides which tabs
        // there are: recruiting is 3 for members and 1 for strangers. Members also get the clan's
        // details, 7 of 10 places taken, so three are free.
        send(Names::SHOW_TEAM_VIEW);
        const auto info = make<TpIfR>();
        info->tid = clan;
        info->lv = clan > 0 ? TeamDutyConfig::maxPost() : 1;
        say(info);
        ui.teamView->rightPanel->tab->setIndex(clan > 0 ? 3 : 1);
        if (clan > 0) {
            const auto detail = make<TIfR>();
            detail->vol = 10;
            detail->mnum = 7;
            detail->pIfs = List<Ref<MIf>>::of();
            say(detail);
        }
        told(), asked();
    }
    Ref<RcutIf> notice(int32_t clan, const std::string& name, double hoursAgo) {
        const auto one = make<RcutIf>();
        one->tid = clan;
        one->na = name;
        one->a = "come";
        one->st = now - hoursAgo * hour;
        // Half a minute is added to 2 hours and 5 minutes, so the small steps of the clock can't
        // tip the display from 02:05 to 02:04.
        one->et = now + 2 * hour + 5.5 * 60'000;
        return one;
    }
    void list(const List<Ref<RcutIf>>& notices) {
        const auto reply = make<RcutsR>();
        reply->rs = notices;
        // The page asks first and is answered afterwards, with the clock moved on in between.
        ui.teamView->rightPanel->refreshRecruitInfo();
        clock.advance(1);
        say(reply);
        stage->frame();
    }
    // Drops the lines about loading views and closing tips, so that tests can compare the
    // remaining events as an exact list.
    Lines answered() {
        Lines lines = told();
        std::erase_if(
            lines, [](const std::string& line) { return line.ends_with("_LOAD_VIEW") || line == "DISPOSE_TIP_VIEW"; });
        return lines;
    }
    template <class Reply>
    Lines reply(int32_t code) {
        // Empties the log first, so the result holds just what this code set off.
        told();
        sayCode<Reply>(code);
        return answered();
    }
    TeamRecruitePanel& page() { return *ui.teamView->rightPanel->recruitePanel; }
    // Fills in the fields for all kinds of wishes at once, and each handler takes what it needs.
    // The id 7 matches the clan applied to in the tests.
    void raise(const char* event, int32_t oper = 0, int32_t index = 0) {
        const auto wish = make<TeamEvents>(event);
        wish->id = 7;
        wish->name = "远山";
        wish->oper = oper;
        wish->index = index;
        wish->userId = "eve-0";
        wish->recruitInfo = make<PbRcut>();
        ui.teamView->dispatchEvent(wish);
        clock.advance(1);
    }

    // Both are in milliseconds. They are doubles, as the time is far beyond what 32 bits hold.
    static constexpr double now = 1.7e12, hour = 3'600'000;
};

TEST_F(Recruiting, TurnsSearchesAndSifts) {
    open(-1);
    // An empty list still counts as one page, 1/1.
    list(List<Ref<RcutIf>>::of());
    driver.expect("txtPage", "1/1");
    driver.expect("txtEmpty", "现在没有战队在招募");
    auto notices = List<Ref<RcutIf>>::of();
    // Six fit on a page and the oldest comes first, so page one runs from clan7 to clan2. Page two
    // is filled up from behind and shows clan6 to clan1, which puts clan1 in row 5.
    for (int i = 1; i <= 7; ++i) notices.push(notice(i, "clan" + toText(i), i)); // the last one is the oldest
    // Clan1 asks for level 60, which the player lacks, and clan2 already has his application. The
    // filter below therefore hides clan1 and leaves six clans on one page.
    notices.at(0)->lv = 60;
    notices.at(1)->iapy = true;
    list(notices);
    driver.expect("item0.txtName", "clan7");
    driver.expect("txtPage", "1/2");
    driver.click("btnNextPage");
    driver.expect("txtPage", "2/2");
    driver.expect("item5.txtName", "clan1"); // a full page
    driver.absent("item4.btnOper");
    driver.expect("item4.txtApplying", "申请中");
    driver.absent("item5.txtNoLimit");
    driver.click("btnNextPage");
    driver.expect("txtPage", "2/2");

    driver.click("btnEligible");
    driver.expect("txtPage", "1/1");
    driver.expect("item5.txtName", "clan2");
    driver.type("txtSearch", "clan1");
    driver.key("Enter"); // looks among all
    driver.expect("item0.txtName", "clan1");
    // Switching the filter while a search stands must not bring the other clans back.
    driver.click("btnEligible");
    driver.expect("item0.txtName", "clan1");
    driver.type("txtSearch", "0");
    told();
    driver.click("btnSearch");
    EXPECT_THAT(told(), Contains("SHOW_TIP_VIEW 没有找到这样的战队"));
    driver.absent("item0.txtName");
}

TEST_F(Recruiting, TellsWhatBecameOfAnApplication) {
    open(-1);
    list(List<Ref<RcutIf>>::of({notice(7, "远山", 1), notice(8, "长风", 2)}));
    // Success comes last because it takes away the button that each round clicks. Code 3 is left
    // out, as it stops further applications, and follows on its own below. Code 9 has no text and
    // must stay silent.
    const std::pair<int32_t, Lines> codes[] = {
        {1, {"SHOW_ALERT_VIEW 你已经有战队了"}},
        {2, {"SHOW_ALERT_VIEW 你已经申请过该战队"}},
        {4, {"SHOW_ALERT_VIEW 申请数量已达上限，请稍后再试"}},
        {6, {"SHOW_ALERT_VIEW 该战队人数已满"}},
        {7, {"SHOW_ALERT_VIEW 你不符合该战队的招募条件"}},
        {9, {}},
        {5, {"REFRESH_TEAM_INFO"}},
        {0, {"SHOW_TIP_VIEW 已向远山提交申请"}},
    };
    for (const auto& [code, lines] : codes) {
        // Clan 7 is the younger notice and so stands in row 1.
        driver.click("item1.btnOper");
        EXPECT_EQ(requested<ApyJT>().tid, 7);
        EXPECT_EQ(reply<ApyJTR>(code), lines) << code;
        asked();
    }
    driver.absent("item1.btnOper");
    // Withdrawing gives the button back, which the next click depends on.
    raise(TeamEvents::CANCEL_APPLY);
    EXPECT_THAT(reply<ClApyR>(0), ElementsAre("CANCEL_APPLY_SUCCESS 7"));
    driver.click("item1.btnOper");
    reply<ApyJTR>(3); // no more
    asked(), told();
    // The limit holds for the other clan too: the page answers with the alert by itself and sends
    // nothing.
    driver.click("item0.btnOper");
    EXPECT_THAT(asked(), IsEmpty());
    EXPECT_THAT(answered(), ElementsAre("SHOW_ALERT_VIEW 申请数量已达上限，请稍后再试"));
}

TEST_F(Recruiting, AnswersApplicants) {
    open(5);
    raise(TeamEvents::AGREE_TEAM_APPLY, 0);
    EXPECT_THAT(reply<AgrTAR>(1), ElementsAre("SHOW_ALERT_VIEW 该战队人数已满"));
    raise(TeamEvents::AGREE_TEAM_APPLY, 0);
    EXPECT_THAT(reply<AgrTAR>(0), IsEmpty());
    EXPECT_EQ(ui.teamView->teamDetail()->pIfs.size(), 1);
    // The accepted applicant was added to the clan, so the count is put back to keep three places
    // free for what follows.
    ui.teamView->teamDetail()->mnum = 7;

    raise(TeamEvents::AGREE_ALL, 0, 3); // all find room
    EXPECT_THAT(reply<AgrTAAR>(0),
                ElementsAre("DISPOSE_TEAM_APPLY_MANAGE_POPUP", "SHOW_TIP_VIEW 3名玩家加入了战队", "REFRESH_TEAM_INFO"));
    asked();
    ui.teamView->teamDetail()->mnum = 7;
    // Eight applicants for three places: nothing may be sent until the question is confirmed, and
    // then three join, not eight.
    raise(TeamEvents::AGREE_ALL, 0, 8);
    EXPECT_THAT(asked(), IsEmpty());
    driver.expect("txtInfo", "战队只剩3个空位，是否按顺序同意？");
    driver.click("btnOk");
    EXPECT_THAT(reply<AgrTAAR>(0), Contains("SHOW_TIP_VIEW 3名玩家加入了战队"));
    raise(TeamEvents::AGREE_ALL, 1, 8);
    driver.click("btnOk");
    // The oper of the wish travels on as agr, again only after a confirmation.
    EXPECT_EQ(requested<AgrTAA>().agr, 1);
    EXPECT_THAT(reply<AgrTAAR>(1), ElementsAre("DISPOSE_TEAM_APPLY_MANAGE_POPUP", "SHOW_ALERT_VIEW 你没有这项权限"));
}

TEST_F(Recruiting, PublishesANotice) {
    open(5);
    list(List<Ref<RcutIf>>::of({notice(5, "晨曦", 1)}));
    driver.expect("item0.txtTime", "02:05");
    driver.click("btnRecruit");
    const auto own = make<RcutR>();
    own->r = notice(5, "晨曦", 1);
    own->r->lv = 3;
    own->r->llv = 2;
    // 77 hours are 3 days and 5 hours, shown as 3 days. The chosen extension is displayed next to
    // them, hence "3天+24小时".
    own->r->et = now + 77 * hour;
    say(own);
    driver.expect("condition2.txtSlogan", "come");
    // The notice came with lv 3 and llv 2. After the reset both go out as 0, as the request below
    // shows.
    driver.click("condition2.btnReset");
    driver.expect("dropLevel.txtLabel", "不限");
    driver.click("dropVip");
    driver.click("menu.item2");
    driver.click("btnNext");
    driver.click("dropTime");
    // The longest offer here costs 2400 against 1000 gold, so the page warns. The shorter one
    // picked next replaces it and is sent as idx 1.
    driver.click("menu.item2");
    driver.expect("txtCost", "2400金币 金币不足");
    driver.click("dropTime");
    driver.click("menu.item1");
    driver.expect("txtLastTime", "3天+24小时");
    driver.click("condition1.btnOk");
    const PbRcut& sent = requested<PbRcut>();
    EXPECT_EQ(std::tuple(sent.lv, sent.llv, sent.vlv, sent.vq, sent.idx, sent.iaa), std::tuple(0, 0, 2, 2, 1, false));
    EXPECT_THAT(reply<PbRcutR>(0), ElementsAre("DISPOSE_TEAM_RECRUITE_POPUP", "SHOW_TIP_VIEW 招募发布成功",
                                               "UPDATE_MONEY", "REFRESH_TEAM_RECRUIT"));
    // The price of 900 is taken when the server agrees: 1000 becomes 100. The refusal that follows
    // must leave the 100 alone.
    EXPECT_EQ(QMGameEngine::s().chaPlayer->gold, 100);
    raise(TeamEvents::PUBLISH_RECRUIT, 50);
    EXPECT_THAT(reply<PbRcutR>(1), Contains("SHOW_ALERT_VIEW 金币不足"));
    EXPECT_EQ(QMGameEngine::s().chaPlayer->gold, 100);
    // Cancelling asks back first, so the reply makes sense only after btnOk.
    raise(TeamEvents::CANCEL_RECRUIT);
    driver.click("btnOk");
    EXPECT_THAT(reply<CfRcutR>(0), ElementsAre("DISPOSE_TEAM_RECRUITE_POPUP", "SHOW_TIP_VIEW 招募已取消"));
}

} // namespace
} // namespace qm
