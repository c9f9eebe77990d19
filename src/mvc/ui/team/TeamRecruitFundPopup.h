#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

/// About a fund that no clan has.
class TeamRecruitFundPopup : public BaseObject {
public:
    TeamRecruitFundPopup() : BaseObject("ui.TeamRecruitFundView", true, true) {}
};

} // namespace qm
