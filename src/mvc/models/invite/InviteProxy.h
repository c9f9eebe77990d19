#pragma once
#include "mvc/base/BaseProxy.h"

namespace qm {

/// Invitations into rooms.
class InviteProxy : public BaseProxy {
public:
    static constexpr const char* NAME = "InviteProxy";
    InviteProxy() : BaseProxy(NAME) {}

    void inviteFriend(const List<std::string>& ids); // accounts
    void getFriends();                               // sends "SHOW_FRIEND_DATA" with the friends who can be invited

    // --- Invitations by others -----------------------------------------------------------------------------------
    void regiterGetInvite();
    void removeGetInvite();
    void getInvite(const Value& result);
};

} // namespace qm
