#pragma once
#include "platform/data/HashMap.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class CommodityVO;
class PackageVO;
class PropsVO;
class WeaponVO;

/// The functions that `WarehouseMediator` calls on all its screens: the mobile lobby's storage, the desktop lobby's
/// warehouse and the renewal list.
class IInventoryView : public BaseObject {
public:
    using BaseObject::BaseObject;

    virtual void init(const HashMap<Ref<WeaponVO>>& weapons, const HashMap<Ref<PropsVO>>& props,
                      const HashMap<Ref<PropsVO>>& materials, const HashMap<Ref<CommodityVO>>& equipments,
                      const HashMap<Ref<PackageVO>>& packages, bool first) = 0;
    /// Does the same as `init`, but keeps the list's position.
    virtual void refreshCurPage(const HashMap<Ref<WeaponVO>>& weapons, const HashMap<Ref<PropsVO>>& props,
                                const HashMap<Ref<PropsVO>>& materials, const HashMap<Ref<CommodityVO>>& equipments,
                                const HashMap<Ref<PackageVO>>& packages, bool first, bool hasBombPackage) = 0;

    // --- After items have changed in place -----------------------------------------------------------------------
    virtual void refresh(bool hasBombPackage) = 0;
    virtual void updateMoney() = 0;
    virtual void fixUpdate(const Ref<WeaponVO>& weapon) = 0; // null: all weapons
    virtual void releaseUpdate(const Ref<WeaponVO>& weapon) = 0;
    virtual void equipUpdate(const Ref<WeaponVO>& weapon, const Ref<WeaponVO>& previous) = 0;
    virtual void renewUpdate() = 0;

protected:
    using BaseObject::init;
};

} // namespace qm
