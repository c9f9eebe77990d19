#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class CommodityVO;
class DiscountPriceMobile;
class PicContainer;

/// Goods that the free-mode screen recommends.
class RecommentItem : public BaseObject {
public:
    explicit RecommentItem(const Skin& skin) : BaseObject(skin, true, true) {}

    /// Sets the goods to recommend; null changes nothing.
    void setUserData(const Value& goods) override;
    Ref<CommodityVO> commodity() const;

    Ref<PicContainer> itemPic, itemPicBg;
    Ref<DiscountPriceMobile> itemPrice;
    Ref<TextField> itemName;
    RECORD(RecommentItem, (BaseObject), (itemPic, itemPicBg, itemPrice, itemName))

protected:
    void built() override;
};

} // namespace qm
