#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class PicContainer;
class TextButton;
class WeaponVO;

/// Tells that weapons in the packages are worn out. Either answer also sends "DISPOSE_ALERT".
class BrokenWeaponAlert : public BaseObject {
public:
    BrokenWeaponAlert() : BaseObject("ui.AlertPopup", true, true) {}

    Ref<TextField> txtInfo;
    Ref<TextButton> btnOk, btnCancel;

    void refresh(const std::vector<std::vector<Ref<WeaponVO>>>& weapons); // one list for each weapon package
    void setLeftClick(Function<void()> callback) { leftClick_ = std::move(callback); }
    void setRightClick(Function<void()> callback) { rightClick_ = std::move(callback); }

    RECORD(BrokenWeaponAlert, (BaseObject), (txtInfo, btnOk, btnCancel))

protected:
    void built() override;

private:
    void onOk() { answer(leftClick_); }
    void onCancel() { answer(rightClick_); }
    static void answer(const Function<void()>& callback);
    Function<void()> leftClick_, rightClick_;
};

/// Asks whether to equip a new weapon.
class EquipWeaponAlert : public BaseObject {
public:
    explicit EquipWeaponAlert(const Ref<WeaponVO>& weapon)
        : BaseObject("ui.EquipAlertPopup", true, true), weapon_(weapon) {}

    Ref<PicContainer> itemIcon;
    Ref<TextField> txtInfo;
    Ref<TextButton> btnOk, btnCancel; // the guide for new players points at `btnOk`

    RECORD(EquipWeaponAlert, (BaseObject), (itemIcon, txtInfo, btnOk, btnCancel))

protected:
    void built() override;

private:
    void onOk();
    void onCancel();
    Ref<WeaponVO> weapon_;
};

} // namespace qm
