#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

/// What activity makes of a member.
class TeamActiveRulePopup : public BaseObject {
public:
    TeamActiveRulePopup() : BaseObject("ui.TeamActiveRuleView", true, true) {}
};

} // namespace qm
