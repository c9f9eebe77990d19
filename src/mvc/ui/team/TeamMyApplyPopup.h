#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

/// Where the player has applied. Its user data is a list of `ApyIf`.
class TeamMyApplyPopup : public BaseObject {
public:
    TeamMyApplyPopup() : BaseObject("ui.TeamMyApplyPopup", true, true) {}
    void cancelApply(int32_t) {} // that clan's row goes
};

} // namespace qm
