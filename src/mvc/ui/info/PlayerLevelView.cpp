/*
 * Shows the picture of the level table, and asks by notification to be closed instead of removing
 * itself.
 */
#include "mvc/ui/info/PlayerLevelView.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/common/uiPicture.h"
#include "uikit/component/Button.h"
#include "uikit/component/PicContainer.h"

namespace qm {

RECORD_TABLE(PlayerLevelView)

void PlayerLevelView::built() {
    BaseObject::built();
    // Set before the picture is added, so that it applies to it.
    uiImage->alignCenter = false;
    uiImage->addBmp(uiPicture("ui.info.levelImg"));
    btnClose->clickHandler = [] { sendNotification(Names::DISPOSE_LEVELINFO_VIEW); };
}

} // namespace qm
