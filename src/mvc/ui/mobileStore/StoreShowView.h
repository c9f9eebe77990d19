/*
 * Declares the panel's fixed parts, which `RECORD` lists, and the one piece of state behind them,
 * the commodity shown.
 */
#pragma once
#include "uikit/component/BaseObject.h"

#include <array>

namespace qm {

class AttributeBar;
class CommodityVO;
class PicContainer;
class TextButton;

namespace mobile {

/// One of the store's goods in detail.
class StoreShowView : public BaseObject {
public:
    explicit StoreShowView(const Skin& skin) : BaseObject(skin, true, true) {}
    void setGoods(const Ref<CommodityVO>& commodity); // null clears the view

    Ref<PicContainer> itemPic;
    Ref<TextField> itemName, itemDescribe;
    Ref<TextButton> buyButton;
    Ref<AttributeBar> attriHurt, attriMove, attriAccurate, attriSpeed, attirPenetrate;
    RECORD(StoreShowView, (BaseObject),
           (itemPic, itemName, itemDescribe, buyButton, attriHurt, attriMove, attriAccurate, attriSpeed,
            attirPenetrate))

protected:
    void built() override;

private:
    // The order decides which bar takes the first rating, the second and so on.
    std::array<Ref<AttributeBar>, 5> bars() const;
    void showRatings();
    void onBuy();

    // Null while nothing is shown; `onBuy` then sends nothing.
    Ref<CommodityVO> commodity_;
};

} // namespace mobile

} // namespace qm
