#pragma once
#include "mvc/ui/activity/GiftCodeMediator.h"

namespace qm {

/// Closes the resource manager. The base class would also redeem gift codes, but the form for them is hidden here.
class MapManagerMediator : public GiftCodeMediator {
public:
    static constexpr const char* NAME = "MapManagerMediator";
    MapManagerMediator();
    void onRegister() override;
};

} // namespace qm
