// The older clan screen and its popups, which nothing in the game opens: what they show and what they send.
#include "config/team/TeamConfig.h"
#include "mvc/events/TeamEvents.h"
#include "mvc/ui/common/places.h"
#include "mvc/ui/main/ContainerView.h"
#include "mvc/ui/team/older/TeamInfoView.h"
#include "mvc/ui/team/older/TeamItem.h"
#include "mvc/ui/team/older/TeamJoinManageView.h"
#include "mvc/ui/team/older/TeamListView.h"
#include "mvc/ui/team/older/TeamPlayerItem.h"
#include "mvc/ui/team/older/TeamPlayerManageView.h"
#include "mvc/ui/team/older/TeamPlayerView.h"
#include "mvc/ui/team/older/TeamView.h"
#include "mvc/ui/team/TeamCreateView.h"
#include "sample/Catalogue.h"
#include "tests/mvc/ui/Screens.h"
#include "tests/mvc/ui/StagedLobby.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/TextButton.h"
#include "uikit/component/TextTab.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Team.h"

using testing::IsSupersetOf;

namespace qm {
namespace {

// Shows the older clan view and its popups without the game's own way of opening them. The fixture
// builds the view, puts it into the container and listens for the events it raises, writing each
// down as one line of text. Data goes in by direct calls such as initData, initTeams and
// initTeamData, for which the static helpers build the messages. Tests then click and compare the
// lines in heard, while alerts and other global events arrive in the lobby's told log.
constexpr const char* LONG_CLAN = "十二个字的战队名称要放下";
// Seven characters, next to the twelve of LONG_CLAN, so that rows are filled with names that need
// their full width.
constexpr const char* LONG_NAME = "七个字的玩家名";

Ref<UserID> user(const std::string& account) {
    const auto id = make<UserID>();
    id->aid = account;
    return id;
}

struct OlderClanViews : DesktopLobby {
    OlderClanViews() {
        loadTexts();
        sample::loadCatalogue(std::getenv("CONTENT_DIR"));
        send(Names::SHOW_CONTAINER_VIEW);
        // Built by hand and placed where a full-size view belongs, since no event leads here.
        view = make<TeamView>();
        view->setPosition(places::FULL.x, places::FULL.y);
        ui.containerView->add(view);
        for (const char* type :
             {TeamEvents::GET_TEAMS_INFO, TeamEvents::GET_TEAM_INFO, TeamEvents::APPLY_JOIN_TEAM, TeamEvents::QUIT_TEAM,
              TeamEvents::DISMISS, TeamEvents::MEMBER_MANAGE, TeamEvents::AGREE_TEAM_APPLY})
            view->addEventListener(type, guarded(view.get(), [this](TeamEvents& event) {
                                       // The fields are type, id, userId, name, index and oper.
                                       // Unset texts leave their separators behind, which is why
                                       // an event without data reads "GET_TEAMS_INFO 0   0 0" with
                                       // three spaces.
                                       heard.push_back(event.type + " " + toText(event.id) + " " + event.userId + " " +
                                                       event.name + " " + toText(event.index) + " " +
                                                       toText(event.oper));
                                   }));
        Lobby::told();
    }
    // The listeners write into heard through this, so the view is destroyed while the members
    // still exist.
    ~OlderClanViews() override { view->destroy(); }

    // Tells the view who is looking. This also makes it ask for data: GET_TEAMS_INFO without a
    // clan, GET_TEAM_INFO with one.
    void belong(int32_t clan, int32_t post) {
        const auto status = make<TpIfR>();
        status->tid = clan;
        status->lv = post;
        view->initData(status);
    }
    // before and now are places in the ranking, so a smaller now is a rise. There is room for 100
    // members, hence passing 100 makes a full clan.
    static Ref<TIf> clan(int32_t id, int32_t before, int32_t now, int32_t members = 5) {
        const auto one = make<TIf>();
        one->id = id;
        one->na = LONG_CLAN;
        one->cna = LONG_NAME;
        one->pk = before;
        one->ck = now;
        one->mn = members;
        one->mv = 100;
        return one;
    }
    static Ref<TIfsR> clans(const std::vector<Ref<TIf>>& some) {
        const auto chunk = make<TIfsR>();
        chunk->tIfs = List<Ref<TIf>>::of();
        for (const auto& one : some) chunk->tIfs.push(one);
        // The total equals the number of clans handed over, so the list is complete with this one
        // chunk.
        chunk->mn = toInt32(some.size());
        return chunk;
    }
    // days counts since the last visit, and -1 stands for being online.
    static Ref<MIf> member(const std::string& account, int32_t post, int32_t days) {
        const auto one = make<MIf>();
        one->uid = user(account);
        one->n = LONG_NAME;
        one->lv = post;
        one->l = 24;
        one->dn = days;
        return one;
    }
    static Ref<TIfR> detail(const std::vector<Ref<MIf>>& members) {
        const auto own = make<TIfR>();
        own->tid = 2;
        own->na = LONG_CLAN;
        own->vol = 30;
        own->pIfs = List<Ref<MIf>>::of();
        for (const auto& one : members) own->pIfs.push(one);
        // Both counters get the full number, even if some of the members are away. ShowTheMembers
        // relies on this to see which figure the view displays.
        own->mnum = own->oln = toInt32(members.size());
        return own;
    }
    // Hands over the lines and leaves the list empty, so each check covers just what happened
    // since the one before.
    std::vector<std::string> heardNow() { return std::exchange(heard, {}); }

    Ref<TeamView> view;
    std::vector<std::string> heard;
};

TEST_F(OlderClanViews, WhoeverHasNoClanAppliesInTheList) {
    belong(-1, 1);
    EXPECT_THAT(heardNow(), ElementsAre("GET_TEAMS_INFO 0   0 0"));
    EXPECT_TRUE(view->createView->visible());
    EXPECT_FALSE(view->infoView->visible());
    EXPECT_FALSE(driver.find("tab.item1"));
    view->initTeams(clans({}));
    shots("clan-older-clans-empty");

    const Ref<TIf> full = clan(4, 4, 4, 100);
    // The first three rows differ in what they test, and the rest fill the list up to twelve.
    // Their ids go on from 5, as the size is 3 when the first one is added.
    std::vector<Ref<TIf>> some{clan(2, 3, 1), clan(3, 1, 2), full};
    while (some.size() < 12) some.push_back(clan(toInt32(some.size()) + 2, 9, 9));
    view->initTeams(clans(some));
    // Looks the row up on each call, so that the state after an update is read and not that of an
    // earlier row.
    const auto button = [&](int row) { return view->listView->list->items.at(row).as<TeamItem>()->btnOperation; };
    EXPECT_TRUE(button(2)->disable()) << "no place is left there";
    driver.click("item1.btnOperation");
    EXPECT_THAT(heardNow(), ElementsAre("APPLY_JOIN_TEAM 3   0 0"));
    // The argument is the clan's id, not its row: clan 3 stands in row 1, and the button of row 0
    // must stay as it was.
    view->applySuccess(3);
    EXPECT_TRUE(button(1)->disable());
    EXPECT_EQ(button(1)->label(), "申请中");
    EXPECT_EQ(button(0)->label(), "申请");
    shots("clan-older-clans");

    Lobby::told();
    // Once the limit of applications is known, a click is answered on the spot with an alert and
    // no event goes out.
    view->applyFull();
    driver.click("item0.btnOperation");
    EXPECT_TRUE(told("SHOW_ALERT_VIEW " + lang("teamJoinError0")));
    EXPECT_THAT(heardNow(), IsEmpty());
}

TEST_F(OlderClanViews, MembersSeeWhereTheClansAreGoing) {
    belong(2, 1);
    EXPECT_THAT(heardNow(), ElementsAre("GET_TEAM_INFO 0   0 0"));
    driver.click("tab.item0");
    EXPECT_THAT(heardNow(), ElementsAre("GET_TEAMS_INFO 0   0 0"));
    // From place 3 to 1 is a rise, from 1 to 2 a fall, and 3 to 3 no movement, in the order of the
    // table below. Clan 2 is the player's own, which colours row 0.
    view->initTeams(clans({clan(2, 3, 1), clan(3, 1, 2), clan(4, 3, 3)}));
    shots("clan-older-trend");
    const std::pair<const char*, uint32_t> trends[] = {{"↑", 0x00FF00}, {"↓", 0xFF0000}, {"---", 0xFFFFFF}};
    for (int row = 0; row < 3; ++row) {
        const auto item = view->listView->list->items.at(row).as<TeamItem>();
        EXPECT_EQ(item->txtTrend->text(), trends[row].first);
        EXPECT_EQ(item->txtTrend->format().colour, trends[row].second);
        EXPECT_EQ(item->txtName->format().colour, row == 0 ? 0xFFFF00 : 0xFFFFFF) << "the first one is his own";
        EXPECT_FALSE(item->btnOperation->visible());
    }
}

// Post 1 may do nothing, post 2 handles notices, applicants and plain members, and post 3 also
// dismisses the clan and manages the vice. The leader's own row offers nothing to anybody.
TEST_F(OlderClanViews, PostsDecideWhatOneMayDo) {
    struct Case {
        int32_t post;
        bool announces, applicants, dismisses, managesVice;
    };
    for (const Case& a :
         {Case{1, false, false, false, false}, {2, true, true, false, false}, {3, true, true, true, true}}) {
        // The rights come from this status and not from the member list, which is the same in each
        // round.
        belong(2, a.post);
        view->initTeamData(detail({member("a", 3, -1), member("b", 2, -1), member("c", 1, 3)}));
        EXPECT_EQ(view->infoView->btnAnnounce->visible(), a.announces) << a.post;
        EXPECT_EQ(view->infoView->btnExtend->visible(), a.announces) << a.post;
        EXPECT_EQ(view->playerView->btnApplyManage->visible(), a.applicants) << a.post;
        EXPECT_EQ(view->playerView->btnDismiss->visible(), a.dismisses) << a.post;
        const auto row = [&](int at) { return view->playerView->list->items.at(at).as<TeamPlayerItem>(); };
        EXPECT_FALSE(row(0)->hasMemberRight());
        EXPECT_EQ(row(1)->hasMemberRight(), a.managesVice) << a.post;
        EXPECT_EQ(row(2)->hasMemberRight(), a.post > 1) << a.post;
    }
    // The last round left post 3, which would show the button, so it is the volume alone that
    // hides it here.
    view->refreshVol(TeamConfig::maxVolume());
    EXPECT_FALSE(view->infoView->btnExtend->visible()) << "it can't grow any more";
    view->updateAnnounce("八点集合");
    driver.expect("txtAnnounce", "八点集合");
    heardNow(), Lobby::told();

    driver.click("btnQuit");
    driver.click("btnDismiss");
    EXPECT_THAT(heardNow(), ElementsAre("QUIT_TEAM 0   0 0", "DISMISS 0   0 0"));
    driver.click("btnApplyManage");
    // Row 1 is the vice, whom post 3 may manage. The event carries his record, which the log shows
    // as MIf.
    driver.click("item1.btnOperation");
    EXPECT_THAT(Lobby::told(), IsSupersetOf({"SHOW_TEAM_APPLY_VIEW", "SHOW_TEAM_MANAGE_VIEW MIf"}));
}

TEST_F(OlderClanViews, ShowTheMembers) {
    belong(2, 3);
    view->initTeamData(detail({}));
    shots("clan-older-members-empty");
    std::vector<Ref<MIf>> members{member("a", 3, -1), member("b", 2, -1)};
    // Absences of none, a few and many days, and thirteen members in all, so the list is longer
    // than a handful of rows.
    for (const int32_t days : {0, 3, 8, 40, 40, 40, 40, 40, 40, 40, 40}) members.push_back(member("c", 1, days));
    view->initTeamData(detail(members));
    shots("clan-older-members");

    const auto player = make<PIf>();
    player->uid = user("new");
    player->n = "新人";
    player->t = -1;
    view->addMember(player);
    // Two were online and the newcomer is the third of fourteen. The counter oln said 13, so the
    // figure has to come from the members themselves.
    driver.expect("infoView.txtMember", "3/14");
}

// An answered applicant leaves the list at once. After p0 is gone p1 moves up to row 0, so the
// click on item1 refuses p2, and nine become seven. The lines end with the player's level 24 and
// the answer, 0 to agree and 1 to refuse.
TEST_F(OlderClanViews, ApplicantsGoWithTheirAnswer) {
    for (const int count : {0, 9}) {
        auto players = List<Ref<PIf>>::of();
        for (int i = 0; i < count; ++i) {
            const auto player = make<PIf>();
            player->uid = user("p" + std::to_string(i));
            player->n = LONG_NAME;
            player->l = 24;
            players.push(player);
        }
        const auto popup = make<TeamJoinManageView>(view, players);
        // The slot is filled by hand because the popup was opened by hand. Closing must clear it,
        // as checked at the end of the round.
        ui.teamApply = popup;
        ui.addPopup(popup);
        shots("clan-older-applicants" + std::to_string(count));
        if (count > 0) {
            driver.click("applicants.item0.btnAgree");
            driver.click("applicants.item1.btnRefuse");
            const std::string name = LONG_NAME;
            EXPECT_THAT(heardNow(), ElementsAre("AGREE_TEAM_APPLY 0 p0 " + name + " 24 0",
                                                "AGREE_TEAM_APPLY 0 p2 " + name + " 24 1"));
            EXPECT_EQ(popup->list->length(), 7);
        }
        // The two rounds leave by different buttons, so both ways of closing are covered.
        driver.click(count > 0 ? "btnClose" : "btnCancel");
        EXPECT_FALSE(ui.teamApply);
        EXPECT_FALSE(popup->parent());
    }
}

// What is open depends on both posts. A leader facing a plain member has choices 0, 1 and 3,
// facing the vice 1, 2 and 3, and a vice facing a plain member just 0 and 3.
TEST_F(OlderClanViews, OneOfFourIsDoneWithAMember) {
    belong(2, 3);
    struct Case {
        int32_t own, post;
        std::vector<int> open; // choices
    };
    for (const Case& a : {Case{3, 1, {0, 1, 3}}, {3, 2, {1, 2, 3}}, {2, 1, {0, 3}}}) {
        const auto popup = make<TeamPlayerManageView>(view, member("m", a.post, -1));
        // The popup gets the player's own post from this status, separately from the one belong
        // gave to the view.
        const auto status = make<TpIfR>();
        status->lv = a.own;
        popup->setUserData(status);
        ui.teamManage = popup;
        ui.addPopup(popup);
        shots("clan-older-manage" + std::to_string(a.own) + std::to_string(a.post));
        heardNow();
        EXPECT_TRUE(popup->btnOk->disable()) << "nothing is chosen";
        // The position of a radio button isn't the number that is sent: choice 0 goes out as 1 and
        // choice 1 as 0, while 2 and 3 stay themselves.
        constexpr int32_t sent[] = {1, 0, 2, 3};
        for (int choice = 0; choice < 4; ++choice) {
            const bool open = std::ranges::find(a.open, choice) != a.open.end();
            EXPECT_EQ(popup->teamRadio->btnArr().at(choice)->disable(), !open) << a.own << a.post << choice;
            if (!open) continue;
            driver.click("teamRadio.item" + std::to_string(choice));
            // Confirming leaves the popup open, so the next choice is made in the same one and
            // btnCancel closes it after the loop.
            driver.click("btnOk");
            EXPECT_THAT(heardNow(), ElementsAre("MEMBER_MANAGE 0 m " + std::string(LONG_NAME) + " 0 " +
                                                std::to_string(sent[choice])));
        }
        driver.click("btnCancel");
        EXPECT_FALSE(ui.teamManage);
        EXPECT_FALSE(popup->parent());
    }
}

} // namespace
} // namespace qm
