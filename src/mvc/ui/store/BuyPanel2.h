#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class CommodityVO;

/// Buys or renews goods in the desktop lobby: sends "BUY" or "CANCEL". It isn't shown yet.
class BuyPanel2 : public BaseObject {
public:
    static constexpr int32_t BUY = 0, RENEW = 1; // what its button says
    BuyPanel2(const Ref<CommodityVO>& /*goods*/, bool /*original*/, int32_t /*type*/ = BUY) {}
    void dispose() { destroy(); }
};

} // namespace qm
