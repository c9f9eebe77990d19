#pragma once
#include "uikit/component/BaseObject.h"

#include <array>

class Timer;

namespace qm {

class Button;
class CommodityVO;
class DropList2;
class LadderWpUpBar;
class Role3DView;
class TextButton;
class Turning;
class WeaponVO;

/// Buys a weapon: shows it from all sides, with its ratings, and asks how long the player wants it. If `list` is given,
/// the player can go on to the other weapons in it. Sends "BUY" or "CANCEL"; the view's owner checks the
/// balance and closes the view.
class BuyWeaponView : public BaseObject {
public:
    /// `original`: sell at the regular price, not at that of a present offer.
    BuyWeaponView(const Ref<WeaponVO>& weapon, bool original, const List<Ref<CommodityVO>>& list = {})
        : BaseObject("ui.BuyWeaponView", true, true), weapon_(weapon), original_(original), list_(list) {}
    void destroy() override;

    Ref<TextButton> btnTitle, btnBuy;
    Ref<TextField> txtName, txtTip;
    // Captions and bars of the weapon's ratings, filled in this order. Which ratings there are depends on the kind of
    // weapon, so the members' names may not fit.
    Ref<TextField> txtDamage, txtAccurate, txtFlexible, txtPenetrate, txtFireRate;
    Ref<LadderWpUpBar> barDamage, barAccurate, barFlexible, barPenetrate, barFireRate;
    Ref<TextField> txtLoadT, txtLoad, txtNumT, txtCostT, txtCost;
    Ref<DropList2> dropNum;
    Ref<Button> btnClose, btnPrev, btnNext, btnRotateLeft, btnRotateRight;
    RECORD(BuyWeaponView, (BaseObject),
           (btnTitle, txtName, txtTip, txtDamage, barDamage, txtAccurate, barAccurate, txtFlexible, barFlexible,
            txtPenetrate, barPenetrate, txtFireRate, barFireRate, txtLoadT, txtLoad, txtNumT, dropNum, txtCostT,
            txtCost, btnBuy, btnClose, btnPrev, btnNext, btnRotateLeft, btnRotateRight))

protected:
    void built() override;

private:
    void makePreview();
    void setWeapon(const Ref<WeaponVO>& weapon);
    void showRatings();
    void showPrice();
    void onDuration(int index);
    void step(int offset);
    void watchSale();
    void onTick();
    void onBuy();
    void onCancel();

    Ref<WeaponVO> weapon_;
    bool original_;
    List<Ref<CommodityVO>> list_;
    int place_ = 0; // index of the weapon in the list
    int32_t index_ = 0;
    Ref<Role3DView> view_;
    Ref<Turning> turning_;
    Ref<Timer> timer_;
    bool onSale_ = false; // whether the offer was running at the timer's last tick
};

} // namespace qm
