/*
 * Lets the player choose how long or how many, and shows the price of that choice. The chosen
 * index links the parts: the list sets it, the price is found by it, and the BUY event carries it.
 */
#include "mvc/ui/store/buying/BuyPanel2.h"

#include "config/LanManager.h"
#include "mvc/events/StoreEvent.h"
#include "mvc/ui/common/components/DropList2.h"
#include "mvc/ui/store/buying/Choices.h"
#include "mvc/vo/commodity/CommodityVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/TextButton.h"

namespace qm {

RECORD_TABLE(BuyPanel2)

void BuyPanel2::built() {
    BaseObject::built();
    const int32_t kind = goods_->type;
    // Picks only the caption above the list, a time or a number; Choices fills the list itself.
    const bool lasts = CommodityVO::isWeapon(kind) || CommodityVO::isRole(kind) || CommodityVO::isEquipment(kind);
    btnCancel->setLabel(text("cancel"));
    // Another value of `type_` would leave the button's label alone, while the title falls back to
    // that for buying.
    if (type_ == BUY) btnOk->setLabel(text("goumai"));
    if (type_ == RENEW) btnOk->setLabel(text("xufei"));
    txtTitle->setText(text(type_ == RENEW ? "xufei" : "goumai"));
    itemIcon->fitToBg = itemIcon->keepScale = true;
    itemIcon->setUrl(goods_->smallUrl(), goods_->smallUrl_backup());
    txtNumT->setText(text(lasts ? "useTime" : "buyTimes"));
    txtCostT->setText(text("price1"));
    txtNameT->setText(text("goodsName"));
    txtName->setText(text(goods_->name));
    btnOk->clickHandler = bind(this, &BuyPanel2::onOk);
    btnCancel->clickHandler = bind(this, &BuyPanel2::onCancel);
    dropNum->setDirect(DropList2::DIRECTION_DOWN);
    dropNum->selectedHandler = bind(this, &BuyPanel2::onChoice);
    Choices::countsOrDurations(*dropNum, *goods_, original_);
    // Sets the index and the price for the first entry, so that the panel shows a price before the
    // player has chosen anything.
    onChoice(0);
}

void BuyPanel2::dispose() {
    leaveParent();
    destroy();
}

void BuyPanel2::onChoice(int index) {
    index_ = index;
    txtCost->setText(Choices::price(*goods_, index, original_));
}

void BuyPanel2::onOk() {
    const auto event = make<StoreEvent>(StoreEvent::BUY, true, false, goods_, index_);
    // Tells the receiver which price list the player saw; the index alone doesn't say whether it
    // means the regular one.
    event->original = original_;
    dispatchEvent(event);
}
void BuyPanel2::onCancel() { dispatchEvent(make<StoreEvent>(StoreEvent::CANCEL, true)); }

} // namespace qm
