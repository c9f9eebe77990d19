#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

/// Asks for the name of a new clan.
class TeamCreatePopup : public BaseObject {
public:
    TeamCreatePopup() : BaseObject("ui.CreateTeamView", true, true) {}
};

} // namespace qm
