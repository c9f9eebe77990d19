#pragma once
#include "mvc/ui/activity/GiftCodeMediator.h"

namespace qm {

/// Closes the activity centre, and redeems the gift codes typed there.
class ActivityMediator : public GiftCodeMediator {
public:
    static constexpr const char* NAME = "ActivityMediator";
    ActivityMediator();
    void onRegister() override;
};

} // namespace qm
