#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class Button;
class PicContainer;
class TextButton;
class WeaponVO;

/// The slot for one kind of throwables in a weapon package, which the player takes into battle. All slots but the first
/// require the bag for throwables, and offer to buy that bag.
class BombPackageItem : public BaseObject {
public:
    explicit BombPackageItem(const Skin& skin) : BaseObject(skin, true, true) {}

    int32_t index = 0;                             // 0 to 2
    void setLabel(const std::string& label) const; // shown while the place is empty
    void show(const Ref<WeaponVO>& weapon);
    void setHasBombPackage(bool has);

    Ref<PicContainer> img;
    Ref<TextField> txtSlot, txtName;
    Ref<Button> btnRemove;
    Ref<TextButton> btnBuy;
    Ref<Clip> bg; // frame 2: the slot is empty, and the player lacks the bag for several throwables
    Ref<Sprite> iconTimeout, emptyMc;
    RECORD(BombPackageItem, (BaseObject), (img, txtSlot, txtName, btnRemove, btnBuy, bg, iconTimeout, emptyMc))

protected:
    void built() override;

private:
    void drawGround();
    void onBuy();

    Ref<WeaponVO> weapon_;
    bool hasBombPackage_ = false;
};

} // namespace qm
