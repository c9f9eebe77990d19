/*
 * Holds the clan screen together: it decides which of its side views is visible and passes answers
 * on to the pages. initData() comes first and, for a clan member, requests the details, which
 * initTeamData() receives and distributes. Before that, queries about members return 0. Entering
 * and leaving the squads' hall swaps `teamGuardInfo` and `infoView`, and the right panel reports
 * the leaving through `hallLeft`.
 */
#include "mvc/ui/team/TeamView2.h"

#include "config/team/TeamDutyConfig.h"
#include "constants/SceneStateConstants.h"
#include "mvc/events/TeamEvents.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/Notices.h"
#include "mvc/ui/team/squad/TeamBattleHallPanel.h"
#include "mvc/ui/team/TeamActivePanel.h"
#include "mvc/ui/team/TeamCreateView.h"
#include "mvc/ui/team/TeamGuardInfo.h"
#include "mvc/ui/team/TeamInfoView2.h"
#include "mvc/ui/team/TeamListPanel.h"
#include "mvc/ui/team/TeamPlayerPanel.h"
#include "mvc/ui/team/TeamRecruitePanel.h"
#include "mvc/ui/team/TeamRightPanel.h"
#include "platform/display/tree/Stage.h"
#include "uikit/manager/TickManager.h"
#include "zgamenet/logicServerData/Squad.h"
#include "zgamenet/logicServerData/Team.h"

namespace qm {

RECORD_TABLE(TeamView2)

static constexpr int32_t HALL = 4;

void TeamView2::built() {
    TeamViewBase::built();
    // None of these fits until initData() knows whether the player has a clan.
    for (const Ref<BaseObject>& panel :
         {Ref<BaseObject>(createView), Ref<BaseObject>(infoView), Ref<BaseObject>(teamGuardInfo)})
        panel->setVisible(false);
    rightPanel->hallLeft = bind(this, &TeamView2::coverHall);
}

/// Starts the timer whose ticks the pages use for countdowns and regular requests.
void TeamView2::init() { TickManager::instance().start(stage()); }
void TeamView2::destroy() {
    // Counterpart of init(): the ticks end before the parts that use them are destroyed.
    TickManager::instance().stop();
    TeamViewBase::destroy();
}

bool TeamView2::hasRight(int32_t rightId) const {
    // Without the player's record, or with a value of 0 or less in it, there are no rights and the
    // configuration isn't asked.
    if (!_teamInfo || _teamInfo->lv <= 0) return false;
    const List<int32_t> rights = TeamDutyConfig::getRightsByPost(_teamInfo->lv);
    return std::ranges::count(rights.items(), rightId) > 0;
}
int32_t TeamView2::getNumOfPost(int32_t post) const {
    if (!_teamDetail) return 0;
    return static_cast<int32_t>(
        std::ranges::count_if(_teamDetail->pIfs.items(), [&](const Ref<MIf>& member) { return member->lv == post; }));
}

// --- Whose clan it is --------------------------------------------------------------------------------------------

void TeamView2::initData(const Ref<TpIfR>& teamInfo, int32_t initTab) {
    // Comes before the pages are filled, because that leads back here: the recruiting page asks
    // hasRight(), which reads the player's record.
    keep(teamInfo);
    rightPanel->initData(teamInfo, initTab);
    teamGuardInfo->setUserData(teamInfo);
    rightPanel->recruitePanel->setHasTeam(hasTeam());
    if (hasTeam()) dispatchEvent(make<TeamEvents>(TeamEvents::GET_TEAM_INFO));
    // Exactly one of the three views shows: `createView` without a clan, `teamGuardInfo` with a
    // clan in the hall, and `infoView` with a clan elsewhere. `HALL` has to equal the page index
    // of the same name in the right panel.
    createView->setVisible(!hasTeam());
    teamGuardInfo->setVisible(hasTeam() && initTab == HALL);
    infoView->setVisible(hasTeam() && initTab != HALL);
}

void TeamView2::showBattleHall() {
    // The reverse of the swap in coverHall(); the scene state isn't touched here.
    rightPanel->showBattleHall();
    teamGuardInfo->setVisible(true);
    infoView->setVisible(false);
}

/// Called when another page replaces the squads' hall. Sets the scene state for a clan page that covers another screen.
/// The chat panel then makes room, and leaving the page leads back to the hall.
void TeamView2::coverHall() {
    teamGuardInfo->setVisible(false);
    infoView->setVisible(true);
    // Set before the notification, so that its receivers find the new state.
    SceneStateConstants::setFuState(SceneStateConstants::TEAM_STATE);
    sendNotification(Names::REFRESH_BTN);
}

void TeamView2::fillInfo() {
    // The details arrive later than the screen opens; until then, the view is left as it is.
    if (_teamDetail) infoView->setUserData(_teamDetail);
}

// --- Answers -----------------------------------------------------------------------------------------------------

void TeamView2::initTeamData(const Ref<TIfR>& teamInfo) {
    _teamDetail = teamInfo;
    // Can only hide the view, not show it. If the hall is open when the details arrive, the view
    // stays hidden behind it.
    infoView->setVisible(infoView->visible() && hasTeam());
    fillInfo();
    infoView->setPost(_teamInfo ? _teamInfo->lv : 0);
    rightPanel->playerListPanel->setUserData(teamInfo);
    rightPanel->activePanel->refresh();
}
void TeamView2::initRecruit(const List<Ref<RcutIf>>& notices) {
    rightPanel->recruitePanel->setUserData(toBody(notices));
}
void TeamView2::initTeams(const Ref<TIfsR>& teams) { rightPanel->teamListPanel->setUserData(teams); }
void TeamView2::initBattleInfo(const Ref<TBtls>& battles) { rightPanel->initBattleInfo(battles); }
void TeamView2::refreshAwardInfo(const Ref<GfSpIfR>& info) {
    // An answer that comes after the player has chosen another tab is dropped.
    if (rightPanel->isActivityShown()) rightPanel->activePanel->setAwardState(info);
}
void TeamView2::initBattleRooms(const List<Ref<SdIf>>& squads) { rightPanel->initBattleRooms(squads); }

// --- What an operation has changed -------------------------------------------------------------------------------

void TeamView2::managerMember(const Ref<UserID>& uid, int32_t oper) {
    // Removing, changing or adding members alters the list first; countMembers() follows each
    // time.
    rightPanel->playerListPanel->managerMember(uid, oper);
    countMembers();
}
void TeamView2::addMember(const Ref<PIf>& player) {
    rightPanel->playerListPanel->addMember(player);
    countMembers();
}
// This and the next two calls only update the loaded notices' display and request no new list.
void TeamView2::applyFull(bool full) { rightPanel->recruitePanel->applyFull(full); }
void TeamView2::applySuccess(int32_t teamId) { rightPanel->recruitePanel->applySuccess(teamId); }
void TeamView2::applyCancelSuccess(int32_t teamId) { rightPanel->recruitePanel->cancelSuccess(teamId); }

} // namespace qm
