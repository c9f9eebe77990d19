/*
 * Offers up to two pages for one member, changing his post and giving him a gift, and picks them
 * by the player's rights. `setUserData` works out the allowed pages, and `setPages` turns them
 * into tabs. Since a page may be missing, `_pages` translates a tab's index into an index of
 * `_panels`. A chosen gift comes in as an event from the assign panel and goes out as a new one on
 * the clan screen.
 */
#include "mvc/ui/team/TeamPlayerManagerPopup.h"

#include "config/LanManager.h"
#include "config/team/TeamDutyConfig.h"
#include "mvc/events/TeamEvents.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/team/TeamPlayerPostPanel.h"
#include "mvc/ui/team/TeamView2.h"
#include "mvc/ui/UIManager.h"
#include "uikit/component/Slice.h"
#include "uikit/component/TextMaskButton.h"
#include "uikit/component/TextTab.h"
#include "zgamenet/logicServerData/Root.h"

namespace qm {

RECORD_TABLE(TeamPlayerManagerPopup)

static constexpr int POST = 0, ASSIGN = 1; // pages

void TeamPlayerManagerPopup::built() {
    BaseObject::built();
    name = "manager"; // so that UI test scripts find its tabs
    // The order must match `POST` and `ASSIGN`, which serve as indices here.
    _panels = make<Slice>(std::vector<Ref<DisplayObject>>{postPanel, assignPanel});
    // With the right to assign alone, `_pages` is {1}, so tab 0 opens panel 1.
    tab->selectedHandler =
        guarded(this, [this](int chosen) { _panels->setIndex(_pages.at(static_cast<size_t>(chosen))); });
    btnClose->clickHandler = guarded(this, [] { sendNotification(Names::DISPOSE_TEAM_PLAYER_MANAGE_POPUP); });
    assignPanel->addEventListener(TeamEvents::ASSIGN_AWARD, bind(this, &TeamPlayerManagerPopup::onAssign));
    // The constructor could only keep the member; the panels and `_panels` that this call uses
    // exist from here on.
    setUserData(_member);
}

void TeamPlayerManagerPopup::setUserData(const Value& member) {
    BaseObject::setUserData(member);
    _member = member.as<MIf>();
    postPanel->setUserData(member);
    std::vector<int> pages;
    if (const Ref<TeamView2> screen = UIManager::instance().teamView; screen && screen->teamInfo() && _member) {
        // Changing a post takes the right and a higher rank than the member's; assigning gifts
        // takes the right alone.
        if (screen->hasRight(TeamDutyConfig::RIGHT_MEMBER) &&
            TeamDutyConfig::isHighRank(screen->teamInfo()->lv, _member->lv))
            pages.push_back(POST);
        if (screen->hasRight(TeamDutyConfig::RIGHT_ASSIGN)) pages.push_back(ASSIGN);
    }
    // `setPages` reads `pages.front()`, so it must never get an empty list.
    setPages(pages.empty() ? std::vector{POST} : pages);
}

void TeamPlayerManagerPopup::setPages(const std::vector<int>& pages) {
    _pages = pages;
    std::vector<std::string> labels;
    for (const int page : pages) labels.push_back(lang(page == POST ? "post" : "assign"));
    tab->setLabels(labels);
    for (size_t i = 0; i < tab->btnArr().size(); ++i)
        tab->btnArr()[i].as<DisplayObject>()->setVisible(i < labels.size());
    tab->setIndex(0);
    // Sets the page directly, so that it is right whether or not `setIndex` calls the tab's
    // handler.
    _panels->setIndex(pages.front());
}

/// Passes the choice of a gift on to the clan screen, together with the member who gets it.
void TeamPlayerManagerPopup::onAssign(TeamEvents& event) {
    const Ref<TeamView2> screen = UIManager::instance().teamView;
    if (!screen) return;
    const auto complete = make<TeamEvents>(TeamEvents::ASSIGN_AWARD);
    complete->name = event.name;
    complete->awardName = event.awardName;
    complete->userId = _member->uid->aid;
    complete->playerName = _member->n;
    screen->dispatchEvent(complete);
}

} // namespace qm
