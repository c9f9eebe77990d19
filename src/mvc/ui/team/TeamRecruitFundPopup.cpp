/*
 * Wires the popup's close button: a click sends the notification that asks for the popup's
 * disposal, and the other controls get no handlers.
 */
#include "mvc/ui/team/TeamRecruitFundPopup.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/TextButton.h"

namespace qm {

RECORD_TABLE(TeamRecruitFundPopup)

void TeamRecruitFundPopup::built() {
    BaseObject::built();
    btnClose->clickHandler = guarded(this, [] { sendNotification(Names::DISPOSE_TEAM_RECRUITE_FUND_POPUP); });
}

} // namespace qm
