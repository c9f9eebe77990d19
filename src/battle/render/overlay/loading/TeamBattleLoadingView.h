#pragma once
#include "battle/render/overlay/loading/MorvaneLoadingView.h"

namespace qm {

struct JnBTBI;

/// Two clans side by side.
class TeamVSPanel : public BaseObject {
public:
    TeamVSPanel() : BaseObject("ui.TeamLoadingTitle", true, true) {}

    Ref<TextField> txtTeam0Name, txtTime0Area, txtTeam0Win; // name, server, victories in a row
    Ref<TextField> txtTeam1Name, txtTime1Area, txtTeam1Win;

    RECORD(TeamVSPanel, (BaseObject),
           (txtTeam0Name, txtTime0Area, txtTeam0Win, txtTeam1Name, txtTime1Area, txtTeam1Win))
};

/// The loading screen of a clan battle.
class TeamBattleLoadingView : public MorvaneLoadingView {
public:
    /// Without `players` the clans' names stay empty.
    TeamBattleLoadingView(const Ref<RoomSetVO>& roomSet, const Ref<JnBTBI>& players);
    ~TeamBattleLoadingView() override;

    struct Info {
        std::string team0Name, team0Area, team0Win, team1Name, team1Area, team1Win;
    };
    void showVSInfo(const Info& info);

protected:
    void built() override;

private:
    Ref<JnBTBI> _players;
    Ref<TeamVSPanel> _vsInfoPanel;
};

} // namespace qm
