#pragma once
#include "mvc/base/BaseProxy.h"

namespace qm {

class ConvertReward;
struct Rwd;

/// Reward boxes of the survival mode, and what its cards buy. They come with the battle.
class SurvivalProxy : public BaseProxy {
public:
    static constexpr const char* NAME = "SurvivalProxy";
    SurvivalProxy() : BaseProxy(NAME) {}

    using OnRewards = Function<void(const List<Ref<Rwd>>&)>;
    void selectBox(int32_t /*index*/, int32_t /*type*/, int32_t /*flag*/, const OnRewards&) {}
    void convert(const Ref<ConvertReward>&, const Function<void()>& /*callback*/) {}
    /// Calls back with the state of each exchange: 1 done already.
    void checkCard(const Function<void(const List<int32_t>&)>& /*callback*/) {}
};

} // namespace qm
