#pragma once
#include "mvc/ui/team/TeamItemBase.h"

namespace qm {

class TextButton;

/// A clan of the older list. Players with a clan see whether this one rises or falls; others can apply.
class TeamItem : public TeamItemBase {
public:
    explicit TeamItem(const Skin& skin) : TeamItemBase(skin) {}
    void show(const TIf& clan, int32_t index, bool own, bool hasTeam);

    Ref<TextField> txtTrend;
    Ref<TextButton> btnOperation;
    RECORD(TeamItem, (TeamItemBase), (txtTrend, btnOperation))

protected:
    void built() override;
};

} // namespace qm
