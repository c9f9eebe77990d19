/*
 * Switches between five pages and requests data for some of them when they open. A chosen tab goes
 * through onTab() to choose(), which turns the tab's index into a page's index and sends the
 * request. The squads' hall is opened by showBattleHall() and leaves the tab's index as it is.
 * initData() has to come before tabs are used, because `_hasTeam` decides what their indices mean.
 */
#include "mvc/ui/team/TeamRightPanel.h"

#include "config/LanManager.h"
#include "mvc/events/TeamEvents.h"
#include "mvc/models/Notices.h"
#include "mvc/ui/team/squad/TeamBattleHallPanel.h"
#include "mvc/ui/team/TeamActivePanel.h"
#include "mvc/ui/team/TeamListPanel.h"
#include "mvc/ui/team/TeamPlayerPanel.h"
#include "mvc/ui/team/TeamRecruitePanel.h"
#include "uikit/component/Slice.h"
#include "uikit/component/TextTab.h"
#include "zgamenet/logicServerData/Squad.h"
#include "zgamenet/logicServerData/Team.h"

namespace qm {

RECORD_TABLE(TeamRightPanel)

// Indices of pages. If the player has a clan, the tabs have the same indices; `HALL` has no tab.
static constexpr int32_t RANKING = 0, ACTIVITY = 1, RECRUITING = 3, HALL = 4;

void TeamRightPanel::built() {
    BaseObject::built();
    // The order must match the page constants above; the list of players, at index 2, has no
    // constant.
    _pages = make<Slice>(
        std::vector<Ref<DisplayObject>>{teamListPanel, activePanel, playerListPanel, recruitePanel, battleHallPanel});
    tab->selectedHandler = bind(this, &TeamRightPanel::onTab);
    for (size_t i = 1; i < tab->btnArr().size(); ++i) tab->btnArr()[i].as<DisplayObject>()->setVisible(false);
}

/// Opens the page `initTab`; by default the clan's activity, or the ranking if the player has no clan. Asks for the
/// default page's data even if it is open already.
void TeamRightPanel::initData(const Ref<TpIfR>& teamInfo, int32_t initTab) {
    _hasTeam = teamInfo->tid > 0;
    playerListPanel->setTeamPlayer(teamInfo);
    teamListPanel->setTeamPlayer(teamInfo);
    recruitePanel->setTeamPlayer(teamInfo);
    recruitePanel->setHasTeam(_hasTeam);

    std::vector<std::string> labels;
    // With a clan, the four tabs match pages 0 to 3. Without one, there are two, and the second
    // stands for page 3.
    for (const char* key : _hasTeam ? std::vector{"teamRank", "teanActiveT", "teamInfo", "teamRecruit"}
                                    : std::vector{"teamRank", "teamRecruit"})
        labels.push_back(lang(key));
    tab->setLabels(labels);
    for (size_t i = 0; i < tab->btnArr().size(); ++i)
        tab->btnArr()[i].as<DisplayObject>()->setVisible(i < labels.size());

    const int32_t first = _hasTeam ? ACTIVITY : RANKING;
    // The tab may already stand at this index, so the request is made here and doesn't depend on a
    // change of tab.
    if (tab->index() == first) choose(first);
    // For a clan member, 4 or more opens the hall, 1 to 3 that tab, and 0 or less the activity.
    // Without a clan, `initTab` is ignored.
    if (_hasTeam && initTab >= HALL) showBattleHall();
    else tab->setIndex(_hasTeam && initTab > 0 ? initTab : first);
}

void TeamRightPanel::onTab(int chosen) {
    // Has to be read before choose() changes the page.
    const bool inHall = _pages->index() == HALL;
    choose(chosen);
    if (inHall) hallLeft();
}
void TeamRightPanel::choose(int chosen) {
    // Undoes what showBattleHall() has set, whichever page comes next.
    battleHallPanel->setEnable(false);
    bg->setVisible(true);
    // Without a clan, tab 1 leads to page 3, the recruiting list.
    _pages->setIndex(_hasTeam || chosen == RANKING ? chosen : RECRUITING);
    if (_pages->index() == RANKING) {
        const auto event = make<TeamEvents>(TeamEvents::GET_TEAMS_INFO);
        event->oper = onWire(teamListPanel->mode());
        dispatchEvent(event);
    } else if (_pages->index() == ACTIVITY) {
        send(TeamEvents::GET_TEAM_BATTLE_INFO);
    } else if (_pages->index() == RECRUITING) {
        refreshRecruitInfo();
    }
}
void TeamRightPanel::send(const char* event) { dispatchEvent(make<TeamEvents>(event)); }
void TeamRightPanel::refreshRecruitInfo() { send(TeamEvents::GET_RECRUIT_INFO); }

void TeamRightPanel::showBattleHall() {
    _pages->setIndex(HALL);
    battleHallPanel->setEnable(true);
    bg->setVisible(false);
}

// Without a clan, tab 1 is the recruiting list, hence the first test. The second asks the tab, not
// the page, so the hall doesn't change the answer.
bool TeamRightPanel::isActivityShown() const { return _hasTeam && tab->index() == ACTIVITY; }

void TeamRightPanel::initBattleInfo(const Ref<TBtls>& battles) {
    if (isActivityShown()) activePanel->setUserData(battles);
}
void TeamRightPanel::initBattleRooms(const List<Ref<SdIf>>& squads) {
    if (_hasTeam && _pages->index() == HALL) battleHallPanel->setUserData(toBody(squads));
}

} // namespace qm
