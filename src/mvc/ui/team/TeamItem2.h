#pragma once
#include "mvc/manager/team/SquadSize.h"
#include "uikit/component/BaseObject.h"

namespace qm {

struct TIf;

/// A clan of the ranking.
class TeamItem2 : public BaseObject {
public:
    explicit TeamItem2(const Skin& skin) : BaseObject(skin, true, true) {}
    /// `index` is its place in the whole list from 0, `type` whose wins count.
    void show(const TIf& clan, int32_t index, SquadSize type, bool own);

    Ref<TextField> txtRank, txtName, txtLeader, txtLevel, txtWin, txtMember;
    RECORD(TeamItem2, (BaseObject), (txtRank, txtName, txtLeader, txtLevel, txtWin, txtMember))
};

} // namespace qm
