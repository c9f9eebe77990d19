/*
 * Puts the existing friend panel into a popup's frame, without its hide button. The close button
 * only sends a notification and leaves the closing to whoever handles it.
 */
#include "mvc/ui/friend/FriendPopup.h"

#include "config/LanManager.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/friend/MorvaneFriendView.h"
#include "uikit/component/TextButton.h"

namespace qm {

RECORD_TABLE(FriendPopup)

void FriendPopup::built() {
    BaseObject::built();
    btnClose->setLabel(lang("close"));
    btnClose->clickHandler = [] { sendNotification(Names::DISPOSE_FRIEND_POPUP); };
    // The side margin also serves as the top margin: a frame 400 wide around a panel of 360 gives
    // 20 for both.
    const double margin = (width() - friendView->width()) / 2;
    friendView->setPosition(margin, margin);
    friendView->setState(MorvaneFriendView::STATE_SHOW);
    friendView->btnHide->setVisible(false);
    add(friendView);
}

} // namespace qm
