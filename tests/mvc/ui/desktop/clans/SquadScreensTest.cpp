// Clan battles: the choice of a squad's size, the hall of squads, and a squad's room.
#include "config/ZServerConfig.h"
#include "mvc/models/team/TeamProxy.h"
#include "mvc/ui/team/squad/TeamBattleHallPanel.h"
#include "mvc/ui/team/squad/TeamBattleRoomPlayerPanel.h"
#include "mvc/ui/team/squad/TeamBattleRoomView.h"
#include "mvc/ui/team/squad/TeamBattleSelectView.h"
#include "mvc/ui/team/squad/TeamRoomPlayerItem.h"
#include "mvc/ui/team/TeamRightPanel.h"
#include "mvc/ui/team/TeamView2.h"
#include "platform/services/Calendar.h"
#include "sample/Catalogue.h"
#include "tests/mvc/ui/desktop/Company.h"
#include "uikit/component/TextButton.h"
#include "uikit/component/TextTab.h"
#include "zgamenet/logicServerData/BattleStart.h"
#include "zgamenet/logicServerData/Team.h"

using testing::Contains;
using testing::Not;

namespace qm {
namespace {

// Plays the server for the clan squads: a test clicks or sends a notice, answers with hand-made
// replies, then compares the room as short strings. The tests treat "ada-0" as the local player,
// so whether "ada" is the captain decides which buttons the room shows.
struct SquadScreens : Company {
    SquadScreens() {
        sample::loadCatalogue(std::getenv("CONTENT_DIR"));
        loadTexts();
        player.teamName = "远山";
        player.rid = 2501;
        // Reading either log empties it, so these two calls drop what the setup asked and told,
        // and a test sees just its own traffic.
        asked(), told();
    }
    // The account id is the name plus "-0", so messages about "bea" must address "bea-0". In
    // `state`, 1 is ready and 2 is still fighting; the room shows the ready flag for both.
    static Ref<SdMBcIf> member(const std::string& name, int32_t state = 0, bool captain = false) {
        auto made = make<SdMBcIf>();
        made->aid = account(name + "-0");
        made->n = name;
        made->st = state;
        made->iC = captain;
        made->rid = 2501;
        made->wid = 305;
        made->ornms = List<int32_t>::of();
        return made;
    }
    /// Through the server's answer, as the hall does.
    void enter(SquadSize size, std::vector<Ref<SdMBcIf>> members, int32_t sid = 20) {
        // The size reaches the room through the hall's shared `type` and not through the squad,
        // whose `tp` is left alone here. It has to be set before the answer comes.
        TeamBattleHallPanel::s().type = size;
        // The tests expect 20 to read as the second squad of six players, and 2 as the second
        // squad of three.
        squad->sid = sid;
        squad->lc = 4;
        // `squad` is shared by the whole test, and one test enters twice. Without a new list the
        // second entry would add its members to those of the first.
        squad->ms = List<Ref<SdMBcIf>>::of();
        for (const auto& one : members) squad->ms.push(one);
        // The callback waits for the reply, so the room opens only through `say(squad)` below. The
        // frame after it lets the room lay itself out before anything is read.
        model<TeamProxy>()->joinSquad(
            sid, [this](const Ref<JsdR>& reply) { send(Names::SHOW_TEAM_BATTLE_ROOM_VIEW, reply); });
        say(squad);
        stage->frame();
        asked(), told();
    }
    // Needs a room on the stage, because the result of `panel()` is dereferenced unchecked. A test
    // that expects the room to be gone looks for "txtSquadName" instead.
    TeamBattleRoomPlayerPanel& room() { return *panel().as<TeamBattleRoomPlayerPanel>(); }
    // Climbs from the squad's name label through its parents to the enclosing player panel. If the
    // label isn't found the loop doesn't start and the result is empty.
    Ref<DisplayObject> panel() {
        for (Ref<DisplayObject> at = driver.find("txtSquadName"); at; at = at->parent())
            if (at.as<TeamBattleRoomPlayerPanel>()) return at;
        return {};
    }
    /// The buttons that show, and the members in their places.
    std::string buttons() {
        std::string all;
        // Hidden buttons are left out, and a visible but disabled one gets a "-" in front. "-start
        // quit " therefore means that start shows but can't be used. The order is that of the list
        // below, not that of the screen.
        const TeamBattleRoomPlayerPanel& shown = room();
        for (const auto& [button, name] : {std::pair(shown.btnStart, "start "),
                                           {shown.btnQuit, "quit "},
                                           {shown.btnCancel, "cancel "},
                                           {shown.btnReady, "ready "},
                                           {shown.btnNoReady, "noReady "}})
            if (button->visible()) all += (button->disable() ? "-" : "") + std::string(name);
        return all;
    }
    // Writes the six places in order: "x" is a closed place, "." a free one, otherwise the name
    // with "*" for the captain or "r" for ready, and "!" if he can be kicked. "bea* adar cy xxx"
    // is a squad of three led by bea, with ada ready and nobody to kick.
    std::string members() {
        std::string all;
        const TeamBattleRoomPlayerPanel& shown = room();
        for (const auto& place : {shown.item0, shown.item1, shown.item2, shown.item3, shown.item4, shown.item5}) {
            // The closed state is tested first, so a place beyond the squad's size reads "x" and
            // not as a free one.
            if (place->disable()) all += "x";
            else if (!place->player()) all += ".";
            else
                all += place->player()->n +
                       (place->flagHost->visible()    ? "*"
                        : place->flagReady->visible() ? "r"
                                                      : "") +
                       (place->btnDelete->visible() ? "! " : " ");
        }
        return all;
    }
    Ref<JsdR> squad = make<JsdR>();
};

// --- The choice --------------------------------------------------------------------------------------------------

TEST_F(SquadScreens, TheChoiceTellsHowBusyTheHallsAre) {
    const auto view = make<TeamBattleSelectView>();
    stage->add(view);
    const auto zone = make<EtBgtR>();
    zone->st = Calendar::fromLocal(2023, 3, 1);
    // The steps lie just above 50 and just above 100 players: 50 still gives state 1, 51 gives 2,
    // and 101 gives 3.
    for (const auto& [players, state] : {std::pair(0, 1), {50, 1}, {51, 2}, {100, 2}, {101, 3}}) {
        zone->fn = players;
        zone->et = QMGameEngine::getServerTime() + 1000;
        view->setUserData(zone);
        EXPECT_EQ(view->status0->frame(), state) << players;
        // Only `fn` is filled, so the other hall's status must stay at its first frame however
        // busy this one gets.
        EXPECT_EQ(view->status1->frame(), 1);
        // Frames count from 1 and the text keys from 0, so frame 3 goes with "onLineState2".
        EXPECT_EQ(view->txtStatus0->text(), lang("onLineState" + toText(state - 1)));
    }
    EXPECT_EQ(view->txtTime->text().find("已结束"), std::string::npos);
    EXPECT_NE(view->txtTime->text().find("2023年3月1日"), std::string::npos);
    // The end now lies just before the server's time, which is enough for the "已结束" mark that was
    // missing while it lay ahead.
    zone->et = QMGameEngine::getServerTime() - 1;
    view->setUserData(zone);
    EXPECT_NE(view->txtTime->text().find("已结束"), std::string::npos);
    told();
    driver.click("btn1");
    EXPECT_EQ(TeamBattleHallPanel::s().type, SquadSize::SIX);
    EXPECT_THAT(told(), Contains("SHOW_TEAM_BATTLE_HALL"));
    // The test put the view on the stage itself and not through a notice, so it also takes it off.
    view->leaveParent();
}

// --- The hall ----------------------------------------------------------------------------------------------------

struct SquadHall : SquadScreens {
    void open(SquadSize size) {
        TeamBattleHallPanel::s().type = size;
        send(Names::SHOW_TEAM_BATTLE_HALL);
        const auto clan = make<TpIfR>();
        clan->tid = 5;
        // Twelve characters long, to show in the pictures whether such a name fits.
        clan->tmN = "十二个字的战队名称要放下";
        say(clan);
        driver.pause(40);
    }
    void answer() {
        // Sends four squads with 2, 3, 0 and 6 players, numbered 18 to 21 because `sds.size()` is
        // read before the push. Only the one with three players gets `st` set, which makes it the
        // fighting one.
        const auto reply = make<TSdsR>();
        for (const auto& names : {std::vector<const char*>{"十二个字的名字也要能放下", "bea"},
                                  {"cy", "di", "eve"},
                                  {},
                                  {"fay", "gil", "hal", "ida", "jo", "kim"}}) {
            const auto one = make<SdIf>();
            one->sid = 18 + reply->sds.size();
            one->st = names.size() == 3;
            for (const char* name : names) {
                one->ps.push(make<SdPIf>());
                one->ps.at(one->ps.size() - 1)->n = name;
            }
            reply->sds.push(one);
        }
        say(reply);
        driver.pause(40);
    }
    // Empties the whole log of requests while counting, so the result covers just the time since
    // the log was last read.
    int asks() { return static_cast<int>(std::ranges::count(asked(), "ListSquad")); }
    TeamBattleHallPanel& hall() { return *ui.teamView->rightPanel->battleHallPanel; }
};

TEST_F(SquadHall, AsksAgainAWhileAfterTheAnswer) {
    open(SquadSize::SIX);
    EXPECT_EQ(asks(), 1);
    // Twelve seconds is more than twice the usual wait, so a timer that ran from the request and
    // not from the answer would show here.
    driver.pause(12'000);
    EXPECT_EQ(asks(), 0) << "the answer hasn't come";
    answer();
    // `answer()` has already let 40 ms pass, so nothing is asked up to 4.54 s after the reply, and
    // one request has come by 5.54 s.
    driver.pause(4'500);
    EXPECT_EQ(asks(), 0);
    driver.pause(1'000);
    EXPECT_EQ(asks(), 1);

    // An answer to a page that is closed is lost.
    ui.teamView->rightPanel->tab->setIndex(2);
    answer();
    driver.pause(12'000);
    EXPECT_EQ(asks(), 0);
    ui.teamView->showBattleHall();
    driver.pause(5'500);
    // The count starts before the hall is shown again: coming back leads to one request within 5.5
    // s, and not to a second.
    EXPECT_EQ(asks(), 1);
}

TEST_F(SquadHall, ShowsWhereOneCanJoin) {
    for (const SquadSize size : {SquadSize::THREE, SquadSize::SIX}) {
        open(size);
        answer();
        shots(size == SquadSize::THREE ? "squads-3" : "squads-6");
        // The second squad fights, the third is empty; only the first free place of an open one leads in.
        int links = 0;
        const std::string names = driver.names();
        // Counts the quoted join labels in the dump of names. The step past each hit is needed, or
        // `find` would return the same place for ever. Two are expected: one in the squad of two
        // and one in the empty squad.
        for (size_t at = 0; (at = names.find(" \"加入\"", at)) != names.npos; ++at) ++links;
        EXPECT_EQ(links, 2) << names;
        // Closes the hall so that the next size starts from a newly opened one.
        send(Names::DISPOSE_TEAM_BATTLE_HALL);
    }
}

// --- The room ----------------------------------------------------------------------------------------------------

TEST_F(SquadScreens, TheCaptainSearchesAndKicks) {
    enter(SquadSize::SIX,
          {member("ada", 0, true), member("bea", 1), member("十二个字的名字也要能放下"), member("di", 2)});
    EXPECT_EQ(members(), "ada* bear! 十二个字的名字也要能放下! dir! ..");
    EXPECT_EQ(buttons(), "start quit ");
    driver.expect("txtSquadName", "六人战队 第二小队 ada的小队");
    driver.expect("txtWinTime", "连胜4场");
    shots("squad-room");

    // Somebody still fights; that matters once somebody's state changes.
    const auto ready = make<SdPrpBc>();
    ready->a = account("bea-0");
    ready->pp = 0;
    say(ready);
    // Start was usable while di fought, since nothing had changed since the entry. Bea's change
    // makes the room look again, and di's state 2 now blocks it.
    EXPECT_EQ(buttons(), "-start quit ");
    const auto back = make<SQtBtl>();
    back->a = account("di-0");
    say(back);
    // Di's return is enough, although nobody but the captain is ready any more in bea's and the
    // third member's places. Readiness is left to the server, which refuses with code 1 below.
    EXPECT_EQ(buttons(), "start quit ");

    // 9 has no text of its own and falls to the general one. Each refusal must leave start usable,
    // or the next round's click would fail.
    for (const auto& [code, text] : {std::pair(1, "teamPlayerNoReady"), {3, "teamBattleStarted"}, {9, "teamError"}}) {
        driver.click("btnStart");
        sayCode<BgSdMtR>(code);
        EXPECT_TRUE(told("SHOW_ALERT_VIEW " + lang(text)));
    }
    driver.click("btnStart");
    sayCode<BgSdMtR>(2);
    // This text takes a number, the squad's size of 6.
    EXPECT_TRUE(told("SHOW_ALERT_VIEW " + lang("teamPlayerNotEnough", 6)));
    driver.click("btnStart");
    sayCode<BgSdMtR>(0);
    EXPECT_EQ(buttons(), "cancel ");
    EXPECT_TRUE(told("MENU_STATUS true"));
    driver.pause(65'000);
    driver.expect("txtTime", "匹配中 01:05");
    shots("squad-search");
    // With the server silent during a search the player gets a question in a popup. It is closed
    // again before the test goes on to cancel.
    silenceServer();
    driver.pause(40);
    EXPECT_TRUE(told("SHOW_CONFIRM_POPUP ConfirmBody"));
    send(Names::DISPOSE_ALL_POPUP);
    driver.click("btnCancel");
    sayCode<ClSdMtR>(0);
    EXPECT_EQ(buttons(), "start quit ");
    EXPECT_TRUE(told("MENU_STATUS false"));

    driver.click("item1.btnDelete");
    EXPECT_EQ(requested<BTKick>().ac->aid, "bea-0");
    // Here 1 is the success, unlike the 0 that accepts a search or its end. Those behind bea move
    // up a place, so di is now at item2.
    sayCode<BTKickR>(1);
    EXPECT_EQ(members(), "ada* 十二个字的名字也要能放下! di! ...");
    driver.expect("txtWinTime", "连胜4场");
    say(member("eve"));
    EXPECT_EQ(members(), "ada* 十二个字的名字也要能放下! di! eve! ..");
    // A newcomer ends the winning streak, while the kick before had left it at 4.
    driver.expect("txtWinTime", "连胜0场");
}

TEST_F(SquadScreens, AMemberGetsReadyAndInheritsTheLead) {
    enter(SquadSize::THREE, {member("bea", 0, true), member("ada"), member("cy")}, 2);
    EXPECT_EQ(members(), "bea* ada cy xxx");
    EXPECT_EQ(buttons(), "ready ");
    driver.expect("txtSquadName", "三人战队 第二小队 bea的小队");
    shots("squad-room-3");
    // The player's own change comes as this reply, while another member's comes as `SdPrpBc` with
    // an account.
    const auto answer = make<SdPrpRe>();
    answer->pp = 1;
    driver.click("btnReady");
    say(answer);
    EXPECT_EQ(members(), "bea* adar cy xxx");
    EXPECT_EQ(buttons(), "noReady ");
    EXPECT_TRUE(told("MENU_STATUS true"));
    say(make<BgSdMtB>());
    // During the captain's search a ready member still sees his button but can't take his word
    // back until the search is called off.
    EXPECT_EQ(buttons(), "-noReady ");
    say(make<ClSdMtBc>());
    EXPECT_EQ(buttons(), "noReady ");

    const auto left = make<LvSdBc>();
    // `a` is who left and `ca` who leads now. Ada moves to the first place, her ready flag gives
    // way to the captain's, and the squad's name follows her.
    left->a = account("bea-0"), left->ca = account("ada-0");
    say(left);
    EXPECT_EQ(members(), "ada* cy! .xxx");
    EXPECT_EQ(buttons(), "start quit ");
    driver.expect("txtSquadName", "三人战队 第二小队 ada的小队");
}

TEST_F(SquadScreens, ASearchThatLeadsIntoNoBattleIsOver) {
    ZServerConfig::s().maxZServerNumPerServer = 5;
    ZServerConfig::s().battle_channel_server_urls = {{ServerConfig::s().channel_server_urls[2]}};
    enter(SquadSize::SIX, {member("bea", 0, true), member("ada", 1)});
    say(make<BgSdMtB>());
    EXPECT_EQ(buttons(), "-noReady ");
    say(make<JnBTBI>());
    clock.advance(1000);
    // Drops what the start of the search and the call into battle told, so the "MENU_STATUS false"
    // below can come only from the empty reply.
    told();
    const auto nobody = make<LdBgnRe>();
    nobody->ri = make<BtlIf>();
    // An empty list means that there is no battle to enter. The room must unlock the menu and drop
    // ada's ready state, so she can get ready anew.
    nobody->brs = List<Ref<LdBgnReI>>::of();
    say(nobody);
    EXPECT_FALSE(ZNetManager::instance().inLadderBattle());
    EXPECT_TRUE(told("MENU_STATUS false"));
    EXPECT_EQ(members(), "bea* ada ....");
    EXPECT_EQ(buttons(), "ready ");
}

TEST_F(SquadScreens, WhoIsKickedFindsTheHall) {
    const auto kicked = make<BTKickB>();
    kicked->a = account("ada-0");
    for (const int32_t front : {0, Scenes::TEAM_STATE}) {
        enter(SquadSize::THREE, {member("bea", 0, true), member("ada")}, 2);
        Scenes::setFuState(front);
        told();
        say(kicked);
        EXPECT_FALSE(driver.find("txtSquadName"));
        const Lines lines = told();
        // The comparison gives 0 or 1, so the hall's notice must come exactly once with front 0
        // and not at all with the other. There the scene's state is changed to the hall instead.
        EXPECT_EQ(std::ranges::count(lines, "SHOW_TEAM_BATTLE_HALL"), front == 0);
        EXPECT_THAT(lines, Contains("SHOW_ALERT_VIEW " + lang("kickTeamPlayerSuccess")));
        if (front != 0) EXPECT_EQ(Scenes::state(), Scenes::TEAM_BATTLE_HALL_STATE);
    }
}

TEST_F(SquadScreens, InvitesWhoWasMarkedInThatOrder) {
    enter(SquadSize::THREE, {member("ada", 0, true)}, 2);
    driver.click("item1.btnInvite");
    const auto online = make<InvBTmtRe>();
    for (const char* name : {"十二个字的名字也要能放下", "cy", "di"}) {
        const auto one = make<BTmt>();
        one->a = account(name);
        one->a->pf = 7; // another edition than the player's
        one->nk = name;
        one->lv = 14;
        one->idt = 2;
        online->ms.push(one);
    }
    say(online);
    stage->frame();
    EXPECT_THROW(driver.click("btnOk"), UiError) << "nobody is marked";
    // The second click on item1 takes its mark away. What remains is item2, then item0, so "di"
    // goes out first although he came last in the reply.
    for (const char* row : {"list.item2", "list.item1", "list.item0", "list.item1"}) driver.click(row);
    shots("squad-invite");
    driver.click("btnOk");
    const List<Ref<UserID>> invited = requested<InvBTmtI>().mids;
    ASSERT_EQ(invited.size(), 2);
    EXPECT_EQ(invited.at(0)->aid, "di");
    // The id goes back with the `pf` it came with and not with the player's own.
    EXPECT_EQ(invited.at(0)->pf, 7);
    EXPECT_EQ(invited.at(1)->aid, "十二个字的名字也要能放下");
    EXPECT_FALSE(driver.find("btnOk"));
}

/// Another invitation may come before he has answered.
TEST_F(SquadScreens, AnInvitationLeadsIntoItsOwnSquad) {
    send(Names::SHOW_TEAM_BATTLE_SELECT);
    const auto clan = make<TpIfR>();
    clan->tid = 5;
    say(clan);
    asked();
    // The first name carries markup, to see in the picture how it is shown.
    for (const auto& [sid, name] : {std::pair(20, "<b>bea</b>"), {3, "cy"}}) {
        const auto invitation = make<InvBTmtBc>();
        invitation->sid = sid;
        invitation->nk = name;
        say(invitation);
    }
    stage->frame();
    shots("squad-invited");
    driver.click("btnOk");
    // The button belongs to the first invitation, so its 20 must be sent and not the 3 of the
    // later one.
    EXPECT_EQ(requested<AplBInvt>().sid, 20);
    squad->sid = 20;
    // This squad doesn't pass through `enter`, so its size is given by `tp`, and 2 reads as a
    // squad of six.
    squad->tp = 2;
    squad->ms = {member("bea", 0, true), member("ada")};
    say(squad);
    driver.expect("txtSquadName", "六人战队 第二小队 bea的小队");

    // What lies over the room goes with it.
    driver.click("item2.btnInvite");
    say(make<InvBTmtRe>());
    EXPECT_TRUE(driver.find("txtEmpty"));
    const auto kicked = make<BTKickB>();
    kicked->a = account("ada-0");
    say(kicked);
    EXPECT_FALSE(driver.find("txtEmpty"));
}

} // namespace
} // namespace qm
