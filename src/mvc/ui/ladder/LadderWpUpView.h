#pragma once
#include "platform/data/HashMap.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class Button;
class LadderWpUpBar;
class Role3DView;
class ScrollListH;
class TextButton;
class WeaponVO;

/// The player's ladder weapons, and what the next level of the chosen one has. Sends "LD_UPGRADE_W_CLICK".
class LadderWpUpView : public BaseObject {
public:
    explicit LadderWpUpView(const HashMap<Ref<WeaponVO>>& weapons)
        : BaseObject("ui.WeaponLevelUpView", true, true, 2), owned_(weapons) {}
    void destroy() override;

    void showMoney();
    void selectWeapon(int index);
    void getWeapons(const HashMap<Ref<WeaponVO>>& weapons);
    void resetInfo(const HashMap<Ref<WeaponVO>>& weapons, const Ref<WeaponVO>& weapon); // after an upgrade
    bool isKing() const; // the next level is a king weapon, which is only sold after a season

    Ref<TextButton> btnTitle, btnLevelUp;
    Ref<TextField> txtName, txtTip;
    Ref<TextField> txtDamage, txtAccurate, txtFlexible, txtPenetrate, txtFireRate;
    Ref<LadderWpUpBar> barDamage, barAccurate, barFlexible, barPenetrate, barFireRate;
    Ref<TextField> txtLoadT, txtLoad;
    Ref<BaseObject> lockIcon;
    Ref<TextField> txtLock;
    Ref<ScrollListH> weaponList;
    Ref<Button> btnClose;
    Ref<TextField> txtGST, txtGS, txtGCoinT, txtGCoin;
    Ref<TextField> txtCost, txtTime;
    RECORD(LadderWpUpView, (BaseObject),
           (btnTitle, txtName, txtTip, txtDamage, barDamage, txtAccurate, barAccurate, txtFlexible, barFlexible,
            txtPenetrate, barPenetrate, txtFireRate, barFireRate, txtLoadT, txtLoad, lockIcon, txtLock, btnLevelUp,
            weaponList, btnClose, txtGST, txtGS, txtGCoinT, txtGCoin, txtCost, txtTime))

protected:
    void built() override;

private:
    void resetInfo2(const WeaponVO& next, const WeaponVO& weapon);
    void showRatings(const WeaponVO& next, const WeaponVO& weapon);
    void showLocked();
    void updataState();
    void showModel();
    void onLevelUp();

    HashMap<Ref<WeaponVO>> owned_; // emptied once `weapons_` is filled
    List<Ref<WeaponVO>> weapons_;  // the player's ladder weapons
    int index_ = 0;
    Ref<WeaponVO> weapon_, next_; // both are the same when there is no next level
    std::vector<int32_t> kingIds_;
    Point costHome_;
    Ref<Role3DView> model_;
};

} // namespace qm
