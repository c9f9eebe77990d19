/*
 * Fills a detail panel from one commodity and passes on a purchase of it. Everything goes through
 * `setGoods`, which stores the commodity and updates the picture, texts, bars and buy button
 * together; `built` calls it with null so that the panel starts empty. A click on the button then
 * sends an event with the stored commodity.
 */
#include "mvc/ui/mobileStore/StoreShowView.h"

#include "config/LanManager.h"
#include "mvc/events/mobile/MobileStoreEvent.h"
#include "mvc/ui/mobileStore/AttributeBar.h"
#include "mvc/ui/store/StoreItem3.h"
#include "mvc/vo/commodity/CommodityVO.h"
#include "mvc/vo/commodity/WeaponRatings.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"
#include "uikit/component/TextButton.h"

namespace qm::mobile {

RECORD_TABLE(StoreShowView)

void StoreShowView::built() {
    itemPic->setSize(400, 180);
    buyButton->setLabel(lang("goumai"));
    buyButton->clickHandler = bind(this, &StoreShowView::onBuy);
    setGoods({});
}

std::array<Ref<AttributeBar>, 5> StoreShowView::bars() const {
    return {attriHurt, attriMove, attriAccurate, attriSpeed, attirPenetrate};
}

void StoreShowView::setGoods(const Ref<CommodityVO>& commodity) {
    commodity_ = commodity;
    buyButton->setVisible(static_cast<bool>(commodity));
    if (commodity) {
        itemPic->setSize(560, 250);
        itemPic->setUrl(commodity->smallUrl(), commodity->smallUrl_backup());
    } else {
        itemPic->clear();
    }
    itemName->setText(commodity ? commodity->displayName() : "");
    itemDescribe->setText(commodity ? commodity->description() : "");
    showRatings();
}

// Fills the bars by position, not by their names: with three ratings the first three bars get
// label and value, and the last two are hidden. Ratings after the fifth have no bar.
void StoreShowView::showRatings() {
    const std::vector<WeaponRating> ratings = commodity_ ? weaponRatings(*commodity_) : std::vector<WeaponRating>();
    size_t next = 0;
    for (const Ref<AttributeBar>& bar : bars()) {
        bar->setVisible(next < ratings.size());
        if (bar->visible()) {
            bar->setName(ratings[next].label);
            bar->setValue(ratings[next].value);
        }
        ++next;
    }
}

void StoreShowView::onBuy() {
    if (!commodity_) return;
    Ref<MobileStoreEvent> event = make<MobileStoreEvent>(MobileStoreEvent::BUY, true, false, commodity_);
    event->original = StoreItem3::s().original;
    dispatchEvent(event);
}

} // namespace qm::mobile
