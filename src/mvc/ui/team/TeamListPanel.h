#pragma once
#include "mvc/models/team/SquadSize.h"
#include "mvc/ui/team/TeamListBase.h"

namespace qm {

class DropList2;
class TeamItem2;
class TextButton;

/// The ranking of all clans by their wins.
class TeamListPanel : public TeamListBase {
public:
    explicit TeamListPanel(const Skin& skin = {}) : TeamListBase(skin) {}
    SquadSize mode() const; // size of the squads whose wins count

    Ref<TextButton> btnRank, btnTeamName, btnLeader, btnLevel, btnWin, btnMember;
    Ref<TextField> txtModeT;
    Ref<DropList2> dropMode;
    RECORD(TeamListPanel, (TeamListBase),
           (btnRank, btnTeamName, btnLeader, btnLevel, btnWin, btnMember, txtModeT, dropMode))

protected:
    void built() override;
    int32_t order() const override { return onWire(mode()); }

private:
    void onRow(const Ref<TeamItem2>& row, int index);
};

} // namespace qm
