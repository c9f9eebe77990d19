/*
 * Lists the player's applications, or a text if there are none. `setUserData()` and
 * `cancelApply()` change `_applications` and then call `showRows()`, after which the list fetches
 * its rows through `onRow()`.
 */
#include "mvc/ui/team/TeamMyApplyPopup.h"

#include "config/LanManager.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/Notices.h"
#include "mvc/ui/team/TeamMyApplyItem.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Team.h"

#include <algorithm>

namespace qm {

RECORD_TABLE(TeamMyApplyPopup)

void TeamMyApplyPopup::built() {
    BaseObject::built();
    name = "myApply"; // so that UI test scripts find its rows, not those of the page below
    btnTitle->setLabel(lang("myApply"));
    btnTitle->setInteractiveEnable(false);
    btnClose->clickHandler = guarded(this, [] { sendNotification(Names::DISPOSE_TEAM_MY_APPLY_POPUP); });
    txtEmpty->setText(lang("myApplyEmpty"));
    list->renderHandler = bind(this, &TeamMyApplyPopup::onRow);
    list->setRenderClass(RenderClass::of<TeamMyApplyItem>());
    showRows();
}

void TeamMyApplyPopup::setUserData(const Value& applications) {
    BaseObject::setUserData(applications);
    // The popup keeps a vector of its own, so removing a row later doesn't alter the list that was
    // handed in.
    _applications = listFrom<ApyIf>(applications).items();
    showRows();
}

void TeamMyApplyPopup::cancelApply(int32_t teamId) {
    // The projection reads `tid` through the `Ref`. If no application matches, nothing is erased,
    // so a repeated call for the same clan does no harm.
    const auto row = std::ranges::find(_applications, teamId, &ApyIf::tid);
    if (row != _applications.end()) _applications.erase(row);
    showRows();
}

void TeamMyApplyPopup::showRows() {
    // Has to follow every change of `_applications`: `onRow()` uses `at()`, which throws if the
    // list asks for a row beyond the end.
    list->setLength(toInt32(_applications.size()));
    txtEmpty->setVisible(_applications.empty());
}

void TeamMyApplyPopup::onRow(const Ref<TeamMyApplyItem>& row, int index) {
    row->setUserData(_applications.at(static_cast<size_t>(index)));
}

} // namespace qm
