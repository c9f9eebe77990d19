/*
 * Shows one weapon of one package, picked by two rows of tabs: `packageTab` chooses the package
 * and `weaponTab` the slot in it. A change of package runs `refresh`, which looks up the package
 * and then calls `showSlot`; a change of slot runs `showSlot` alone. That sets `weapon_`, from
 * which the picture, texts and remove button are drawn, while the throwing slot is handed to
 * `bombItem`. Clicks on the buttons are only sent on as events.
 */
#include "mvc/ui/packages/MorvanePackageView.h"

#include "config/LanManager.h"
#include "config/PropConfig.h"
#include "constants/CommodityConstants.h"
#include "mvc/events/GoodsEvent.h"
#include "mvc/events/WarehouseEvent.h"
#include "mvc/ui/common/uiPicture.h"
#include "mvc/ui/packages/BombItem.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PackageVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/TextButton.h"
#include "uikit/component/TextTab.h"

namespace qm {

RECORD_TABLE(MorvanePackageView)

namespace {

// The values are tab indexes, so they must keep the order of the labels given to `weaponTab`.
enum Slot { PRIMARY, SECONDARY, MELEE, THROWING };

} // namespace

void MorvanePackageView::built() {
    BaseObject::built();
    weaponTab->setLabels({text("zhu_w"), text("fu_w"), text("knife_w"), text("bomb_w")});
    packageTab->setLabels({"1", "2", "3", "4", "5"});
    btnExpand->setLabel(text("expand_package"));
    btnRemove->setLabel(text("jiechu"));
    for (const Ref<DisplayObject>& part :
         std::initializer_list<Ref<DisplayObject>>{btnExpand, btnRemove, bombItem, iconTimeout})
        part->setVisible(false);
    weaponContainer->fitToBg = weaponContainer->keepScale = true;
    knife_ = PropConfig::instance().getWeapon(PropIDConstants::QM_KNIFE);
    weaponTab->selectedHandler = bind(this, &MorvanePackageView::showSlot);
    packageTab->selectedHandler = bind(this, &MorvanePackageView::onPackage);
    btnExpand->clickHandler = bind(this, &MorvanePackageView::onExpand);
    btnRemove->clickHandler = bind(this, &MorvanePackageView::onRemove);
}

void MorvanePackageView::destroy() {
    leaveParent();
    BaseObject::destroy();
}

// --- What it shows -----------------------------------------------------------------------------------------------

void MorvanePackageView::initData(const HashMap<Ref<PackageVO>>& packages) {
    // Must come first, as a change of `packageTab` leads to `refresh`, which reads `packages_`.
    packages_ = packages;
    packageTab->setIndex(0);
    weaponTab->setIndex(PRIMARY);
}

void MorvanePackageView::refresh() {
    // The lookup goes by position in the map, not by key, so it relies on the packages being in
    // tab order.
    package_ = packages_.getValueAtIndex(packageTab->index());
    showSlot(weaponTab->index());
    showBtn();
}

void MorvanePackageView::onPackage(int index) {
    refresh();
    // Tabs count from 0 and packages from 1: the third tab has index 2 and sends 3.
    dispatchEvent(make<WarehouseEvent>(WarehouseEvent::RESET_INDEX, nullptr, true, false, index + 1));
}

void MorvanePackageView::showSlot(int slot) {
    flag->clear();
    bombItem->setVisible(false);
    weapon_ = nullptr;
    if (package_ && slot == THROWING) return showBombs();
    if (package_ && slot == PRIMARY) weapon_ = package_->primaryWeapon;
    else if (package_ && slot == SECONDARY) weapon_ = package_->secondaryWeapon;
    else if (package_ && slot == MELEE) weapon_ = package_->meleeWeapon;
    // An empty melee slot shows the default knife, but only while the package is valid; an expired
    // one shows nothing there.
    if (!weapon_ && package_ && slot == MELEE && !package_->isTimeout()) weapon_ = knife_;
    showWeapon(slot == MELEE);
    showBtn();
}

void MorvanePackageView::showWeapon(bool forever) {
    iconTimeout->setVisible(weapon_ && weapon_->isExpired());
    if (!weapon_) {
        weaponContainer->clear();
        txtName->setText("");
        return txtDuring->setText("");
    }
    weaponContainer->setUrl(weapon_->smallUrl(), weapon_->smallUrl_backup());
    txtName->setText(weapon_->displayName());
    // A weapon with 80 of 100 left reads "80/100" after the label; the melee slot gets the text
    // for `forever` instead.
    txtDuring->setText(text("durable") +
                       (forever ? text("forever") : toText(weapon_->currDurable) + "/" + toText(weapon_->durability)));
    if (!inWarehouse || !weapon_->isExpired()) return;
    if (!overlay_) overlay_ = uiPicture("ui.warehouse.timeout");
    flag->addBmp(overlay_);
}

/// Shows the package's throwables, unless the package has expired.
void MorvanePackageView::showBombs() {
    // `weapon_` is null here, so this clears the single weapon's picture and texts, which would
    // otherwise remain beside the throwables.
    showWeapon(false);
    if (!package_->isTimeout()) {
        bombItem->setVisible(true);
        bombItem->showBombs({package_->grenade, package_->flashBomb, package_->somkeBomb}, inWarehouse);
        // The remove button acts on `weapon_`, so here it concerns the grenade and stays hidden if
        // there is none.
        weapon_ = package_->grenade;
    }
    showBtn();
}

// --- In the warehouse --------------------------------------------------------------------------------------------

void MorvanePackageView::showBtn() {
    btnExpand->setVisible(inWarehouse && package_ && package_->isTimeout());
    btnRemove->setVisible(inWarehouse && weapon_ && weapon_->id != PropIDConstants::QM_KNIFE);
}

void MorvanePackageView::onExpand() {
    dispatchEvent(make<WarehouseEvent>(WarehouseEvent::KC_PACK, nullptr, true, false, packageTab->index() + 1));
}
void MorvanePackageView::onRemove() {
    dispatchEvent(make<GoodsEvent>(GoodsEvent::RELEASE_CLICK, true, false, weapon_));
}

} // namespace qm
