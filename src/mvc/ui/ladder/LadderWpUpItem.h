/*
 * Declares a list entry that keeps no fields for its weapon or its selection: both are read back
 * from the base class's user data and from the marker.
 */
#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class PicContainer;
class WeaponVO;

/// One of the player's ladder weapons, to choose from.
class LadderWpUpItem : public BaseObject {
public:
    LadderWpUpItem() : BaseObject("ui.WeaponItem", true, true) {}
    void setUserData(const Value& weapon) override;
    Ref<WeaponVO> weapon() const;
    bool selected() const override;
    // Changes what `selected()` returns, since both use `iconSelected`.
    void setSelected(bool on) override;

    Ref<PicContainer> icon;
    Ref<Clip> iconSelected;
    Ref<TextField> txtName;
    RECORD(LadderWpUpItem, (BaseObject), (icon, iconSelected, txtName))

protected:
    void built() override;
};

} // namespace qm
