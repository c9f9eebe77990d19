#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

struct TIf;

/// A clan in a list of clans: its rank, name, leader and members. The player's own one stands out.
class TeamItemBase : public BaseObject {
public:
    static constexpr uint32_t OWN = 0xFFFF00, OTHER = 0xFFFFFF;

    explicit TeamItemBase(const Skin& skin) : BaseObject(skin, true, true) {}
    /// `index`: the clan's place in the whole list, from 0.
    void show(const TIf& clan, int32_t index, bool own);

    Ref<TextField> txtRank, txtName, txtLeader, txtMember;
    RECORD(TeamItemBase, (BaseObject), (txtRank, txtName, txtLeader, txtMember))

protected:
    static void fill(const Ref<TextField>& field, const std::string& text, bool own);
};

} // namespace qm
