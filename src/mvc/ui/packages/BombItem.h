#pragma once
#include "uikit/component/BaseObject.h"

#include <array>

class DisplayObject;

namespace qm {

class PicContainer;
class WeaponVO;

/// The three throwables of a package side by side.
class BombItem : public BaseObject {
public:
    explicit BombItem(const Skin& skin) : BaseObject(skin, true, true) {}
    /// Shows grenade, flashbang and smoke grenade. Expired ones have a mark, and in the warehouse also a stamp
    /// "expired" on their picture.
    void showBombs(const std::array<Ref<WeaponVO>, 3>& bombs, bool inWarehouse);

    Ref<PicContainer> pic0, pic1, pic2;
    Ref<TextField> txtName0, txtName1, txtName2;
    Ref<Sprite> iconTimeout0, iconTimeout1, iconTimeout2;
    RECORD(BombItem, (BaseObject),
           (pic0, pic1, pic2, txtName0, txtName1, txtName2, iconTimeout0, iconTimeout1, iconTimeout2))

protected:
    void built() override;

private:
    std::array<Ref<DisplayObject>, 3> overlays_; // made when first needed
};

} // namespace qm
