/*
 * Declares the row that StoreListView.cpp names as its list's renderer. The constructor takes no
 * goods; they arrive through setUserData, and the handlers bound in built look at commodity_ only
 * when the player acts, so a row can be given other goods.
 */
#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class CommodityVO;
class DiscountPriceMobile;
class PicContainer;
class TextButton;

/// A row of the store's list.
class StoreListItemView : public BaseObject {
public:
    StoreListItemView() : BaseObject("ui.mobile.storeListItemView", true, true) {}
    void setUserData(const Value& commodity) override;

    Ref<PicContainer> itemPic;
    Ref<TextField> itemName;
    Ref<DiscountPriceMobile> itemPrice;
    Ref<TextButton> buyButton;
    Ref<Clip> itemBg;
    RECORD(StoreListItemView, (BaseObject), (itemPic, itemName, itemPrice, buyButton, itemBg))

protected:
    void built() override;

private:
    void showPrice(const CommodityVO& goods);
    void onBuy();
    void onTouch();
    void onOver();
    void onOut();

    Ref<CommodityVO> commodity_;
};

} // namespace qm
