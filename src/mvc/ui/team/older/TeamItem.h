#pragma once
#include "mvc/ui/team/TeamItemBase.h"

namespace qm {

class TextButton;

/// A clan of the older list. Players who are in a clan see whether the shown clan rises or falls in the ranking; others
/// can apply to it.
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
