#pragma once
#include "platform/data/HashMap.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class BaseList;
class BombPackageItem;
class CommodityVO;
class DropList2;
class PackageVO;
class TextButton;
class TextTab;
class WareHouseRoleView;
class WeaponPackageItem;
class WeaponVO;

/// What the player takes into battles: his weapon packages, one at a time, or his character and its adornments.
class WarehouseShowView : public BaseObject {
public:
    explicit WarehouseShowView(const Skin& skin) : BaseObject(skin, true, true, 2) {}

    /// Sets the weapon packages and shows the first one.
    void setPackages(const HashMap<Ref<PackageVO>>& packages);
    /// `roles`: characters, infected characters, and what they wear.
    void setRoles(const HashMap<Ref<CommodityVO>>& roles);
    void refresh(); // called when packages or characters have changed in place
    void resetPack(int index);

    /// Whether the player has the bag with which a package holds one throwable of each kind.
    bool hasBombPackage() const { return hasBombPackage_; }
    void setHasBombPackage(bool has);

    Ref<TextTab> tab0, tab1; // choice of the page, choice of the weapon package
    Ref<Sprite> packageView, bombBg;
    Ref<WareHouseRoleView> roleView;
    Ref<WeaponPackageItem> weapon0, weapon1, weapon2; // primary, secondary, melee
    Ref<BombPackageItem> bomb0, bomb1, bomb2;         // grenade, flashbang, smoke grenade
    Ref<TextButton> btnExpand;
    Ref<TextField> txtLastTime, txtClosed;
    Ref<DropList2> btnRole;
    Ref<BaseList> fsList; // adornments
    RECORD(WarehouseShowView, (BaseObject),
           (tab0, tab1, packageView, bombBg, roleView, weapon0, weapon1, weapon2, bomb0, bomb1, bomb2, btnExpand,
            txtLastTime, txtClosed, btnRole, fsList))

protected:
    void built() override;

private:
    void onPage(int page);
    void showPackage(int index);
    void updataRole();
    void updataFashion();
    void onRole(int index);

    HashMap<Ref<PackageVO>> packages_;
    HashMap<Ref<CommodityVO>> roles_;
    std::vector<Ref<CommodityVO>> characters_; // to choose from
    Ref<WeaponVO> knife_;                      // shown in packages without a knife
    bool filling_ = false;                     // true while `updataRole`, and not the player, selects the character
    bool hasBombPackage_ = false;
};

} // namespace qm
