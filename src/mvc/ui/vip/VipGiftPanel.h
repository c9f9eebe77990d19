#pragma once
#include "mvc/ui/goods/GoodsHover.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class BaseList;
class PicContainer;
class TextButton;

/// The weekly gift of a tier (a `VipAdvanceVO`), with a dial that fills day by day until the next gift. Sends the
/// `VipEvent` "rcv", which bubbles.
class VipGiftItem : public BaseObject {
public:
    explicit VipGiftItem(const Skin& skin) : BaseObject(skin, true, true) {}

    Ref<PicContainer> uiImage;
    Ref<Clip> uiTime;
    Ref<TextButton> btnRcv;

    void setUserData(const Value& tier) override;
    bool selected() const override { return selected_; }
    void setSelected(bool on) override;
    void destroy() override;

    RECORD(VipGiftItem, (BaseObject), (uiImage, uiTime, btnRcv))

protected:
    void built() override;

private:
    void onReceive();
    Ref<GoodsHover> hover_ = make<GoodsHover>();
    bool selected_ = false;
};

/// One kind of goods in a gift, given as {goods id, count}.
class VipGiftPropItem : public BaseObject {
public:
    explicit VipGiftPropItem(const Skin& skin) : BaseObject(skin, true, true) {}

    Ref<TextField> txtNum;
    Ref<PicContainer> uiImage, uiImageBg;
    void render(const std::vector<std::string>& pair);
    void destroy() override;

    RECORD(VipGiftPropItem, (BaseObject), (txtNum, uiImage, uiImageBg))

protected:
    void built() override;

private:
    Ref<GoodsHover> hover_ = make<GoodsHover>();
};

/// The gifts of all tiers, and what is in the chosen one.
class VipGiftPanel : public BaseObject {
public:
    explicit VipGiftPanel(const Skin& skin) : BaseObject(skin, true, true) {}

    Ref<TextField> txtGiftTime;
    Ref<BaseList> gift_list, prop_list;
    void updataGiftSelectedIndex(); // selects the gift of the player's tier

    RECORD(VipGiftPanel, (BaseObject), (txtGiftTime, gift_list, prop_list))

protected:
    void built() override;

private:
    void onGift(const Ref<VipGiftItem>& item, int index);
    void onProp(const Ref<VipGiftPropItem>& item, int index);
    void select(int index);
    std::vector<std::vector<std::string>> props_;
};

} // namespace qm
