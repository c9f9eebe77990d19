#pragma once
#include "mvc/base/ModelAccess.h"

namespace qm {

class LadderEvent;
class LadderWpUpPayView;
class WeaponVO;

/// Upgrades a ladder weapon to its next level: shows the price, checks that the player meets the conditions, and sends
/// the request. Only one question is open at a time.
class WeaponUpgrade : public Object, ModelAccess {
public:
    /// Asks the player. If the upgrade costs paid currency, the warehouse's lock must be opened first.
    void ask(const Ref<WeaponVO>& weapon, const Ref<WeaponVO>& next);
    void close();

    Function<void(const Ref<WeaponVO>&)> onUpgraded;

private:
    void open(const Ref<WeaponVO>& weapon, const Ref<WeaponVO>& next);
    void upgrade(LadderEvent& event);
    void upgraded(const Ref<WeaponVO>& weapon);

    Ref<LadderWpUpPayView> panel_;
};

} // namespace qm
