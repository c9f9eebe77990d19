#pragma once
#include "uikit/display/base/BaseSprite.h"

namespace qm {

class CommodityVO;
class WeaponVO;

/// The card with details of goods that `GoodsHover` shows while the pointer is on a tile. It is made anew each time,
/// and never updated.
class GoodsTip : public BaseSprite {
public:
    static constexpr int32_t STORE_SCENE = 1; // in any other scene, the player owns the goods

    /// Makes the kind of card that suits the goods.
    static Ref<GoodsTip> of(const Ref<CommodityVO>& goods, int32_t scene);
    void showAtPointer();

protected:
    GoodsTip();
    void addName(const std::string& name, double y);
    /// Returns the height of the text.
    double addDescription(const std::string& description);
    /// Adds how long the owned goods last.
    void addValidity(const CommodityVO& goods);
    void alignRight(const Ref<DisplayObject>& object);

    Ref<DisplayObject> ground_;
};

class WeaponTipView : public GoodsTip {
public:
    WeaponTipView(const Ref<WeaponVO>& weapon, int32_t scene);

private:
    void addLevelLimit(int32_t level);
    /// Returns the lower edge of the last row.
    double addRatings(const WeaponVO& weapon, double top);
    double addAmmunition(const WeaponVO& weapon, double top);
};

/// The card of goods other than weapons, or of a prize that isn't goods.
class DaojuTipView : public GoodsTip {
public:
    explicit DaojuTipView(const Ref<CommodityVO>& goods = {}, int32_t scene = STORE_SCENE);
    void showName(const std::string& name, const std::string& description);
};

} // namespace qm
