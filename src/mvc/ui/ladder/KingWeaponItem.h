#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class BitmapTextField;
class GoodsHover;
class PicContainer;
class TextButton;
class WeaponVO;

/// A king weapon for sale. Its button sends "KING_WEAPON_BUY". The button is enabled only if
/// the server names the weapon's season and its series among those in which the player was ladder king.
class KingWeaponItem : public BaseObject {
public:
    KingWeaponItem();
    ~KingWeaponItem() override;
    void setUserData(const Value& weapon) override;
    void destroy() override;

    Ref<BitmapTextField> txtSeason;
    Ref<TextField> txtName, txtCost;
    Ref<TextButton> btnBuy;
    Ref<PicContainer> img;
    RECORD(KingWeaponItem, (BaseObject), (img, txtSeason, txtName, txtCost, btnBuy))

protected:
    void built() override;

private:
    bool mayBuy(const WeaponVO& weapon) const;
    void onBuy();

    Ref<GoodsHover> hover_;
};

} // namespace qm
