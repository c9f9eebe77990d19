// The clan screen's pages and popups, filled by the sample server.
#include "constants/SceneStateConstants.h"
#include "mvc/models/team/TeamProxy.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/ui/team/TeamActivePanel.h"
#include "mvc/ui/team/TeamActiveToolTip.h"
#include "mvc/ui/team/TeamPlayerPanel.h"
#include "mvc/ui/team/TeamRightPanel.h"
#include "mvc/ui/team/TeamView2.h"
#include "sample/Clans.h"
#include "sample/Storehouse.h"
#include "tests/mvc/ui/Screens.h"
#include "tests/mvc/ui/StagedLobby.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/TextButton.h"
#include "uikit/component/TextTab.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Warehouse.h"

using testing::Contains;

namespace qm {
namespace {

// Runs the client against the sample server within one process, so a test can press a button and
// then look at both sides: the server's world through clans() and self(), the client's copy
// through QMGameEngine and ui.teamView. The sides are joined by requests that take time, hence the
// pauses after each action that needs an answer.
struct ClanPages : ServedLobby {
    ClanPages() { loadTexts(); }
    // Both states are static and would otherwise leak into the next test.
    ~ClanPages() override {
        SceneStateConstants::setState(0);
        SceneStateConstants::setFuState(0);
    }

    sample::Clans& clans() { return sample::Clans::of(server->world); }
    Ref<sample::Player> self() { return server->world.byAccount("ada-0"); }
    // Tests also change the clan directly on the server, where the client hears nothing of it. The
    // flag marks the client's data as outdated before the screen is shown.
    void openClan() {
        model<TeamProxy>()->needRefresh = true;
        send(Names::SHOW_TEAM_VIEW);
        driver.pause(300);
    }
    // What an index leads to depends on membership: without a clan, page 1 has the notices of
    // others, while in a clan it has the activity panel and page 3 the clan's own notice.
    void choose(int page) {
        ui.teamView->rightPanel->tab->setIndex(page);
        driver.pause(300);
    }
    void openPopup(const char* name, const Value& body = {}) {
        send(name, body);
        driver.pause(300);
        shots(std::string("clan-") + name);
    }
};

/// Everything that the leader does in his clan, by its buttons.
TEST_F(ClanPages, LeadTheFounderThroughHisClan) {
    openClan();
    driver.click("btnCreate");
    driver.type("txtInput", "晨曦");
    driver.click("btnOk");
    driver.pause(300);
    const Ref<sample::Clan> clan = clans().byName("晨曦");
    // Stops here if the clan wasn't founded, since all that follows dereferences it.
    ASSERT_TRUE(clan);
    EXPECT_EQ(QMGameEngine::s().chaPlayer->teamName, "晨曦");
    EXPECT_EQ(QMGameEngine::s().chaPlayer->gold, self()->data->yxb) << "the price is taken on both sides";

    driver.click("btnAnnounce");
    driver.type("txtInfo", "八点集合");
    driver.click("btnOk");
    driver.pause(300);
    // The server's text need only contain what was typed, but the screen has to show exactly what
    // the server keeps.
    EXPECT_THAT(clan->announcement, testing::HasSubstr("八点集合"));
    driver.expect("txtAnnounce", clan->announcement);
    driver.click("btnExtend");
    shots("clan-extend");
    driver.click("btnOk");
    driver.pause(300);
    EXPECT_EQ(clan->volume, 35);
    driver.expect("txtScale", "35");
    EXPECT_EQ(QMGameEngine::s().chaPlayer->realMoney, self()->data->rmb);

    // Goes straight through the model, as the notice dialogs have a test of their own. Applicants
    // need time to arrive, hence the 11 seconds. The founder and three of them make the four
    // members expected below.
    model<TeamProxy>()->publishRecruit(make<PbRcut>(), {});
    clock.advance(11'000);
    model<TeamProxy>()->agreeTeamApplyAll(0, {});
    clock.advance(100);
    send(Names::REFRESH_TEAM_INFO);
    driver.pause(300);
    choose(2);
    ASSERT_EQ(ui.teamView->teamDetail()->pIfs.size(), 4);
    // Copies the name now and looks the member up on the server by it each time, so the check
    // follows the person even if the rows change order. He has to be in the clan still, since the
    // result of the search is dereferenced unchecked.
    const auto post = [&, third = text("item2.txtName")] {
        return (*std::ranges::find(clan->members, third, [](auto& one) { return one->player->data->n; }))->post;
    };

    driver.click("item2.btnOperation");
    driver.pause(300);
    shots("clan-post");
    driver.click("btnOk");
    driver.pause(300);
    EXPECT_EQ(post(), MIf::VICE_COMMANDER);

    driver.click("item2.btnOperation");
    driver.pause(300);
    driver.click("manager.tab.item1");
    driver.click("assignPanel.item0");
    shots("clan-assign");
    driver.click("btnAssign");
    driver.pause(300);
    // Read from the server's clan, so it proves that the assignment arrived there and isn't just
    // drawn.
    EXPECT_TRUE(clan->gifts.at(0)->ia);
    shots("clan-assigned");
    driver.click("manager.tab.item0");

    send(Names::DISPOSE_TEAM_PLAYER_MANAGE_POPUP);
    // The name has to be read before the dismissal, because the row is gone afterwards.
    const std::string last = text("item3.txtName");
    driver.click("item3.btnOperation");
    driver.pause(300);
    driver.click("btnFire");
    driver.pause(300);
    shots("clan-fire");
    driver.click("question.btnOk");
    driver.pause(300);
    for (const Ref<sample::ClanMember>& member : clan->members) EXPECT_NE(member->player->data->n, last);
    EXPECT_EQ(ui.teamView->teamDetail()->pIfs.size(), 3);
    EXPECT_THAT(text("txtMember"), testing::EndsWith("/3")); // some of them are away
}

/// Dismissing the clan and handing it over take the inventory's password, each time.
TEST_F(ClanPages, LeadOutOfTheClan) {
    sample::Storehouse::of(*self()).lock = {sample::Password("abcd"), sample::Password("a#b"), "Where?##Who?#",
                                            InvL::STATUS_OPEN};
    // The client has to learn that a lock is set before the buttons are pressed, so its state is
    // requested and given time to arrive.
    model<WarehouseProxy>()->requestWorehousePasswors();
    clock.advance(100);
    const auto unlock = [&] {
        driver.type("txtPassword", "abcd");
        driver.click("btnFinish1");
        driver.pause(300);
    };
    const Ref<sample::Clan> clan = clans().found("晨曦", self());
    // A second member makes the server refuse to dismiss the clan, and gives the leader somebody
    // to hand it to.
    clans().admit(*clan, server->world.neighbours.front());
    openClan();
    choose(2);
    driver.click("btnDismiss");
    unlock();
    driver.click("btnOk");
    driver.pause(300);
    EXPECT_TRUE(clans().byName("晨曦")) << "somebody else is in it";

    driver.click("item0.btnOperation");
    driver.pause(300);
    driver.click("btnTransferLeader");
    unlock();
    driver.click("question.btnOk");
    driver.pause(300);
    // The former leader stays on as a member with post 1 and loses the leader's buttons; only then
    // does he leave through btnQuit.
    EXPECT_EQ(clan->memberOf("ada-0")->post, 1);
    EXPECT_FALSE(driver.find("btnDismiss"));
    EXPECT_FALSE(driver.find("btnExtend"));
    driver.click("btnQuit");
    driver.click("btnOk");
    driver.pause(300);
    EXPECT_FALSE(clans().clanOf(*self()));
    EXPECT_EQ(QMGameEngine::s().chaPlayer->teamName, "");
    EXPECT_TRUE(driver.find("btnCreate"));
}

/// A notice brings applicants, and the way into a clan leads through its own.
TEST_F(ClanPages, LeadThroughNoticesAndApplications) {
    openClan();
    choose(1);
    shots("clan-recruiting");
    driver.click("item0.btnOper");
    driver.pause(300);
    driver.click("btnMyApply");
    driver.pause(300);
    shots("clan-applications");
    driver.click("myApply.item0.btnCancel");
    driver.pause(300);
    driver.expect("myApply.txtEmpty", "你没有等待答复的申请");
    driver.click("myApply.btnClose");
    driver.expect("item0.btnOper.txtLabel", "申请"); // again

    // Founded on the server alone, so the screen is opened again to notice that the player now has
    // a clan.
    const Ref<sample::Clan> clan = clans().found("晨曦", self());
    openClan();
    choose(3);
    driver.click("btnRecruit");
    driver.pause(300);
    driver.click("tabAuto.item1");
    shots("clan-notice");
    driver.click("recruit.btnNext");
    shots("clan-publish");
    driver.click("recruit.btnOk");
    driver.pause(300);
    EXPECT_EQ(QMGameEngine::s().chaPlayer->gold, self()->data->yxb);
    driver.pause(11'000);
    driver.click("btnApplyManage");
    driver.pause(300);
    shots("clan-applicants");
    driver.click("applicants.item0.btnRefuse");
    // The refused applicant has left the list, so item0 is now the next one. The numbers add up
    // with three applicants: one refused, one accepted here for 2 members, and one accepted by
    // btnAgreeAll for 3.
    driver.click("applicants.item0.btnAgree");
    driver.pause(300);
    EXPECT_EQ(clan->members.size(), 2U);
    EXPECT_EQ(ui.teamView->teamDetail()->pIfs.size(), 2);
    driver.click("btnAgreeAll");
    driver.pause(300);
    EXPECT_EQ(clan->members.size(), 3U);
    // With nobody left to decide on, the popup closes by itself.
    EXPECT_FALSE(driver.find("applicants"));

    driver.click("btnRecruit");
    driver.pause(300);
    driver.click("recruit.btnCancel");
    driver.click("btnOk");
    driver.pause(300);
    EXPECT_FALSE(clan->notice);
}

TEST_F(ClanPages, GiveOneGiftALevel) {
    const Ref<sample::Clan> clan = clans().byName("远山");
    clans().admit(*clan, self());
    openClan();
    ASSERT_TRUE(driver.find("awardAlert"));
    const int32_t gold = self()->data->yxb;
    driver.click("btnAward");
    driver.pause(300);
    // Opening the popup is enough to clear the alert; no gift has been taken yet.
    EXPECT_FALSE(driver.find("awardAlert"));
    // Two levels are waiting. The popup moves on to the next level after each gift, and the two
    // together add 200 gold on the server.
    for (int32_t level = 1; level <= 2; ++level) {
        driver.expect("txtTip", "活跃等级" + toText(level) + "的奖励");
        driver.click("btnGet");
        driver.click("btnOk");
        driver.pause(300);
    }
    EXPECT_EQ(self()->data->yxb, gold + 200);
    EXPECT_FALSE(driver.find("btnGet")) << "nothing waits any more";

    // Leaves the activity page and returns, so that the panel shows the gifts as taken.
    choose(0);
    choose(1);
    const TeamActivePanel& activity = *ui.teamView->rightPanel->activePanel;
    // The flags count from 0 and the levels from 1: activePointer1 is level 2, the last one taken,
    // and activePointer2 is the first that wasn't. Both use one shared tooltip, so each flag is
    // left before the next is entered.
    for (const auto& [flag, taken] : {std::pair(activity.activePointer1, true), {activity.activePointer2, false}}) {
        flag->dispatchEvent(make<Event>("rollOver"));
        const std::string tip = TeamActiveToolTip::instance().txtTip->text();
        EXPECT_EQ(tip.find("已领取") != std::string::npos, taken) << flag->label();
        flag->dispatchEvent(make<Event>("rollOut"));
    }
}

/// The menu of a member, and where it leads.
TEST_F(ClanPages, OpenTheMenusOfMembers) {
    clans().admit(*clans().byName("远山"), self());
    openClan();
    choose(2);
    driver.click("item1.txtName");
    shots("clan-menu");
    ASSERT_TRUE(driver.find("delete_f")) << "he is a friend from the first login on";
    const Ref<BaseList> list = ui.teamView->rightPanel->playerListPanel->list;
    // Rows are reused while scrolling, so a menu that stayed open would now belong to another
    // member. It has to close, and be opened again after scrolling back.
    list->setPosition(1);
    EXPECT_FALSE(driver.find("delete_f")) << "his row shows somebody else";
    list->setPosition(0);
    driver.click("item1.txtName");
    driver.click("send_chat");
    EXPECT_TRUE(told("SET_SILIAO_HEAD PlayerBroadcastInfo"));
}

/// For members of the residents' clan each page has data. All names are as long as they can be.
TEST_F(ClanPages, ShowTheNeighboursClan) {
    const Ref<sample::Clan> clan = clans().byName("远山");
    clans().admit(*clan, self());
    // All names are changed on the server before the screen opens, so the client loads the long
    // ones from the start. The clan comes first, because the battles below copy its new name.
    clans().rename(*clan, "十二个字的战队名称要放下");
    for (const auto& one : clan->members) one->player->data->n = "七个字的玩家名";
    for (const Ref<TBtlIf>& battle : clan->battles.items()) {
        battle->vname = clan->name;
        battle->ldrn = battle->vldrn = "七个字的玩家名";
    }
    openClan();
    const TeamActivePanel& activity = *ui.teamView->rightPanel->activePanel;
    for (const auto& flag : {activity.activePointer0, activity.activePointer4}) {
        shots("clan-activity");
        flag->dispatchEvent(make<Event>("rollOver"));
        shot("clan-level" + flag->label());
        flag->dispatchEvent(make<Event>("rollOut"));
    }
    shots("clan-activity");
    choose(0);
    shots("clan-ranking");
    choose(2);
    shots("clan-members");
    openPopup(Names::SHOW_TEAM_AWARD_POPUP);
    send(Names::DISPOSE_TEAM_AWARD_POPUP);
    openPopup(Names::SHOW_TEAM_SPECIAL_AWARD_POPUP);
    send(Names::DISPOSE_TEAM_SPECIAL_AWARD_POPUP);
    openPopup(Names::SHOW_TEAM_POST_RULE_POPUP);
    driver.click("btnClose");
    openPopup(Names::SHOW_TEAM_ACTIVE_RULE_POPUP);
    driver.click("btnClose");
}

} // namespace
} // namespace qm
