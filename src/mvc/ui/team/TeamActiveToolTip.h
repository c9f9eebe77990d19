#pragma once
#include "mvc/ui/tip/TextTips.h"

namespace qm {

/// Shows the gifts for a level of the clan's activity points, below the level's flag.
class TeamActiveToolTip : public ActivityTip {
public:
    static TeamActiveToolTip& instance();
    void setUserData(const Value& text) override;

protected:
    void built() override;
};

} // namespace qm
