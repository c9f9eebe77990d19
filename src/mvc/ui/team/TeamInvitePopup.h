#pragma once
#include "zgamenet/logicServerData/Squad.h"
#include "uikit/component/BaseObject.h"

namespace qm {

/// Clan mates whom the squad may invite. Sends "sure", with whom, and "cancel".
class TeamInvitePopup : public BaseObject {
public:
    TeamInvitePopup() : BaseObject("ui.FriendsInviteView", true, true) {}
    void setDataProvider(const List<Ref<BTmt>>&) {}
};

} // namespace qm
