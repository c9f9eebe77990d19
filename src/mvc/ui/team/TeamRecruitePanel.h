#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

struct TpIfR;

/// Clans that look for members. Its user data is a list of `RcutIf`.
class TeamRecruitePanel : public BaseObject {
public:
    explicit TeamRecruitePanel(const Skin& skin = {}) : BaseObject(skin, true, true) {}
    void setTeamPlayer(const Ref<TpIfR>&) {}
    void setHasTeam(bool) {}
    void applyFull(bool) {}        // no more applications
    void applySuccess(int32_t) {}  // at that clan
    void cancelSuccess(int32_t) {} // withdrawn there
};

} // namespace qm
