#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class CommodityVO;
class GoodsPicture;
class PicContainer;
class TextButton;

/// A prize that players get in exchange for points from competitions, or an empty place. Sends "EXCHANGE" to the
/// competitions' screen.
class RaceRewardItem : public BaseObject {
public:
    RaceRewardItem() : BaseObject("ui.RaceRewardItem", true, true) {}
    void setUserData(const Value& prize) override; // a `RaceRewardVO`; null: an empty place
    void setCommodity(int32_t id);
    const Ref<CommodityVO>& commodity() const;
    void destroy() override;

    Ref<TextField> txtName, txtPrice;
    Ref<PicContainer> imgBg, imgIcon;
    Ref<TextButton> btnEx;
    Ref<BaseObject> uiLock;
    RECORD(RaceRewardItem, (BaseObject), (txtName, txtPrice, imgBg, imgIcon, btnEx, uiLock))

protected:
    void built() override;

private:
    void onExchange();
    Ref<GoodsPicture> picture_;
};

} // namespace qm
