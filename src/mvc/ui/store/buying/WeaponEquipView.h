#pragma once
#include "platform/data/HashMap.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class PackageVO;
class TextButton;
class TextTab;
class WeaponVO;

/// Asks into which package a new weapon is to go. Expired packages can't be chosen.
class WeaponEquipView : public BaseObject {
public:
    WeaponEquipView(const Ref<WeaponVO>& weapon, const HashMap<Ref<PackageVO>>& packages)
        : BaseObject("ui.WeaponEquipView", true, true), weapon_(weapon), packages_(packages) {}

    Ref<TextField> txtName;
    Ref<TextTab> packageRadio;
    Ref<TextButton> btnOk, btnCancel;
    RECORD(WeaponEquipView, (BaseObject), (txtName, packageRadio, btnOk, btnCancel))

protected:
    void built() override;

private:
    void onOk();
    void onCancel();

    Ref<WeaponVO> weapon_;
    HashMap<Ref<PackageVO>> packages_;
};

} // namespace qm
