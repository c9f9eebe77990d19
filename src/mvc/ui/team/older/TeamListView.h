#pragma once
#include "mvc/ui/team/TeamListBase.h"

namespace qm {

class TeamItem;

/// The clans of the older screen, to which players without a clan can apply.
class TeamListView : public TeamListBase {
public:
    explicit TeamListView(const Skin& skin = {}) : TeamListBase(skin) {}
    void setTeamPlayer(const Ref<TpIfR>& player);
    void applyFull(bool full) { _full = full; } // the player can't apply any more
    void applySuccess(int32_t teamId);

    Ref<TextField> txtRankT, txtNameT, txtLeadertT, txtMemberT, txtTrendT;
    RECORD(TeamListView, (TeamListBase), (txtRankT, txtNameT, txtLeadertT, txtMemberT, txtTrendT))

protected:
    void built() override;

private:
    void onRow(const Ref<TeamItem>& row, int index);
    void apply(int32_t teamId);
    bool _full = false;
};

} // namespace qm
