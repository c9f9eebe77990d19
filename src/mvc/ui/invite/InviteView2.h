#pragma once
#include "mvc/ui/invite/InvitePopupBase.h"

namespace qm {

struct GetFriendListInfo;

/// A list in which the player marks the friends whom he invites into his room. Sends `InviteEvent`s: "sure" with their
/// accounts in the order of marking, and "cancel".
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
