/*
 * Passes data and updates on to the two halves of the storage screen, the goods list and the
 * package panel. New data reaches both through init, and refreshCurPage wraps init to keep the
 * scroll position. A change of money or a repaired weapon concerns the goods list alone.
 */
#include "mvc/ui/mobileStorage/StorageView.h"

#include "mvc/ui/mobileStorage/StorageBagView.h"
#include "mvc/ui/mobileStorage/StorageListView.h"
#include "uikit/component/ScrollList.h"

namespace qm {

RECORD_TABLE(StorageView)

void StorageView::init(const HashMap<Ref<WeaponVO>>& weapons, const HashMap<Ref<PropsVO>>& props,
                       const HashMap<Ref<PropsVO>>& materials, const HashMap<Ref<CommodityVO>>& equipments,
                       const HashMap<Ref<PackageVO>>& packages, bool) {
    storageListView->initData(weapons, props, materials, equipments);
    storageBagView->initData(packages);
}

void StorageView::refreshCurPage(const HashMap<Ref<WeaponVO>>& weapons, const HashMap<Ref<PropsVO>>& props,
                                 const HashMap<Ref<PropsVO>>& materials, const HashMap<Ref<CommodityVO>>& equipments,
                                 const HashMap<Ref<PackageVO>>& packages, bool first, bool) {
    // Read this before init, which hands the scroll list new data, and put it back afterwards;
    // otherwise the player could lose his place.
    const int offset = storageListView->storeListContainer->offset();
    init(weapons, props, materials, equipments, packages, first);
    storageListView->storeListContainer->setOffset(offset);
}

void StorageView::refresh(bool) {
    storageListView->refresh();
    storageBagView->refresh();
}
void StorageView::updateMoney() { storageListView->showMoney(); }
void StorageView::fixUpdate(const Ref<WeaponVO>&) { storageListView->refresh(); }

} // namespace qm
