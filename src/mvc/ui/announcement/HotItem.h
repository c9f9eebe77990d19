#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class DiscountPriceMobile;
class GoodsTip;
class PicContainer;

/// Goods of the day (a `CommodityVO` as user data), or only a picture.
class HotItem : public BaseObject {
public:
    explicit HotItem(const Skin& skin) : BaseObject(skin, true, true) {}

    Ref<PicContainer> uiImage, uiImgBg;
    Ref<BaseObject> uiMouse;
    Ref<DiscountPriceMobile> uiPrice;
    Ref<TextField> txtName;
    void setUserData(const Value& data) override;
    void destroy() override;

    RECORD(HotItem, (BaseObject), (uiImage, uiImgBg, uiMouse, uiPrice, txtName))

protected:
    void built() override;

private:
    void showTip();
    void moveTip();
    void closeTip();

    Ref<GoodsTip> tip_; // while the pointer is on the goods
};

} // namespace qm
