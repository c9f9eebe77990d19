#pragma once
#include "mvc/base/BaseProxy.h"

namespace qm {

/// Achievements.
class AchiProxy : public BaseProxy {
public:
    static constexpr const char* NAME = "AchiProxy";
    AchiProxy() : BaseProxy(NAME) {}

    void regComplete() {} // listens to completed ones
    void getPlayerAchis(const Function<void()>& /*callback*/) {}
};

} // namespace qm
