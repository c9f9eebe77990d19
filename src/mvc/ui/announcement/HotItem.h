#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class DiscountPriceMobile;
class GoodsTip;
class PicContainer;

/// Goods of the day (a `CommodityVO` as user data), or only a picture.
class HotItem : public BaseObject {
public:
    static constexpr uint32_t RMB_COLOR = 0x4FFA00, GB_COLOR = 0xFFFFFF;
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
