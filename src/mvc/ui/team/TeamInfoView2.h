#pragma once
#include "mvc/ui/team/TeamInfoBase.h"

namespace qm {

class ScaleBar;

/// The player's own clan, with its level.
class TeamInfoView2 : public TeamInfoBase {
public:
    explicit TeamInfoView2(const Skin& skin = {}) : TeamInfoBase(skin) {}
    void setUserData(const Value& detail) override;

    Ref<TextField> txtLevel;
    Ref<ScaleBar> barLevel;
    Ref<BaseObject> pointer; // marks the honour that the clan can reach today
    RECORD(TeamInfoView2, (TeamInfoBase), (txtLevel, barLevel, pointer))

protected:
    void built() override;
    bool allows(int32_t post, int32_t right) const override;

private:
    void showLevel(const TIfR& clan);
    double _barWidth = 0;
};

} // namespace qm
