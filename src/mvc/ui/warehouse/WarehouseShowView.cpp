/*
 * Fills a panel with two pages: one weapon package at a time, or the character and his adornments.
 * The maps given to `setPackages` and `setRoles` are kept, and `refresh` draws from them again, so
 * changes made to them in place become visible. What the player chooses is sent on as a
 * `WarehouseEvent`. `built` has to run before the setters, since it makes the spare knife and
 * connects the tabs and the list of characters.
 */
#include "mvc/ui/warehouse/WarehouseShowView.h"

#include "config/LanManager.h"
#include "constants/CommodityConstants.h"
#include "constants/CommodityTypeConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/WarehouseEvent.h"
#include "mvc/ui/common/components/DropList2.h"
#include "mvc/ui/warehouse/BombPackageItem.h"
#include "mvc/ui/warehouse/WareHouseFashionItem.h"
#include "mvc/ui/warehouse/WareHouseRoleView.h"
#include "mvc/ui/warehouse/WeaponPackageItem.h"
#include "mvc/vo/commodity/EquipmentVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/BaseList.h"
#include "uikit/component/TextButton.h"
#include "uikit/component/TextTab.h"
#include "util/DateUtil.h"
#include "zgamenet/logicServerData/Goods.h"

namespace qm {

RECORD_TABLE(WarehouseShowView)

namespace {

// The values are indexes of `tab0`, so their order must match the labels set in `built`.
enum Page { PACKAGES, ROLE };

/// A place for an adornment: the label that it shows while empty, and the type of adornment that fits.
struct Place {
    const char* label;
    int32_t type;
};
// Each entry makes one row of `fsList`: `built` takes the length of the list from here, and
// `updataFashion` fills a row by its type.
constexpr Place places[] = {{"storeTypeFashion6", CommodityTypeConstants::BACKPACK}};

// A knife made here rather than taken from the player's goods. Its id also makes
// `WeaponPackageItem` hide the button for removing it.
Ref<WeaponVO> everybodysKnife() {
    const auto knife = make<WeaponInfo>();
    knife->id = PropIDConstants::QM_KNIFE;
    knife->njd = 1000;
    knife->et = -1;
    return WeaponVO::getData(knife);
}

} // namespace

void WarehouseShowView::built() {
    BaseObject::built();
    knife_ = everybodysKnife();
    tab0->setLabels({text("package"), text("jiaose")});
    tab0->selectedHandler = bind(this, &WarehouseShowView::onPage);
    tab0->setIndex(PACKAGES);
    std::vector<std::string> numbers;
    // Labels count from 1 but indexes from 0: the tab labelled 3 shows the package at index 2.
    for (size_t i = 1; i <= tab1->btnArr().size(); ++i) numbers.push_back(toText(i));
    tab1->setLabels(numbers);
    tab1->selectedHandler = bind(this, &WarehouseShowView::showPackage);
    btnExpand->setLabel(text("expand_package"));
    btnExpand->setVisible(false);
    // The tab is read at the moment of the click. Events number packages from 1, so index 2 is
    // sent as 3.
    btnExpand->clickHandler = guarded(this, [this] {
        dispatchEvent(make<WarehouseEvent>(WarehouseEvent::KC_PACK, nullptr, true, false, tab1->index() + 1));
    });

    weapon0->setLabel(text("zhu_w"));
    weapon1->setLabel(text("fu_w"));
    weapon2->setLabel(text("knife_w"));
    int32_t index = 0;
    for (const auto& [slot, label] : {std::pair(bomb0, "grenade_w"), {bomb1, "flash_w"}, {bomb2, "smoke_w"}}) {
        slot->index = index++;
        slot->setLabel(text(label));
    }

    fsList->setRenderClass(RenderClass::of<WareHouseFashionItem>());
    fsList->setLength(static_cast<int>(std::size(places)));
    for (size_t i = 0; i < std::size(places); ++i)
        fsList->items.at(i).as<WareHouseFashionItem>()->init(text(places[i].label), places[i].type);
    btnRole->selectedHandler = bind(this, &WarehouseShowView::onRole);
}

void WarehouseShowView::onPage(int page) {
    packageView->setVisible(page == PACKAGES);
    roleView->setVisible(page == ROLE);
    if (page == ROLE) roleView->continueRender();
    else roleView->stopRender();
}

// Stays on the package chosen in `tab1`, whereas `setPackages` goes back to the first.
void WarehouseShowView::refresh() {
    showPackage(tab1->index());
    updataRole();
    updataFashion();
}

// --- Packages ----------------------------------------------------------------------------------------------------

void WarehouseShowView::setPackages(const HashMap<Ref<PackageVO>>& packages) {
    packages_ = packages;
    tab1->setSelectedIndex(0);
    showPackage(0);
}

void WarehouseShowView::resetPack(int index) { showPackage(index); }

// Draws the package at `index`, counted from 0. One that has timed out shows its state and the
// expand button in place of the six slots.
void WarehouseShowView::showPackage(int index) {
    const Ref<PackageVO> package = packages_.getValueAtIndex(index);
    // Without a package for this index the former contents stay and no event is sent.
    if (!package) return;
    const bool closed = package->isTimeout();
    // -1 means that there is no time to show. The text also stays empty if an unexpired package
    // reports 0 or less.
    const double left = closed ? -1 : package->getLastTime();
    txtLastTime->setText(left > 0 ? lang("lastTime", DateUtil::timeToLastDate(left)) : "");
    txtClosed->setText(text(package->isOpen ? "p_t_o" : "pk_unenable"));
    txtClosed->setVisible(closed);
    btnExpand->setVisible(closed);
    bombBg->setVisible(!closed);
    const Ref<BaseObject> slots[] = {weapon0, weapon1, weapon2, bomb0, bomb1, bomb2};
    for (const Ref<BaseObject>& slot : slots) slot->setVisible(!closed);
    // The slots of a closed package are hidden, so they may keep their old contents until a
    // package in use is drawn.
    if (!closed) {
        weapon0->show(package->primaryWeapon);
        weapon1->show(package->secondaryWeapon);
        weapon2->show(package->meleeWeapon ? package->meleeWeapon : knife_);
        bomb0->show(package->grenade);
        bomb1->show(package->flashBomb);
        bomb2->show(package->somkeBomb);
    }
    // Sent on every drawing, also from `refresh` and `resetPack`, and not just when the player
    // picks a tab. Index 0 goes out as 1.
    dispatchEvent(make<WarehouseEvent>(WarehouseEvent::RESET_INDEX, nullptr, true, false, index + 1));
}

void WarehouseShowView::setHasBombPackage(bool has) {
    hasBombPackage_ = has;
    for (const Ref<BombPackageItem>& slot : {bomb0, bomb1, bomb2}) slot->setHasBombPackage(has);
}

// --- The character -----------------------------------------------------------------------------------------------

void WarehouseShowView::setRoles(const HashMap<Ref<CommodityVO>>& roles) {
    roles_ = roles;
    updataRole();
    updataFashion();
}

/// Fills the list of characters and selects the present one there, without asking the server to equip him.
void WarehouseShowView::updataRole() {
    // `onRole` looks up the chosen index in this vector, so its order must stay that of the names
    // in the drop list.
    characters_.clear();
    Ref<CommodityVO> everybodys;
    for (const Ref<CommodityVO>& item : roles_.getArray()) {
        if (!CommodityVO::isRole(item->type)) continue;
        // The character with this id is listed without a check of his expiry, and last. For
        // example, A, `QM_ROLE`, an expired B and C give the list A, C, `QM_ROLE`.
        if (item->id == PropIDConstants::QM_ROLE) everybodys = item;
        else if (!item->isExpired()) characters_.push_back(item);
    }
    if (everybodys) characters_.push_back(everybodys);
    if (characters_.empty()) return;

    std::vector<std::string> names;
    int present = 0;
    for (const Ref<CommodityVO>& character : characters_) {
        // The number of names so far is the index that this character gets. If nobody matches
        // `rid`, `present` stays 0 and the first is selected.
        if (character->id == QMGameEngine::s().chaPlayer->rid) present = static_cast<int>(names.size());
        names.push_back(character->displayName());
    }
    // Should setting the index call `onRole`, the flag makes it return before it changes the view
    // or sends `EQUIP_ROLE_CLICK`.
    filling_ = true;
    btnRole->setDataProvider(List<std::string>::of(names));
    btnRole->setIndex(present);
    filling_ = false;
    roleView->changeWarehouseRole();
}

void WarehouseShowView::onRole(int index) {
    const Ref<CommodityVO> character = characters_.at(static_cast<size_t>(index));
    if (filling_) return;
    roleView->changeRole(character->id);
    dispatchEvent(make<WarehouseEvent>(WarehouseEvent::EQUIP_ROLE_CLICK, character, true));
}

void WarehouseShowView::updataFashion() {
    // `roles_` mixes characters with adornments, so the worn ones are picked out by type and use.
    // `roleView` gets all their ids, even those whose type has no row in `fsList`.
    std::vector<Ref<EquipmentVO>> worn;
    std::vector<int32_t> ids;
    for (const Ref<CommodityVO>& item : roles_.getArray())
        if (CommodityVO::isAdornment(item->type) && item->isInUse()) {
            worn.push_back(item.as<EquipmentVO>());
            ids.push_back(item->id);
        }
    roleView->updataFashion(ids);
    for (const Ref<BaseObject>& row : fsList->items) {
        const auto slot = row.as<WareHouseFashionItem>();
        // Rows are matched by type, not by position. If two worn adornments share a type, the
        // first is shown. A row without a match is emptied, so nothing that was taken off remains.
        const auto item = std::ranges::find(worn, slot->type(), [](const auto& adornment) { return adornment->type; });
        if (item != worn.end()) slot->addFashion(*item);
        else slot->removeFashion();
    }
}

} // namespace qm
