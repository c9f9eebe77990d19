#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class Button;
class PicContainer;
class WeaponVO;

/// The slot of a weapon package for a gun or a knife.
class WeaponPackageItem : public BaseObject {
public:
    explicit WeaponPackageItem(const Skin& skin) : BaseObject(skin, true, true) {}

    void setLabel(const std::string& label) const; // shown while the place is empty
    void show(const Ref<WeaponVO>& weapon);

    Ref<PicContainer> img, imgBg;
    Ref<TextField> txtSlot, txtName, txtDuring;
    Ref<Button> btnFix, btnRemove;
    Ref<Sprite> iconTimeout, emptyMc;
    RECORD(WeaponPackageItem, (BaseObject),
           (img, imgBg, txtSlot, txtName, txtDuring, btnFix, btnRemove, iconTimeout, emptyMc))

protected:
    void built() override;

private:
    void want(const char* event);
    Ref<WeaponVO> weapon_;
};

} // namespace qm
