#pragma once
#include "mvc/ui/warehouse/IInventoryView.h"

namespace qm {

class WarehouseListView;
class WarehouseShowView;

/// The warehouse of the desktop lobby: on the left the packages or the character, on the right the goods.
class WarehouseView3 : public IInventoryView {
public:
    WarehouseView3() : IInventoryView("ui.WarehouseView2", true, true) {}

    void init(const HashMap<Ref<WeaponVO>>& weapons, const HashMap<Ref<PropsVO>>& props,
              const HashMap<Ref<PropsVO>>& materials, const HashMap<Ref<CommodityVO>>& equipments,
              const HashMap<Ref<PackageVO>>& packages, bool first) override;
    void refreshCurPage(const HashMap<Ref<WeaponVO>>& weapons, const HashMap<Ref<PropsVO>>& props,
                        const HashMap<Ref<PropsVO>>& materials, const HashMap<Ref<CommodityVO>>& equipments,
                        const HashMap<Ref<PackageVO>>& packages, bool first, bool hasBombPackage) override;
    void refresh(bool hasBombPackage) override;
    void updateMoney() override;
    void fixUpdate(const Ref<WeaponVO>&) override { redraw(); }
    void releaseUpdate(const Ref<WeaponVO>&) override { redraw(); }
    void equipUpdate(const Ref<WeaponVO>&, const Ref<WeaponVO>&) override { redraw(); }
    void renewUpdate() override { redraw(); }

    // --- What the storage of the mobile lobby lacks --------------------------------------------------------------
    void showLeft() {}
    /// Shows the number of slots. `lock`: state of the warehouse's lock. If it is 0 (no password set yet), an arrow
    /// points at the lock's button.
    void showRight(int32_t weaponSize, int32_t propSize, int32_t materialSize, int32_t lock);
    virtual void resetWsSize(int32_t weaponSize, int32_t propSize, int32_t materialSize);
    virtual void resetPack(int32_t package); // from 0
    virtual void useUpdate(const Ref<PropsVO>&) { redraw(); }
    virtual void levelupWeapon();
    void equip(const Ref<CommodityVO>&) { redraw(); }
    void reneUpdate(const Ref<WeaponVO>&) { redraw(); }
    void reneRoleUpdate(const Ref<CommodityVO>&) { redraw(); }
    void reneEvilRoleUpdate(const Ref<CommodityVO>&) { redraw(); }
    void refreshBuff() {}      // does nothing: the warehouse shows no buffs
    double getListPos() const; // 0 to 1
    void setListPos(double position);

    Ref<WarehouseShowView> show;
    Ref<WarehouseListView> warehouse;
    RECORD(WarehouseView3, (BaseObject), (show, warehouse))

private:
    void redraw();
};

} // namespace qm
