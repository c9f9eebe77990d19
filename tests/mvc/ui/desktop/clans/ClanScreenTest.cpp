// The clan screen: which of its pages open, what they ask for and what they show.
#include "config/team/TeamConfig.h"
#include "config/team/TeamDutyConfig.h"
#include "config/team/TeamLevelConfig.h"
#include "constants/SceneStateConstants.h"
#include "mvc/events/TeamEvents.h"
#include "mvc/models/team/TeamProxy.h"
#include "mvc/ui/team/squad/TeamBattleHallPanel.h"
#include "mvc/ui/team/TeamGuardInfo.h"
#include "mvc/ui/team/TeamInfoView2.h"
#include "mvc/ui/team/TeamItem2.h"
#include "mvc/ui/team/TeamListPanel.h"
#include "mvc/ui/team/TeamPlayerItem2.h"
#include "mvc/ui/team/TeamPlayerPanel.h"
#include "mvc/ui/team/TeamRightPanel.h"
#include "mvc/ui/team/TeamView2.h"
#include "sample/Catalogue.h"
#include "tests/mvc/ui/Screens.h"
#include "tests/mvc/ui/StagedLobby.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/Progress.h"
#include "uikit/component/TextButton.h"
#include "uikit/component/TextTab.h"
#include "zgamenet/logicServerData/Root.h"

using testing::Contains;
using testing::ElementsAre;
using testing::Not;

namespace qm {
namespace {

// Drives the clan screen from the outside: a test sends a UI event or clicks a control, answers in
// the server's place with say or sayCode, then reads the widgets. Two logs are shared by the
// tests, asked for requests and told for events. Reading a log also empties it, so a bare call
// throws away what came before. The fixture opens the container view first and drops its traces.
// open then sends the event and delivers the membership answer, where a clan id above 0 makes a
// member with post 3. Ranking and Members build on this with a list of clans or a staff of four.
struct ClanScreen : DesktopLobby {
    ClanScreen() {
        send(Names::SHOW_CONTAINER_VIEW);
        asked(), told();
    }
    void open(const char* name, int32_t clan) {
        send(name);
        auto info = make<TpIfR>();
        info->tid = clan;
        info->lv = clan > 0 ? 3 : 1;
        say(info);
        stage->frame();
    }
    int tabs() const {
        int visible = 0;
        for (const auto& tab : ui.teamView->rightPanel->tab->btnArr()) visible += tab.as<DisplayObject>()->visible();
        return visible;
    }
};

// The answer about membership picks the first page: tab 0 with two tabs in sight for id -1, tab 1
// with four tabs for clan 5.
TEST_F(ClanScreen, OpensTheRankingForStrangersAndActivityForMembers) {
    open(Names::SHOW_TEAM_VIEW, -1);
    ASSERT_TRUE(ui.teamView);
    EXPECT_EQ(ui.teamView->rightPanel->tab->index(), 0);
    EXPECT_EQ(tabs(), 2);
    EXPECT_FALSE(ui.teamView->infoView->visible());
    EXPECT_FALSE(ui.teamView->hasRight(1));

    told();
    send(Names::SHOW_TEAM_VIEW);
    // The exact list matters here. A second event for an open screen may close the channel
    // selection, but must cause no further line.
    EXPECT_THAT(told(), ElementsAre("SHOW_TEAM_VIEW", "DISPOSE_CHANNEL_SELECT")) << "it is open, and nothing changed";

    // The screen is still open, and the lines above show that the event alone changes nothing
    // then. The proxy is therefore marked as stale before the same event brings another
    // membership.
    model<TeamProxy>()->needRefresh = true;
    open(Names::SHOW_TEAM_VIEW, 5);
    EXPECT_EQ(ui.teamView->rightPanel->tab->index(), 1);
    EXPECT_EQ(tabs(), 4);
    EXPECT_TRUE(ui.teamView->infoView->visible());
    shot("clan");
    send(Names::DISPOSE_TEAM_VIEW);
    EXPECT_FALSE(ui.teamView);
}

TEST_F(ClanScreen, HoldsTheSquadsOfMembersOnly) {
    // Id 0 counts as having no clan, just like -1, so the answer opens no screen.
    open(Names::SHOW_TEAM_BATTLE_HALL, 0);
    EXPECT_FALSE(ui.teamView);
    open(Names::SHOW_TEAM_BATTLE_HALL, 5);
    ASSERT_TRUE(ui.teamView);
    EXPECT_EQ(SceneStateConstants::state(), SceneStateConstants::TEAM_BATTLE_HALL_STATE);
    EXPECT_TRUE(ui.teamView->teamGuardInfo->visible());
    EXPECT_TRUE(ui.teamView->rightPanel->battleHallPanel->enable());
    // Leaving the squads has to undo what opening them did: the panel is disabled and the guard
    // info gives its place back to the clan info.
    ui.teamView->rightPanel->tab->setIndex(2);
    EXPECT_FALSE(ui.teamView->rightPanel->battleHallPanel->enable());
    EXPECT_FALSE(ui.teamView->teamGuardInfo->visible());
    EXPECT_TRUE(ui.teamView->infoView->visible());
    EXPECT_EQ(SceneStateConstants::fuState(), SceneStateConstants::TEAM_STATE) << "chat and friends make room";
}

// --- What its operations tell ------------------------------------------------------------------------------------

TEST_F(ClanScreen, TellsWhyTheServerRefuses) {
    // The texts must be loaded before the table below is built, because text looks up each
    // expected line at that moment.
    loadTexts();
    sample::loadCatalogue(std::getenv("CONTENT_DIR"));
    open(Names::SHOW_TEAM_VIEW, 5);
    // Builds the line as the told log records it, the event's name, a space and the localised
    // text, with slot filling the gap in texts that have one.
    const auto text = [](const char* key, const std::string& slot = "") {
        return "SHOW_ALERT_VIEW " + lang(key, slot);
    };
    const auto found = [this](int32_t st) { sayCode<CrtTmR>(st); };
    const auto edit = [this](int32_t st) { sayCode<UpdtTmAR>(st); };
    const auto post = [this](int32_t st) { sayCode<MbMgR>(st); };
    const auto gift = [this](int32_t st) { sayCode<AsTGfR>(st); };
    const auto squad = [this](int32_t st) { sayCode<JsdR>(st); };
    // Unlike the other replies this one carries a volume next to its status, so sayCode isn't
    // enough. The 40 accompanies refusals too and must not hide them.
    const auto widen = [this](int32_t st) {
        const auto reply = make<ExpdVR>();
        reply->st = st;
        reply->n = 40;
        say(reply);
    };
    // Codes mean something different for each reply, and their order isn't that of the text keys:
    // for CREATE_TEAM code 4 leads to teamCreateError3 and code 5 to teamCreateError2.
    const struct {
        const char* event;
        Function<void(int32_t)> reply;
        int32_t code;
        std::string told;
    } cases[] = {
        {TeamEvents::CREATE_TEAM, found, 1, text("teamCreateError0")},
        {TeamEvents::CREATE_TEAM, found, 2, text("noMoney", "金币")},
        {TeamEvents::CREATE_TEAM, found, 3, text("teamError")},
        {TeamEvents::CREATE_TEAM, found, 4, text("teamCreateError3")},
        {TeamEvents::CREATE_TEAM, found, 5, text("teamCreateError2")},
        {TeamEvents::EDIT_ANNOUNCE, edit, 1, text("teamManageError0")},
        {TeamEvents::EXPAND_TEAM_VOLUME, widen, 1, text("teamExpandError0")},
        {TeamEvents::EXPAND_TEAM_VOLUME, widen, 2, text("teamExpandError1")},
        {TeamEvents::EXPAND_TEAM_VOLUME, widen, 3, text("teamExpandError2")},
        {TeamEvents::EXPAND_TEAM_VOLUME, widen, 4, text("teamError")},
        {TeamEvents::MEMBER_MANAGE, post, 1, text("teamManageError0")},
        {TeamEvents::MEMBER_MANAGE, post, 2, text("teamManageError1", "副队长")},
        {TeamEvents::MEMBER_MANAGE, post, 3, text("fireErrorTip")},
        {TeamEvents::MEMBER_MANAGE, post, -2, text("teamError")},
        {TeamEvents::MEMBER_MANAGE, post, -3, text("teamManageError2")},
        {TeamEvents::ASSIGN_AWARD, gift, 1, text("noTeamPlayer")},
        {TeamEvents::ASSIGN_AWARD, gift, 2, text("teamError")},
        {TeamEvents::JOIN_SQUAD, squad, 1, text("battleTeamFull")},
        {TeamEvents::JOIN_SQUAD, squad, 2, text("teamBattleStarted")},
        {TeamEvents::JOIN_SQUAD, squad, 3, text("noBattleTeam")},
        {TeamEvents::JOIN_SQUAD, squad, 4, text("teamError")},
    };
    PlayerVO& player = *QMGameEngine::s().chaPlayer;
    // Both purses are filled so that a wrongly taken price would show in the sum checked after the
    // loop.
    player.realMoney = player.gold = 5000;
    for (const auto& one : cases) {
        // Several cases expect the same teamError text. Without emptying the log, a line from an
        // earlier case could satisfy a later one.
        told();
        const auto event = make<TeamEvents>(one.event);
        // It is set for all cases but matters to MEMBER_MANAGE, where the text for code 2 names
        // the post that was to be given.
        event->oper = MIf::VICE_COMMANDER;
        ui.teamView->dispatchEvent(event);
        one.reply(one.code);
        EXPECT_THAT(told(), Contains(one.told)) << one.event << " " << one.code;
    }
    // The sum is compared, 5000 + 5000, so this holds whichever purse a price would have come
    // from.
    EXPECT_EQ(player.realMoney + player.gold, 10'000) << "refusals cost nothing";
}

/// The screen may close before the server has answered.
TEST_F(ClanScreen, TakesThePriceAlsoWhenItHasClosed) {
    sample::loadCatalogue(std::getenv("CONTENT_DIR"));
    open(Names::SHOW_TEAM_VIEW, -1);
    // Creating a clan costs 10'000 here: 12'000 before and 2000 after the answer.
    QMGameEngine::s().chaPlayer->gold = 12'000;
    ui.teamView->dispatchEvent(make<TeamEvents>(TeamEvents::CREATE_TEAM));
    // The order is the point: the request is out, the screen is gone, and only then does success
    // arrive. The price must be taken by something that outlives the screen.
    send(Names::DISPOSE_TEAM_VIEW);
    sayCode<CrtTmR>(0);
    EXPECT_EQ(QMGameEngine::s().chaPlayer->gold, 2000);
    EXPECT_THAT(told(), Contains("UPDATE_MONEY"));
}

// --- The ranking -------------------------------------------------------------------------------------------------

struct Ranking : ClanScreen {
    // A stranger lands on the ranking, which asks for clans by itself. asked empties the log, yet
    // request still holds that last message, so a test can call answer straight away.
    Ranking() {
        loadTexts();
        open(Names::SHOW_TEAM_VIEW, -1);
        asked();
    }
    /// Answers with so many of the clans from the place that was asked for.
    void answer(int32_t chunk) {
        const auto reply = make<TIfsR>();
        // The reply repeats the place that was asked for, and the loop starts there. Places count
        // from 0 and ids from 1, so place 20 yields clan 21.
        reply->sn = request.as<TIfs>()->pidx;
        reply->mn = all;
        reply->tIfs = List<Ref<TIf>>::of();
        // The end is cut at the total: asked from place 40 with chunks of 20, the reply holds the
        // five clans 41 to 45.
        for (int32_t i = reply->sn; i < std::min(reply->sn + chunk, all); ++i) {
            const auto clan = make<TIf>();
            clan->id = i + 1;
            // The two win counts differ so that a test can tell which of them a row shows: 6 in
            // the general ranking, 3 in that of a squad size.
            clan->wc = 6;
            clan->fwc = 3;
            reply->tIfs.push(clan);
        }
        say(reply);
        stage->frame();
    }
    /// The page, and who stands on top of it.
    std::string page() {
        // Joins the page label with the rank in the first row, as in "2/5 11", so that a label and
        // a list which drift apart are noticed.
        const TeamListPanel& list = *ui.teamView->rightPanel->teamListPanel;
        return list.txtPage->text() + " " + list.list->items.front().as<TeamItem2>()->txtRank->text();
    }
    // Answers only if the click caused a request. Pages that are already loaded turn without the
    // server, and answering then would deliver the previous chunk a second time.
    void turn(const char* button, int32_t chunk) {
        driver.click(button);
        if (!asked().empty()) answer(chunk);
    }
    // Ten clans fill a page, so 45 make five pages with the last one half full.
    static constexpr int32_t all = 45;
};

// Chunks of 20 hold whole pages, chunks of 25 don't. After "2/5 11" only 21 to 25 are left of the
// first 25, so the page is filled up from behind and starts at 16; the next chunk then starts at
// 26. Rank 16 stands under 3/5 on the way forward and under 2/5 on the way back. The repeated last
// entry of each list is a click at the end, which must change nothing.
TEST_F(Ranking, TurnsPagesInChunksOfAnyLength) {
    for (const auto& [chunk, on, back] : {std::tuple(20, Lines{"2/5 11", "3/5 21", "4/5 31", "5/5 41", "5/5 41"},
                                                     Lines{"4/5 31", "3/5 21", "2/5 11", "1/5 1", "1/5 1"}),
                                          {25, Lines{"2/5 11", "3/5 16", "3/5 26", "4/5 36", "4/5 36"},
                                           Lines{"3/5 26", "2/5 16", "1/5 6", "1/5 1", "1/5 1"}}}) {
        // Leaving the tab and coming back starts the ranking again from the top, so the second
        // round doesn't inherit the place where the first one ended.
        ui.teamView->rightPanel->tab->setIndex(1);
        ui.teamView->rightPanel->tab->setIndex(0);
        asked();
        answer(chunk);
        EXPECT_EQ(page(), "1/5 1");
        for (const std::string& next : on) {
            turn("btnNextPage", chunk);
            EXPECT_EQ(page(), next) << chunk;
        }
        for (const std::string& previous : back) {
            turn("btnPrevPage", chunk);
            EXPECT_EQ(page(), previous) << chunk;
        }
    }
}

TEST_F(Ranking, IsThatOfASquadsSizeOrOfASearch) {
    answer(20);
    driver.expect("item0.txtWin", "6胜");
    driver.click("dropMode");
    driver.click("menu.item1");
    EXPECT_EQ(requested<TIfs>().type, 1);
    answer(20);
    driver.expect("item0.txtWin", "3胜");

    asked();
    driver.key("Enter");
    EXPECT_THAT(asked(), testing::IsEmpty()) << "nobody types a name";
    // Thirteen characters are typed and twelve are sent, as the field cuts the name.
    driver.type("txtSearch", "一二三四五六七八九十一二三");
    driver.key("Enter");
    EXPECT_EQ(requested<TIfs>().ptrn, "一二三四五六七八九十一二");
    // A search covers the general ranking, so the squad size chosen above must be dropped from the
    // request.
    EXPECT_EQ(requested<TIfs>().type, 0);
}

// --- Members -----------------------------------------------------------------------------------------------------

struct Members : ClanScreen {
    // The four are chosen so that the columns give different orders, and -1 in the last column
    // means online: A and B are here, C and D are away.
    Members() {
        loadTexts();
        sample::loadCatalogue(std::getenv("CONTENT_DIR"));
        open(Names::SHOW_TEAM_VIEW, 5);
        ui.teamView->rightPanel->tab->setIndex(2);
        // Name, post, level, identity, activity of today, days since he was here.
        for (const auto& [name, post, level, identity, active, away] : {std::tuple("A", 1, 30, 1, 10, -1),
                                                                        {"B", 3, 20, 2, 5, -1},
                                                                        {"C", 1, 50, 3, 0, 6},
                                                                        {"D", 2, 10, 4, 90, 30}}) {
            const auto one = make<MIf>();
            one->uid = make<UserID>();
            one->uid->aid = name;
            one->n = name;
            one->lv = post;
            one->l = level;
            one->idt = identity;
            one->das = active;
            one->dn = away;
            clan->pIfs.push(one);
        }
        clan->tid = 5;
        say(clan);
        stage->frame();
    }
    TeamPlayerPanel& panel() { return *ui.teamView->rightPanel->playerListPanel; }
    // Joins the names of the visible rows from top to bottom. Names have one letter, so the length
    // of the result is also the number of rows shown.
    std::string names() {
        std::string all;
        for (const auto& row : panel().list->items)
            if (row->visible()) all += row.as<TeamPlayerItem2>()->txtName->text();
        return all;
    }
    // The same object is kept for the whole test, so a test may change it and hand it to the
    // screen again.
    Ref<TIfR> clan = make<TIfR>();
};

// Whoever is online stays in front except under btnOnline. By level, A 30 and B 20 come before C
// 50 and D 10, and the second click turns both halves around to BADC. Under btnOnline A and B are
// equal, and B stands first both ways.
TEST_F(Members, SortByTheHeaderThatWasClicked) {
    EXPECT_EQ(names(), "ABCD") << "by level, who is online first";
    for (const auto& [header, first, second] : {std::tuple("btnLevel", "ABCD", "BADC"),
                                                {"btnPost", "BADC", "ABCD"},
                                                {"btnActiveLevel", "BADC", "ABCD"},
                                                {"btnActive", "ABDC", "BACD"},
                                                {"btnOnline", "BACD", "DCBA"}}) {
        driver.click(header);
        EXPECT_EQ(names(), first) << header;
        driver.click(header);
        EXPECT_EQ(names(), second) << header;
    }
    driver.click("btnShowOffline");
    EXPECT_EQ(names().size(), 2);
    driver.click("btnShowOffline");
    EXPECT_EQ(names().size(), 4);
}

TEST_F(Members, ChangeWithWhatTheLeaderDoes) {
    // The player becomes B, who holds post 3, so the screen grants him a leader's rights.
    QMGameEngine::s().chaPlayer->account = QMGameEngine::s().chaPlayer->name = "B";
    // Taken before the changes on purpose: the screen must alter this very object, not replace it.
    const Ref<TIfR> shown = ui.teamView->teamDetail();
    const auto uid = make<UserID>();
    const auto change = [&](const char* who, int32_t oper) {
        uid->aid = who;
        ui.teamView->managerMember(uid, oper);
    };
    change("C", MbMg::FIRE);
    EXPECT_EQ(names(), "ABD");
    EXPECT_EQ(shown->mnum, 3);
    EXPECT_TRUE(panel().btnDismiss->visible());
    // Handing A the highest post costs B his own, which falls to 1, while D keeps 2. The rights of
    // the screen have to follow at once, so the dismiss button goes.
    change("A", TeamDutyConfig::maxPost());
    for (const Ref<MIf>& one : shown->pIfs.items())
        EXPECT_EQ(one->lv, one->n == "A" ? 3 : one->n == "B" ? 1 : 2) << one->n << ": two lead no clan";
    EXPECT_FALSE(panel().btnDismiss->visible());
    EXPECT_FALSE(panel().list->items.front().as<TeamPlayerItem2>()->hasMemberRight());
}

TEST_F(Members, NewcomersTakeTheirPlace) {
    // With the absent hidden, the list is A 30 and B 20. E with 25 must be put between them,
    // whereas F, whose 60 would lead, stays out of sight.
    driver.click("btnShowOffline");
    for (const auto& [name, level, since] : {std::tuple("E", 25, -1.0), {"F", 60, 0.0}}) {
        const auto player = make<PIf>();
        player->uid = make<UserID>();
        player->uid->aid = player->n = name;
        player->l = level;
        player->t = since;
        ui.teamView->addMember(player);
    }
    EXPECT_EQ(names(), "AEB") << "F isn't online";
    const auto row = panel().list->items.at(1).as<TeamPlayerItem2>();
    EXPECT_EQ(row->txtActiveLevel->text(), "新秀");
}

/// Level 2 begins at 500 of honour, level 3 at 1500, and a day brings 500 at most.
TEST_F(Members, RaiseTheClansLevel) {
    const TeamInfoView2& info = *ui.teamView->infoView;
    for (const auto& [honour, today, level, fill, reach] : {std::tuple(500, 0, "LV2", 0.0, 0.5),
                                                            {1000, 200, "LV2", 0.5, 0.8},
                                                            {1400, 0, "LV2", 0.9, -1.0},
                                                            {90'000, 0, "LV10", 1.0, -1.0}}) {
        clan->hnr = honour;
        clan->dhnr = today;
        ui.teamView->initTeamData(clan);
        EXPECT_EQ(info.txtLevel->text(), level);
        EXPECT_DOUBLE_EQ(info.barLevel->value(), fill);
        EXPECT_EQ(info.pointer->visible(), reach >= 0) << honour;
        if (reach < 0) continue;
        // x is the left edge, while the pointer points with its middle.
        const double x = info.pointer->x() + info.pointer->width() / 2;
        EXPECT_NEAR((x - info.barLevel->x()) / info.barLevel->width(), reach, 0.01);
    }
}

// --- Squads ------------------------------------------------------------------------------------------------------

/// Two may come before the player answers the first.
TEST_F(ClanScreen, AnInvitationLeadsIntoItsOwnSquad) {
    // With both invitations pending, the click has to answer squad 3. A popup that kept just the
    // latest id would send 8.
    for (int32_t sid : {3, 8}) {
        auto invitation = make<InvBTmtBc>();
        invitation->sid = sid;
        invitation->nk = "<b>";
        send(Names::SHOW_RECEIVE_TEAM_INVITE_POPUP, invitation);
    }
    driver.click("btnOk");
    EXPECT_EQ(requested<AplBInvt>().sid, 3);
}

} // namespace
} // namespace qm
