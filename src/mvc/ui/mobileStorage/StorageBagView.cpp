/*
 * Shows the weapons of the package chosen by tab. initData stores the packages and selects the
 * first tab; refresh, which also runs when a tab is selected, fills the six boxes and reports the
 * package's number.
 */
#include "mvc/ui/mobileStorage/StorageBagView.h"

#include "mvc/events/WarehouseEvent.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PackageVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/TextTab.h"

namespace qm {

RECORD_TABLE(StorageBagView)

void StorageBagView::built() {
    bagTab->setLabels({"1", "2", "3", "4", "5"});
    bagTab->selectedHandler = bind(this, &StorageBagView::refresh);
    for (const Ref<PicContainer>& box : {weapon0, weapon1, weapon2, grenade0, grenade1, grenade2}) {
        box->fitToBg = box->keepScale = true;
        box->setGap(24);
    }
}

void StorageBagView::initData(const HashMap<Ref<PackageVO>>& packages) {
    packages_ = packages;
    bagTab->setSelectedIndex(0);
    // Called directly, so new packages appear even if the first tab was selected before.
    refresh();
}

void StorageBagView::refresh() {
    const Ref<PackageVO> package = packages_.getValueAtIndex(bagTab->index());
    // A missing or expired package hides all six boxes and clears their pictures and names.
    const bool open = package && !package->isTimeout();
    // The pointer to a member picks the slot. An empty slot in an open package keeps its box
    // visible, but without picture or name.
    auto show = [&](const Ref<PicContainer>& box, Ref<WeaponVO> PackageVO::* slot) {
        const Ref<WeaponVO> weapon = open ? (*package).*slot : Ref<WeaponVO>();
        box->setVisible(open);
        if (weapon) box->setUrl(weapon->smallUrl(), weapon->smallUrl_backup());
        else box->clear();
        if (const auto name = box->getChildTextFieldInstance("txtName"))
            name->setText(weapon ? weapon->displayName() : "");
    };
    show(weapon0, &PackageVO::primaryWeapon);
    show(weapon1, &PackageVO::secondaryWeapon);
    show(weapon2, &PackageVO::meleeWeapon);
    show(grenade0, &PackageVO::grenade);
    show(grenade1, &PackageVO::flashBomb);
    show(grenade2, &PackageVO::somkeBomb);
    // Tabs count from 0 and packages from 1, so tab 0 reports 1. This is sent for a missing or
    // expired package too.
    dispatchEvent(make<WarehouseEvent>(WarehouseEvent::RESET_INDEX, nullptr, true, false, bagTab->index() + 1));
}

} // namespace qm
