#include "mvc/ui/mobileStore/MobileStoreView.h"

#include "mvc/ui/mobileStore/StoreListView.h"
#include "mvc/ui/mobileStore/StoreShowView.h"
#include "uikit/component/TextTab.h"

namespace qm {

RECORD_TABLE(MobileStoreView)

void MobileStoreView::built() { addEventListener("mouseUp", bind(this, &MobileStoreView::onRelease)); }

void MobileStoreView::initData(const HashMap<Ref<WeaponVO>>& weapons, const HashMap<Ref<PropsVO>>& props,
                               const HashMap<Ref<PropsVO>>& materials, const HashMap<Ref<CharacterVO>>& characters,
                               const HashMap<Ref<EvilVO>>& evils, const HashMap<Ref<EquipmentVO>>& equipments,
                               const Ref<LmtPrpsIf>& limitProps) {
    storeListView->initData(weapons, props, materials, characters, evils, equipments, limitProps);
}

void MobileStoreView::updateMoney() { storeListView->showMoney(); }
void MobileStoreView::setShowGoods(const Ref<CommodityVO>& commodity) { storeShowView->setGoods(commodity); }

/// Closes the drop-down whenever the pointer is released. The button under the pointer still gets the click that
/// follows: a button of the drop-down sets its filter, though hidden by then, and a button of `secondTab` opens the
/// drop-down again.
void MobileStoreView::onRelease() {
    storeListView->thirdTab->setVisible(false);
    storeListView->secondTab->setSelectedIndex(-1);
}

} // namespace qm
