// The clan screen: which of its pages open, and what they ask for.
#include "constants/SceneStateConstants.h"
#include "mvc/manager/team/TeamProxy.h"
#include "mvc/ui/team/TeamBattleHallPanel.h"
#include "mvc/ui/team/TeamGuardInfo.h"
#include "mvc/ui/team/TeamInfoView2.h"
#include "mvc/ui/team/TeamRightPanel.h"
#include "mvc/ui/team/TeamView2.h"
#include "tests/mvc/ui/StagedLobby.h"
#include "uikit/component/TextTab.h"

using testing::Contains;
using testing::ElementsAre;
using testing::Not;

namespace qm {
namespace {

// Here the test itself plays the server: open() answers with a clan number, and that alone decides
// between member and stranger.
struct ClanScreen : DesktopLobby {
    ClanScreen() {
        ui.popupContainer = make<Sprite>();
        UIManager::s().UI_CONTAINER->add(ui.popupContainer);
        send(Names::SHOW_CONTAINER_VIEW);
        // Drops what opening the lobby asked and told, so that tests start from nothing.
        asked(), told();
    }
    // A clan above 0 makes the player a member, with level 3; 0 and -1 both stand for a stranger.
    // The frame at the end lets the view take up the reply before it is looked at.
    void open(const char* name, int32_t clan) {
        send(name);
        auto info = make<TpIfR>();
        info->tid = clan;
        info->lv = clan > 0 ? 3 : 1;
        say(info);
        stage->frame();
    }
    // Adds up the visible flags, so hidden tabs count as 0. Strangers see two tabs, members all
    // four.
    int tabs() const {
        int visible = 0;
        for (const auto& tab : ui.teamView->rightPanel->tab->btnArr()) visible += tab.as<DisplayObject>()->visible();
        return visible;
    }
};

TEST_F(ClanScreen, OpensTheRankingForStrangersAndActivityForMembers) {
    open(Names::SHOW_TEAM_VIEW, -1);
    ASSERT_TRUE(ui.teamView);
    EXPECT_EQ(ui.teamView->rightPanel->tab->index(), 0);
    EXPECT_EQ(tabs(), 2);
    EXPECT_FALSE(ui.teamView->infoView->visible());
    EXPECT_FALSE(ui.teamView->hasRight(1));

    told();
    send(Names::SHOW_TEAM_VIEW);
    EXPECT_THAT(told(), ElementsAre("SHOW_TEAM_VIEW", "DISPOSE_CHANNEL_SELECT")) << "it is open, and nothing changed";

    // The view is still open and the name alone changed nothing above; the flag makes it take the
    // new membership.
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
    // A stranger gets no screen at all here, while SHOW_TEAM_VIEW would still open the ranking.
    open(Names::SHOW_TEAM_BATTLE_HALL, 0);
    EXPECT_FALSE(ui.teamView);
    open(Names::SHOW_TEAM_BATTLE_HALL, 5);
    ASSERT_TRUE(ui.teamView);
    EXPECT_EQ(SceneStateConstants::state(), SceneStateConstants::TEAM_BATTLE_HALL_STATE);
    EXPECT_TRUE(ui.teamView->teamGuardInfo->visible());
    EXPECT_TRUE(ui.teamView->rightPanel->battleHallPanel->enable());
    // Leaving the squads for another page has to switch their panel off, not just cover it.
    ui.teamView->rightPanel->tab->setIndex(2);
    EXPECT_FALSE(ui.teamView->rightPanel->battleHallPanel->enable());
}

/// Two may come before the player answers the first.
TEST_F(ClanScreen, AnInvitationLeadsIntoItsOwnSquad) {
    // The second invitation must not overwrite the first: the answer to the popup in front has to
    // carry squad 3, not 8.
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
