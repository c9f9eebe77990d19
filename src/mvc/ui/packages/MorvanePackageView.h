#pragma once
#include "mvc/ui/packages/IPackageView.h"
#include "uikit/component/BaseObject.h"

class DisplayObject;

namespace qm {

class BombItem;
class PicContainer;
class TextButton;
class TextTab;

/// Shows the player's weapon packages, one weapon at a time, beside the room screen and in the match screens. With
/// `inWarehouse`, which no screen sets, the view also has buttons that change the package.
class MorvanePackageView : public BaseObject, public IPackageView {
public:
    MorvanePackageView() : BaseObject("ui.morvane.PackagePanel", true, true) {}

    void destroy() override;
    /// Shows the first package's primary weapon. If the first package is selected already, the view keeps showing old
    /// data until `refresh` is called.
    void initData(const HashMap<Ref<PackageVO>>& packages) override;
    void updateButton(bool) override {}
    void updateDurable(const List<Ref<WeaponVO>>&) override {}
    void refresh();
    void showBtn();

    bool inWarehouse = false;

    Ref<TextTab> weaponTab, packageTab;
    Ref<PicContainer> weaponContainer, flag;
    Ref<TextField> txtName, txtDuring;
    Ref<Sprite> iconTimeout;
    Ref<TextButton> btnExpand, btnRemove;
    Ref<BombItem> bombItem;
    RECORD(MorvanePackageView, (BaseObject),
           (weaponTab, packageTab, weaponContainer, flag, txtName, txtDuring, iconTimeout, btnExpand, btnRemove,
            bombItem))

protected:
    void built() override;

private:
    void onPackage(int index);
    void showSlot(int slot);
    void showBombs();
    void showWeapon(bool forever);
    void onExpand();
    void onRemove();

    HashMap<Ref<PackageVO>> packages_;
    Ref<PackageVO> package_;
    Ref<WeaponVO> weapon_, knife_; // the weapon shown; the knife shown for packages that have none
    Ref<DisplayObject> overlay_;
};

} // namespace qm
