/*
 * Joins the two pages of the older clan screen, the ranking and the player's own clan, and passes
 * incoming data on to them. `initData` comes first: it decides by the player's status which page
 * opens and which parts are visible. Opening a page dispatches an event that asks for its data,
 * and the answers come back through `initTeams` or `initTeamData`. Later changes to the members go
 * to the list first, then the members are counted again.
 */
#include "mvc/ui/team/older/TeamView.h"

#include "config/LanManager.h"
#include "mvc/events/TeamEvents.h"
#include "mvc/ui/team/older/TeamInfoView.h"
#include "mvc/ui/team/older/TeamListView.h"
#include "mvc/ui/team/older/TeamPlayerView.h"
#include "mvc/ui/team/TeamCreateView.h"
#include "uikit/component/Slice.h"
#include "uikit/component/TextTab.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Team.h"

namespace qm {

RECORD_TABLE(TeamView)

static constexpr int CLANS = 0, MEMBERS = 1; // pages

void TeamView::built() {
    TeamViewBase::built();
    createView->setVisible(false);
    infoView->setVisible(false);
    // The order of the views and of the tab's labels must match `CLANS` and `MEMBERS`, because
    // `choose` uses the tab's index for both.
    _pages = make<Slice>(std::vector<Ref<DisplayObject>>{listView, playerView});
    tab->setLabels({lang("teamRank"), lang("teamInfo")});
    tab->selectedHandler = bind(this, &TeamView::choose);
}

// Every choice of a page asks for fresh data, so a page shows what it had before until the answer
// arrives.
void TeamView::choose(int page) {
    _pages->setIndex(page);
    dispatchEvent(make<TeamEvents>(page == CLANS ? TeamEvents::GET_TEAMS_INFO : TeamEvents::GET_TEAM_INFO));
}

/// Opens the page of members, or without a clan the list of clans, and asks for its data even if it is open already.
void TeamView::initData(const Ref<TpIfR>& status) {
    keep(status);
    listView->setTeamPlayer(status);
    playerView->setTeamPlayer(status);
    createView->setVisible(!hasTeam());
    infoView->setVisible(hasTeam());
    tab->btnArr().at(MEMBERS).as<DisplayObject>()->setVisible(hasTeam());
    const int page = hasTeam() ? MEMBERS : CLANS;
    // A page that is already selected is asked for directly; otherwise the change of the tab has
    // to reach `choose` through `selectedHandler`.
    if (tab->index() == page) choose(page);
    else tab->setIndex(page);
}

// Does nothing until the first `initTeamData` has stored the clan's details.
void TeamView::fillInfo() {
    if (_teamDetail) infoView->setUserData(_teamDetail);
}

void TeamView::initTeamData(const Ref<TIfR>& detail) {
    _teamDetail = detail;
    // Can only hide the panel, never show it, so an answer that arrives after the player has lost
    // his clan doesn't bring it back.
    infoView->setVisible(infoView->visible() && hasTeam());
    fillInfo();
    // Without a known status the post counts as 0.
    infoView->setPost(_teamInfo ? _teamInfo->lv : 0);
    playerView->setUserData(detail);
}
void TeamView::initTeams(const Ref<TIfsR>& teams) { listView->setUserData(teams); }

// The count comes after the list has had its turn, as in `addMember`.
void TeamView::managerMember(const Ref<UserID>& uid, int32_t oper) {
    playerView->managerMember(uid, oper);
    countMembers();
}
void TeamView::addMember(const Ref<PIf>& player) {
    playerView->addMember(player);
    countMembers();
}
void TeamView::applyFull(bool full) { listView->applyFull(full); }
void TeamView::applySuccess(int32_t teamId) { listView->applySuccess(teamId); }

} // namespace qm
