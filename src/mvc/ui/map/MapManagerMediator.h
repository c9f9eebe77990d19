#pragma once
#include "mvc/ui/activity/GiftCodeMediator.h"

namespace qm {

/// Closes the resource manager. Its form for gift codes, which this class would serve as well, is hidden.
class MapManagerMediator : public GiftCodeMediator {
public:
    static constexpr const char* NAME = "MapManagerMediator";
    MapManagerMediator();
    void onRegister() override;
};

} // namespace qm
