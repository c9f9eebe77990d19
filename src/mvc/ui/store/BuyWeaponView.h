#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class CommodityVO;

/// Buys a weapon in the desktop lobby: sends "BUY" or "CANCEL". It isn't shown yet.
class BuyWeaponView : public BaseObject {
public:
    BuyWeaponView(const Ref<CommodityVO>& /*weapon*/, bool /*original*/, const List<Ref<CommodityVO>>& /*list*/) {}
};

} // namespace qm
