#pragma once
#include "mvc/ui/team/TeamInfoBase.h"
#include "zgamenet/logicServerData/Team.h"

namespace qm {

/// The player's own clan on the older screen, where the leader and his deputy may do everything.
class TeamInfoView : public TeamInfoBase {
public:
    explicit TeamInfoView(const Skin& skin = {}) : TeamInfoBase(skin) {}

protected:
    bool allows(int32_t post, int32_t /*right*/) const override { return post >= MIf::VICE_COMMANDER; }
};

} // namespace qm
