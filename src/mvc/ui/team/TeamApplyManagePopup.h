#pragma once
#include "zgamenet/logicServerData/Team.h"
#include "uikit/component/BaseObject.h"

namespace qm {

/// Who wants to join the clan.
class TeamApplyManagePopup : public BaseObject {
public:
    explicit TeamApplyManagePopup(const List<Ref<PIf>>& /*players*/)
        : BaseObject("ui.TeamApplyManageView", true, true) {}
};

} // namespace qm
