#pragma once
#include "mvc/base/BaseProxy.h"

namespace qm {

/// Tells the server how far a new player's guide is.
class GuideProxy : public BaseProxy {
public:
    static constexpr const char* NAME = "GuideProxy";
    GuideProxy() : BaseProxy(NAME) {}

    void setGuide(int32_t step = 0); // 0: does nothing
};

} // namespace qm
