#pragma once
#include "mvc/ui/activity/GiftCodeMediator.h"

namespace qm {

/// Of the activity centre.
class ActivityMediator : public GiftCodeMediator {
public:
    static constexpr const char* NAME = "ActivityMediator";
    ActivityMediator();
    void onRegister() override;
};

} // namespace qm
