#pragma once
#include "mvc/ui/activity/GiftCodeMediator.h"

namespace qm {

/// Of the resource manager, which hides its place for gift codes.
class MapManagerMediator : public GiftCodeMediator {
public:
    static constexpr const char* NAME = "MapManagerMediator";
    MapManagerMediator();
    void onRegister() override;
};

} // namespace qm
