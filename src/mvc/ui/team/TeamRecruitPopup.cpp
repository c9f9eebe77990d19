/*
 * Leads through two panels in one popup, of which one is visible at a time. Each panel gets a
 * callback that switches to the other, and both receive the same notice. Switching changes only
 * visibility and title, so the panels aren't filled anew.
 */
#include "mvc/ui/team/TeamRecruitPopup.h"

#include "config/LanManager.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/team/TeamRecruitCondition1Panel.h"
#include "mvc/ui/team/TeamRecruitCondition2Panel.h"
#include "uikit/component/TextButton.h"

namespace qm {

RECORD_TABLE(TeamRecruitPopup)

void TeamRecruitPopup::built() {
    BaseObject::built();
    name = "recruit"; // so that UI test scripts find its lists, not those of the page below
    btnCondition->setInteractiveEnable(false);
    btnClose->clickHandler = guarded(this, [] { sendNotification(Names::DISPOSE_TEAM_RECRUITE_POPUP); });
    condition2->onNext = bind(this, &TeamRecruitPopup::next);
    condition1->onPrev = bind(this, &TeamRecruitPopup::prev);
    // The choices of the first step exist only in its controls, so the second step gets the panel
    // itself.
    condition1->conditions = condition2;
    // Opens the first step and gives the title its first label.
    prev();
}

void TeamRecruitPopup::setUserData(const Value& notice) {
    BaseObject::setUserData(notice);
    condition2->setUserData(notice);
    condition1->setUserData(notice);
}

void TeamRecruitPopup::next() {
    condition2->setVisible(false);
    condition1->setVisible(true);
    btnCondition->setLabel(lang("pushlishRecruit"));
}
void TeamRecruitPopup::prev() {
    condition1->setVisible(false);
    condition2->setVisible(true);
    btnCondition->setLabel(lang("setCondition"));
}

} // namespace qm
