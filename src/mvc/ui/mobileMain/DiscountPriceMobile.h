#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class CommodityVO;

/// The price of goods on the mobile tiles, in one line: the current price and, if it is higher, the regular price
/// struck through.
class DiscountPriceMobile : public BaseObject {
public:
    explicit DiscountPriceMobile(const Skin& skin) : BaseObject(skin, false, true) {}

    /// `currencyType`: 1 game coins, 2 paid currency, 3 points. `duration` and `regularDuration` follow their price
    /// after a "/" unless they are empty.
    void setPrice(int32_t price, int32_t currencyType, int32_t regularPrice = 0, const std::string& duration = "",
                  const std::string& regularDuration = "");

    /// Shows the price for the first of the goods' durations. During a special offer, the price before the offer shows
    /// as the regular price.
    void setGoods(const CommodityVO& goods);

    Ref<TextField> txtDiscount, txtPrice;
    RECORD(DiscountPriceMobile, (BaseObject), (txtDiscount, txtPrice))

protected:
    void built() override;

private:
    Ref<Sprite> strike_;
};

} // namespace qm
