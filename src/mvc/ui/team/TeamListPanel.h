#pragma once
#include "mvc/manager/team/SquadSize.h"
#include "uikit/component/BaseObject.h"

namespace qm {

struct TpIfR;

/// The ranking of all clans. Its user data is a `TIfsR`.
class TeamListPanel : public BaseObject {
public:
    explicit TeamListPanel(const Skin& skin = {}) : BaseObject(skin, true, true) {}
    void setTeamPlayer(const Ref<TpIfR>&) {}
    void setHasTeam(bool) {}
    SquadSize mode() const { return SquadSize::SIX; } // whose wins rank them
};

} // namespace qm
