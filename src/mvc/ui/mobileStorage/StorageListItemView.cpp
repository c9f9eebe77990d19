/*
 * Shows one of the player's goods in a row and turns its buttons into events that carry the item.
 * setUserData stores the item and then derives the time left and the buttons from it. The item's
 * class, found by casting, decides what the buttons offer and which event a click sends.
 */
#include "mvc/ui/mobileStorage/StorageListItemView.h"

#include "config/LanManager.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/GoodsEvent.h"
#include "mvc/events/WarehouseEvent.h"
#include "mvc/vo/commodity/CharacterVO.h"
#include "mvc/vo/commodity/EquipmentVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/TextButton.h"
#include "util/DateUtil.h"

namespace qm {

RECORD_TABLE(StorageListItemView)

void StorageListItemView::built() {
    pic->setSize(400, 180);
    // This button gets no label here, as its label depends on the item; showButtons sets it.
    loadBtn->clickHandler = bind(this, &StorageListItemView::onLoad);
    unloadBtn->setLabel("卸下");
    unloadBtn->clickHandler = bind(this, &StorageListItemView::onUnload);
    renewBtn->setLabel("续费");
    renewBtn->setDisable(true);
    repairButton->setLabel(lang("fix"));
    repairButton->clickHandler = bind(this, &StorageListItemView::onRepair);
    destroyButton->setLabel(lang("cuihui"));
    destroyButton->clickHandler = bind(this, &StorageListItemView::onDestroy);
}

// --- Rows are used again for other goods: everything is set anew -------------------------------------------------

void StorageListItemView::setUserData(const Value& commodity) {
    BaseObject::setUserData(commodity);
    commodity_ = commodity.as<CommodityVO>();
    // showTime and showButtons use the item unchecked, so anything that isn't a commodity must
    // stop here.
    if (!commodity_) return;
    pic->setUrl(commodity_->smallUrl(), commodity_->smallUrl_backup());
    itemName->setText(commodity_->displayName());
    showTime();
    showButtons();
}

void StorageListItemView::showTime() {
    // An item with an end date of 0 gives a negative difference, so it shows no time, just like an
    // expired one.
    const double left = commodity_->endDate - QMGameEngine::getServerTime();
    itemRelayTime->setText(left > 0 ? lang("lastTime", DateUtil::timeToLastDate(left)) : "");
}

void StorageListItemView::showButtons() {
    const Ref<WeaponVO> weapon = commodity_.as<WeaponVO>();
    const Ref<CharacterVO> character = commodity_.as<CharacterVO>();
    // Without an end date above 0 an item never counts as expired, whatever remainDays returns.
    const bool expired = commodity_->endDate > 0 && commodity_->remainDays() == -1;
    const bool packed = weapon && weapon->packIndex >= 1;
    // Just one of these three buttons is visible: renew for an expired item, unload for a weapon
    // in a package, and load for the rest.
    renewBtn->setVisible(expired);
    unloadBtn->setVisible(!expired && packed);
    loadBtn->setVisible(!expired && !packed);
    // Weapons have their own label. For a character already in use only the label differs; the
    // button stays enabled.
    loadBtn->setLabel(weapon ? "装备" : character && character->equipState == 1 ? "已使用" : "使用");
    loadBtn->setDisable(!weapon && !character && !commodity_.as<EquipmentVO>()); // other goods can't be used from here
    // Only an unexpired, worn weapon can be repaired: 80 of 100 enables the button, 100 of 100
    // disables it.
    repairButton->setDisable(expired || !weapon || weapon->currDurable >= weapon->durability);
}

// --- What the player wants ---------------------------------------------------------------------------------------

void StorageListItemView::onLoad() {
    // Characters and equipment share one event. For other goods nothing is sent, which matches the
    // disabled button in showButtons.
    const char* event = commodity_.as<WeaponVO>() ? WarehouseEvent::EQUIP_WEAPON_CLICK
                        : commodity_.as<CharacterVO>() || commodity_.as<EquipmentVO>()
                            ? WarehouseEvent::EQUIP_ROLE_CLICK
                            : nullptr;
    if (event) dispatchEvent(make<WarehouseEvent>(event, commodity_, true));
}
void StorageListItemView::onUnload() {
    dispatchEvent(make<GoodsEvent>(GoodsEvent::RELEASE_CLICK, true, false, commodity_));
}
void StorageListItemView::onRepair() {
    dispatchEvent(make<GoodsEvent>(GoodsEvent::FIX_CLICK, true, false, commodity_));
}
// Only passes on the request; the row keeps showing the item until it is given new data.
void StorageListItemView::onDestroy() {
    dispatchEvent(make<WarehouseEvent>(WarehouseEvent::DESTROY_CLICK, commodity_, true));
}

} // namespace qm
