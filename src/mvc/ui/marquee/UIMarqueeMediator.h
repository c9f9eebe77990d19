#pragma once
#include "mvc/base/BaseMediator.h"

namespace qm {

/// Of the running text. Registered once the lobby shows.
class UIMarqueeMediator : public BaseMediator {
public:
    static constexpr const char* NAME = "UIMarqueeMediator";
    UIMarqueeMediator() : BaseMediator(NAME) {}
};

} // namespace qm
