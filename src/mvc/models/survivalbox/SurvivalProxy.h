#pragma once
#include "mvc/base/BaseProxy.h"

namespace qm {

class ConvertReward;
struct PropsInfo;
struct Rwd;
struct WeaponInfo;

/// Reward boxes of the survival mode, and the exchange of its cards for rewards.
class SurvivalProxy : public BaseProxy {
public:
    static constexpr const char* NAME = "SurvivalProxy";
    SurvivalProxy() : BaseProxy(NAME) {}

    static constexpr int32_t SPECIAL_PRICE = 5000; // gold, for a special box

    // --- The callbacks are called only on success ----------------------------------------------------------------
    using OnRewards = Function<void(const List<Ref<Rwd>>&)>;
    /// `index`: place of the box; `type`: the kind that the battle earned; `flag`: 1 for a special box.
    void selectBox(int32_t index, int32_t type, int32_t flag, const OnRewards& callback);
    void convert(const Ref<ConvertReward>& cr, const Function<void()>& callback);
    /// Calls back with a state for each reward that cards are exchanged for: 1 if the player already has it.
    void checkCard(const Function<void(const List<int32_t>&)>& callback);

private:
    /// Puts a prize into the warehouse, logs it, and returns its name.
    std::string book(const Ref<WeaponInfo>& weapon, const Ref<PropsInfo>& item, int32_t slot);
};

} // namespace qm
