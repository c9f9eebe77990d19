#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class DiscountPriceMobile;
class GoodsHover;
class PicContainer;

/// Goods of the day (a `CommodityVO` as user data), or only a picture.
class HotItem : public BaseObject {
public:
    explicit HotItem(const Skin& skin);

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
    Ref<GoodsHover> hover_;
};

} // namespace qm
