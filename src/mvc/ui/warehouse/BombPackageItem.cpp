/*
 * Shows a weapon slot with its weapon, or with a label while it is empty, and offers the bag for
 * sale where it is missing. `show` and `setHasBombPackage` each store one part of the state, and
 * `drawGround` combines both with the slot's `index`. The item changes no stock itself: it
 * announces a removal by an event and a purchase by a notification with a callback.
 */
#include "mvc/ui/warehouse/BombPackageItem.h"

#include "config/LanManager.h"
#include "mvc/events/GoodsEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/goods/GoodsLook.h"
#include "mvc/ui/tip/TextTips.h"
#include "mvc/ui/warehouse/WarehouseShowView.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/TextButton.h"
#include "uikit/data/FunctionObject.h"

namespace qm {

RECORD_TABLE(BombPackageItem)

void BombPackageItem::built() {
    BaseObject::built();
    img->fitToBg = img->keepScale = true;
    btnBuy->setLabel(text("goumai"));
    btnBuy->clickHandler = bind(this, &BombPackageItem::onBuy);
    btnRemove->clickHandler = guarded(this, [this] {
        if (weapon_) dispatchEvent(make<GoodsEvent>(GoodsEvent::RELEASE_CLICK, true, false, weapon_));
    });
    btnRemove->setTip(Ref<IToolTip>(&ChangeTip::instance()), text("removeWeapon"));
    // Starts in the empty state, so the remove button and the timeout icon are hidden until a
    // weapon is set.
    show({});
}

void BombPackageItem::setLabel(const std::string& label) const { txtSlot->setText(label); }

void BombPackageItem::show(const Ref<WeaponVO>& weapon) {
    // Stored first, since `drawGround` reads it at the end.
    weapon_ = weapon;
    if (weapon) {
        img->setUrl(weapon->smallUrl(), weapon->smallUrl_backup());
        txtName->setColour(GoodsLook::nameColour(*weapon));
    } else {
        img->clear();
    }
    txtName->setText(weapon ? weapon->displayName() : "");
    txtSlot->setVisible(!weapon);
    emptyMc->setVisible(!weapon);
    btnRemove->setVisible(static_cast<bool>(weapon));
    iconTimeout->setVisible(weapon && weapon->isExpired());
    drawGround();
}

void BombPackageItem::setHasBombPackage(bool has) {
    hasBombPackage_ = has;
    drawGround();
}

// Reads `index`, so a new index takes effect only with the next `show` or `setHasBombPackage`.
// Without the bag, slot 1 has the buy button even if it holds a weapon; slot 0 never has it.
void BombPackageItem::drawGround() {
    bg->show(weapon_ || hasBombPackage_ ? 1 : 2);
    btnBuy->setVisible(index > 0 && !hasBombPackage_);
}

void BombPackageItem::onBuy() {
    constexpr int32_t bag = 6003;
    // Repeats the button's condition, so a click that arrives after the bag is there orders
    // nothing.
    if (index <= 0 || hasBombPackage_) return;
    const FunctionObject bought(guarded(this, [this] {
        // The parent may be gone or of another class when the purchase is done; the warehouse is
        // refreshed either way.
        if (const auto panel = parentObject.lock().as<WarehouseShowView>()) panel->setHasBombPackage(true);
        sendNotification(Names::REFRESH_WAREHOUSE);
    }));
    sendNotification(Names::BUY_SOMETHING, Value::record({{"id", bag}, {"callback", bought}}));
}

} // namespace qm
