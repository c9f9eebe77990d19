/*
 * Declares the storage screen as an IInventoryView, so that code written for that interface can
 * drive it. Data comes in through init or refreshCurPage, and the smaller updates redraw what is
 * already there. Releasing, equipping and renewing all end in a full refresh of both halves,
 * whichever weapon they concern.
 */
#pragma once
#include "mvc/ui/warehouse/IInventoryView.h"

namespace qm {

class StorageBagView;
class StorageListView;

/// The storage: what the player owns, and his weapon packages.
class StorageView : public IInventoryView {
public:
    static constexpr std::string_view viewName = "StorageView";
    StorageView() : IInventoryView("ui.mobile.storageView", true, true) {}

    void init(const HashMap<Ref<WeaponVO>>& weapons, const HashMap<Ref<PropsVO>>& props,
              const HashMap<Ref<PropsVO>>& materials, const HashMap<Ref<CommodityVO>>& equipments,
              const HashMap<Ref<PackageVO>>& packages, bool first) override;
    void refreshCurPage(const HashMap<Ref<WeaponVO>>& weapons, const HashMap<Ref<PropsVO>>& props,
                        const HashMap<Ref<PropsVO>>& materials, const HashMap<Ref<CommodityVO>>& equipments,
                        const HashMap<Ref<PackageVO>>& packages, bool first, bool hasBombPackage) override;
    // The default argument lets the one-line updates below call refresh() plainly; the value has
    // no effect on what this screen redraws.
    void refresh(bool hasBombPackage = false) override;
    void updateMoney() override;
    void fixUpdate(const Ref<WeaponVO>& weapon) override;
    void releaseUpdate(const Ref<WeaponVO>&) override { refresh(); }
    void equipUpdate(const Ref<WeaponVO>&, const Ref<WeaponVO>&) override { refresh(); }
    void renewUpdate() override { refresh(); }
    void showRight(int32_t, int32_t, int32_t) {} // this screen doesn't show the warehouse's size

    Ref<StorageListView> storageListView;
    Ref<StorageBagView> storageBagView;
    RECORD(StorageView, (BaseObject), (storageListView, storageBagView))
};

} // namespace qm
