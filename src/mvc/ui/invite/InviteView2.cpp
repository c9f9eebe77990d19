/*
 * Fills the shared marking popup with friends, and shows a text instead when there are none.
 */
#include "mvc/ui/invite/InviteView2.h"

#include "config/LanManager.h"
#include "mvc/ui/invite/InviteItem2.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Invite.h"
#include "zgamenet/logicServerData/Root.h"

namespace qm {

RECORD_TABLE(InviteView2)

void InviteView2::built() {
    InvitePopupBase::built();
    name = "inviteView"; // test scripts find the popup by this name
    btnTitle->setLabel(lang("friend"));
    txtEmpty->setText(lang("inviteEmpty"));
    makeRows<InviteItem2>();
    // Starts with no rows, the empty text shown and the OK button disabled, until the friends
    // arrive. The rows must have been set up by `makeRows` before.
    setDataProvider(List<Ref<GetFriendListInfo>>::of());
}

void InviteView2::setDataProvider(const List<Ref<GetFriendListInfo>>& friends) {
    txtEmpty->setVisible(friends.empty());
    showPlayers(friends.items(), &GetFriendListInfo::aid);
}

} // namespace qm
