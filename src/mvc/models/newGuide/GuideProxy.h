#pragma once
#include "mvc/base/BaseProxy.h"

namespace qm {

/// Reports to the server which step of the guide a new player has reached.
class GuideProxy : public BaseProxy {
public:
    static constexpr const char* NAME = "GuideProxy";
    GuideProxy() : BaseProxy(NAME) {}

    void setGuide(int32_t step = 0); // 0: does nothing
};

} // namespace qm
