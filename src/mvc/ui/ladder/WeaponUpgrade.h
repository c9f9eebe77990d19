#pragma once
#include "mvc/base/ModelAccess.h"

namespace qm {

class LadderEvent;
class LadderWpUpPayView;
class WeaponVO;

/// The road from a ladder weapon to its next level, one at a time: asks at its price, tests what the player needs, and
/// upgrades it.
class WeaponUpgrade : public Object, ModelAccess {
public:
    /// At once, or for paid currency when the warehouse's lock allows.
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
