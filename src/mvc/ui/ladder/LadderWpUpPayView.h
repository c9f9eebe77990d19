#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class PicContainer;
class TextButton;
class WeaponVO;

/// Asks whether a ladder weapon is to be upgraded at its price: sends "SURE_UPGRADE_CLICK" or "CANCEL_UPGRADE_CLICK".
class LadderWpUpPayView : public BaseObject {
public:
    LadderWpUpPayView(const Ref<WeaponVO>& w, const Ref<WeaponVO>& nextWeapon)
        : BaseObject("ui.WeaponUpPayPopup", true, true), w_(w), nextWeapon_(nextWeapon) {}

    Ref<PicContainer> itemIcon;
    Ref<TextField> txtNameT, txtName, txtNumT, txtNum, txtCostT, txtCost;
    Ref<TextButton> btnOk, btnCancel;
    RECORD(LadderWpUpPayView, (BaseObject),
           (itemIcon, txtNameT, txtName, txtNumT, txtNum, txtCostT, txtCost, btnOk, btnCancel))

protected:
    void built() override;

private:
    void tell(const std::string& event);
    Ref<WeaponVO> w_, nextWeapon_;
};

} // namespace qm
