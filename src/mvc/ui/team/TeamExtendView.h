#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

/// Sells more places in the clan.
class TeamExtendView : public BaseObject {
public:
    TeamExtendView() : BaseObject("ui.ExtendTeamView", true, true) {}
};

} // namespace qm
