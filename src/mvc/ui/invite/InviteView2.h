#pragma once
#include "mvc/ui/invite/InvitePopupBase.h"

namespace qm {

struct GetFriendListInfo;

/// The player's friends, of whom he marks those whom he wants in his room. Sends `InviteEvent`s: "sure" with their accounts
/// in the order in which he marked them, and "cancel".
class InviteView2 : public InvitePopupBase {
public:
    InviteView2() : InvitePopupBase("ui.FriendsInviteView") {}

    void setDataProvider(const List<Ref<GetFriendListInfo>>& friends);

    Ref<TextField> txtEmpty;
    RECORD(InviteView2, (InvitePopupBase), (txtEmpty))

protected:
    void built() override;
};

} // namespace qm
