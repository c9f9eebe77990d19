#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

/// Publishes the clan's notice. Its user data is the one that runs, an `RcutIf`, or none.
class TeamRecruitPopup : public BaseObject {
public:
    TeamRecruitPopup() : BaseObject("ui.TeamRecruitConditionView", true, true) {}
};

} // namespace qm
