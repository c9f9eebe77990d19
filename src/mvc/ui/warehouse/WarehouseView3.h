#pragma once
#include "mvc/ui/warehouse/IInventoryView.h"

namespace qm {

/// The warehouse of the desktop lobby. It isn't shown yet.
class WarehouseView3 : public IInventoryView {
public:
    void init(const HashMap<Ref<WeaponVO>>&, const HashMap<Ref<PropsVO>>&, const HashMap<Ref<PropsVO>>&,
              const HashMap<Ref<CommodityVO>>&, const HashMap<Ref<PackageVO>>&, bool) override {}
    void refreshCurPage(const HashMap<Ref<WeaponVO>>&, const HashMap<Ref<PropsVO>>&, const HashMap<Ref<PropsVO>>&,
                        const HashMap<Ref<CommodityVO>>&, const HashMap<Ref<PackageVO>>&, bool, bool) override {}
    void refresh(bool) override {}
    void updateMoney() override {}
    void fixUpdate(const Ref<WeaponVO>&) override {}
    void releaseUpdate(const Ref<WeaponVO>&) override {}
    void equipUpdate(const Ref<WeaponVO>&, const Ref<WeaponVO>&) override {}
    void renewUpdate() override {}

    // What the storage of the mobile lobby lacks.
    virtual void resetWsSize(int32_t /*weapons*/, int32_t /*props*/, int32_t /*materials*/) {}
    virtual void resetPack(int32_t /*package, from 0*/) {}
    virtual void useUpdate(const Ref<PropsVO>&) {}
    virtual void levelupWeapon() {}

    struct List {
        Ref<BaseObject> btnExpand;
    } warehouse;
};

} // namespace qm
