/*
 * Shows one commodity in the store's list, with its picture, name and price, and reacts to the
 * pointer. The list supplies goods through setUserData. The buy button sends a BUY event, while a
 * click on the row shows the goods in the detail panel by way of StoreListView. Whether regular
 * prices apply is read from the shared StoreItem3, which StoreListView sets before it fills the
 * rows.
 */
#include "mvc/ui/mobileStore/StoreListItemView.h"

#include "config/LanManager.h"
#include "mvc/events/mobile/MobileStoreEvent.h"
#include "mvc/ui/mobileMain/DiscountPriceMobile.h"
#include "mvc/ui/mobileStore/StoreListView.h"
#include "mvc/ui/store/StoreItem3.h"
#include "mvc/vo/commodity/Price.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/TextButton.h"

namespace qm {

RECORD_TABLE(StoreListItemView)

void StoreListItemView::built() {
    itemPic->setSize(400, 180);
    buyButton->setLabel(lang("goumai"));
    buyButton->clickHandler = bind(this, &StoreListItemView::onBuy);
    addEventListener("click", bind(this, &StoreListItemView::onTouch));
    addEventListener("rollOver", bind(this, &StoreListItemView::onOver));
    addEventListener("rollOut", bind(this, &StoreListItemView::onOut));
}

void StoreListItemView::setUserData(const Value& commodity) {
    BaseObject::setUserData(commodity);
    commodity_ = commodity.as<CommodityVO>();
    // Without goods the old picture and texts stay, but commodity_ is null by now, so onBuy does
    // nothing.
    if (!commodity_) return;
    itemPic->setUrl(commodity_->smallUrl(), commodity_->smallUrl_backup());
    itemName->setText(commodity_->displayName());
    showPrice(*commodity_);
}

void StoreListItemView::showPrice(const CommodityVO& goods) {
    auto first = [&](const std::vector<std::string>& durations) { return durations.empty() ? "" : durations.front(); };
    const bool original = StoreItem3::s().original, counted = dynamic_cast<const PropsVO*>(&goods);
    // Index 0 is the first duration or count, so the row quotes the price of the first choice in
    // the buy panel.
    const Price price = Price::of(goods, 0, original);
    const int32_t amount = toInt32(price.amount);
    const std::string regular = first(goods.originalDurationDescription());
    // Regular prices have no former price to compare with, hence the 0. Counted props get no
    // duration text.
    if (original) return itemPrice->setPrice(amount, price.currency, 0, counted ? "" : regular);
    const int32_t former = goods.limitDiscount();
    // A former price counts only if it isn't below the current one: with an amount of 80, a former
    // 100 is passed on, but a former 60 becomes 0.
    itemPrice->setPrice(amount, price.currency, former >= amount ? former : 0,
                        counted ? "" : first(goods.durationDescription()), regular);
}

void StoreListItemView::onBuy() {
    if (!commodity_) return;
    Ref<MobileStoreEvent> event = make<MobileStoreEvent>(MobileStoreEvent::BUY, true, false, commodity_);
    // The event carries the price mode, so that the purchase can follow the price the row showed.
    event->original = StoreItem3::s().original;
    dispatchEvent(event);
}

void StoreListItemView::onTouch() {
    // The goods are forwarded only if the row's direct parent is a StoreListView; under another
    // parent the click has no effect.
    if (auto list = parentObject.lock().as<mobile::StoreListView>()) list->setShowGoods(commodity_);
}
void StoreListItemView::onOver() { itemBg->show(2); }
void StoreListItemView::onOut() { itemBg->show(1); }

} // namespace qm
