#pragma once
#include "mvc/models/team/SquadSize.h"
#include "mvc/ui/team/TeamItemBase.h"

namespace qm {

/// A clan of the ranking.
class TeamItem2 : public TeamItemBase {
public:
    explicit TeamItem2(const Skin& skin) : TeamItemBase(skin) {}
    /// `type`: size of the squads whose wins are shown.
    void show(const TIf& clan, int32_t index, SquadSize type, bool own);

    Ref<TextField> txtLevel, txtWin;
    RECORD(TeamItem2, (TeamItemBase), (txtLevel, txtWin))
};

} // namespace qm
