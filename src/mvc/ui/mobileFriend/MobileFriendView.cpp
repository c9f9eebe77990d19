/*
 * Labels the title and the tabs of the friends screen. The close button only sends a notification,
 * to which `UIMobileFriendMediator` subscribes, so the view never removes itself.
 */
#include "mvc/ui/mobileFriend/MobileFriendView.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/Button.h"
#include "uikit/component/TextTab.h"

namespace qm {

RECORD_TABLE(MobileFriendView)

void MobileFriendView::built() {
    BaseObject::built();
    title->setText("社交");
    topTab->setLabels({"好友列表", "申请列表", "黑名单"});
    closeBtn->clickHandler = [] { sendNotification(Names::MOBILE_DISPOSE_FRIEND_VIEW); };
}

} // namespace qm
