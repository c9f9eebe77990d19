#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

/// Which rights a post has.
class TeamPostRulePopup : public BaseObject {
public:
    TeamPostRulePopup() : BaseObject("ui.TeamPostManagerView", true, true) {}
};

} // namespace qm
