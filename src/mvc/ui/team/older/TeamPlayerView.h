#pragma once
#include "mvc/ui/team/TeamPlayerListBase.h"

namespace qm {

class TeamPlayerItem;
struct UserID;

/// The list of the clan's members on `TeamView`, an older version of the clan screen. The list is not sorted.
class TeamPlayerView : public TeamPlayerListBase {
public:
    explicit TeamPlayerView(const Skin& skin = {}) : TeamPlayerListBase(skin) {}
    void setTeamPlayer(const Ref<TpIfR>& player) override;
    /// Does nothing: the clan's next data (`TIfR`) show the change.
    void managerMember(const Ref<UserID>& /*uid*/, int32_t /*oper*/) {}

    Ref<TextField> txtLevelT, txtNameT, txtPostT, txtOnlineT, txtOperationT;
    Ref<TextButton> btnApplyManage;
    RECORD(TeamPlayerView, (TeamPlayerListBase),
           (txtLevelT, txtNameT, txtPostT, txtOnlineT, txtOperationT, btnApplyManage))

protected:
    void built() override;

private:
    void onRow(const Ref<TeamPlayerItem>& row, int index);
};

} // namespace qm
