#pragma once
#include "mvc/ui/tip/TextTips.h"

namespace qm {

/// What a level of the clan's activity gives, below its flag.
class TeamActiveToolTip : public ActivityTip {
public:
    static TeamActiveToolTip& instance();
    void setUserData(const Value& text) override;

protected:
    void built() override;
};

} // namespace qm
