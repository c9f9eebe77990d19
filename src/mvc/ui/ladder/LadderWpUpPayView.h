#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class WeaponVO;

/// Asks whether a ladder weapon is to be upgraded at its price: sends "SURE_UPGRADE_CLICK" or "CANCEL_UPGRADE_CLICK". It
/// isn't shown yet.
class LadderWpUpPayView : public BaseObject {
public:
    LadderWpUpPayView(const Ref<WeaponVO>& /*weapon*/, const Ref<WeaponVO>& /*nextWeapon*/) {}
};

} // namespace qm
