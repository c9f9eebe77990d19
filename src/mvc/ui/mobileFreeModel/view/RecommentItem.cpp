/*
 * Fills a shop tile from a `CommodityVO`. `setUserData` ignores null or data of another type and
 * leaves the tile as it was; otherwise it stores the goods, repaints the name and both pictures,
 * and ends with `showPrice`, which works out the figures for the `itemPrice` field.
 */
#include "mvc/ui/mobileFreeModel/view/RecommentItem.h"

#include "loading/LoadManager.h"
#include "mvc/ui/mobileMain/view/DiscountPriceMobile.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "platform/display/tree/Picture.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/PicContainer.h"

namespace qm {

RECORD_TABLE(RecommentItem)

namespace {
enum Currency { gold = 1, realMoney = 2, points = 3 };
}

void RecommentItem::built() {
    handCursor = true;
    for (const auto& picture : {itemPic, itemPicBg}) picture->setSize(448, 200);
}

Ref<CommodityVO> RecommentItem::commodity() const { return userData().as<CommodityVO>(); }

void RecommentItem::setUserData(const Value& data) {
    const Ref<CommodityVO> goods = data.as<CommodityVO>();
    if (!goods) return;
    BaseObject::setUserData(data);
    itemPic->clear();
    itemPic->setUrl(goods->smallUrl(), goods->smallUrl_backup());
    itemName->setText(goods->displayName());
    itemName->setColour(goods->currencyType() == realMoney ? RMB_COLOR : GB_COLOR);
    itemPicBg->clear();
    // Only weapons with a `wt` from 1 to 10 get a background: 3 loads "store.ItemBg3". For other
    // goods the container stays as empty as `clear` has just left it.
    if (auto weapon = goods.as<WeaponVO>(); weapon && weapon->wt >= 1 && weapon->wt <= 10)
        itemPicBg->addBmp(LoadManager::getBmp("store.ItemBg" + toText(weapon->wt)));
    showPrice(*goods);
}

void RecommentItem::showPrice(const CommodityVO& goods) {
    const int32_t currency = goods.currencyType();
    const int32_t price = toInt32(currency == gold        ? goods.getGoldByIndex(0)
                                  : currency == realMoney ? goods.getRealMoneyByIndex(0)
                                  : currency == points    ? goods.getIntegralByIndex(0)
                                                          : 0);
    const int32_t before = goods.limitDiscount();
    const std::vector<std::string> durations = goods.durationDescription();
    const bool lasts = !dynamic_cast<const PropsVO*>(&goods) && !durations.empty();
    // With a price of 80, a `before` of 100 is passed on, while 60 becomes 0 and so is not struck
    // through. `lasts` has to be tested first, because `front` on an empty vector is undefined.
    itemPrice->setPrice(price, currency, before >= price ? before : 0, lasts ? durations.front() : "");
}

} // namespace qm
