#pragma once
#include "mvc/ui/PopupMediator.h"

namespace qm {

/// Opens and closes the popup with the rewards of the survival mode.
class UISurvivalRewardMediator : public PopupMediator {
public:
    static constexpr const char* NAME = "UISurvivalRewardMediator";
    UISurvivalRewardMediator();

protected:
    void open(const Value& body) override;
};

} // namespace qm
