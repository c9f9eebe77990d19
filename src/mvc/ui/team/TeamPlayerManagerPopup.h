#pragma once
#include "mvc/ui/team/TeamPlayerAssignPanel.h"
#include "zgamenet/logicServerData/Team.h"
#include "uikit/component/BaseObject.h"

namespace qm {

/// A member's post, and gifts for him.
class TeamPlayerManagerPopup : public BaseObject {
public:
    explicit TeamPlayerManagerPopup(const Ref<MIf>& /*member*/) : BaseObject("ui.TeamPostManagerView", true, true) {}
    Ref<TeamPlayerAssignPanel> assignPanel = make<TeamPlayerAssignPanel>();
};

} // namespace qm
