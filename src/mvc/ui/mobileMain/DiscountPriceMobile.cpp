/*
 * Lays out a price and, after it, a higher regular price with a line drawn through it. `setGoods`
 * derives the figures from a commodity and passes them to `setPrice`, which does the drawing;
 * callers with their own figures can use `setPrice` directly. `built` must have run before either,
 * because it creates the sprite for the line.
 */
#include "mvc/ui/mobileMain/DiscountPriceMobile.h"

#include "config/LanManager.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "platform/display/tree/Graphics.h"
#include "platform/display/tree/TextField.h"

namespace qm {

RECORD_TABLE(DiscountPriceMobile)

static std::string priceText(int32_t price, int32_t currencyType, const std::string& duration) {
    constexpr const char* currencies[] = {"youxibi", "rmb", "jifen"};
    std::string shown = toText(price);
    // Types count from 1 and the array from 0, so type 2 takes "rmb". A type outside 1 to 3 shows
    // the bare number.
    if (currencyType >= 1 && currencyType <= 3) shown += text(currencies[currencyType - 1]);
    return duration.empty() ? shown : shown + "/" + duration;
}

void DiscountPriceMobile::built() {
    for (const auto& field : {txtDiscount, txtPrice}) field->setAutoSize(AutoSize::left);
    txtPrice->setVisible(false);
    strike_ = make<Sprite>();
    add(strike_);
}

void DiscountPriceMobile::setPrice(int32_t price, int32_t currencyType, int32_t regularPrice,
                                   const std::string& duration, const std::string& regularDuration) {
    const bool reduced = regularPrice > price;
    txtDiscount->setText(priceText(price, currencyType, duration));
    txtPrice->setVisible(reduced);
    // Cleared before the early return; otherwise the line of an earlier reduced price would stay
    // when the new price has none.
    strike_->graphics().clear();
    if (!reduced) return;

    constexpr double gap = 8, thickness = 2;
    txtPrice->setText(priceText(regularPrice, currencyType, regularDuration));
    // The position depends on the width of the current price, so that text must be set first. With
    // x 10 and width 60, the regular price starts at 78.
    txtPrice->setX(txtDiscount->x() + txtDiscount->width() + gap);
    // The line runs at half the height of the text: y 4 and height 20 put it at 14.
    const double middle = txtPrice->y() + txtPrice->height() / 2;
    strike_->graphics().line(thickness, txtPrice->format().colour);
    strike_->graphics().moveTo({txtPrice->x(), middle});
    strike_->graphics().lineTo({txtPrice->x() + txtPrice->width(), middle});
}

void DiscountPriceMobile::setGoods(const CommodityVO& goods) {
    enum Currency { gold = 1, realMoney = 2, points = 3 };
    const int32_t currency = goods.currencyType();
    // Only the first price of the matching currency is read, and an unknown currency gives 0.
    const int32_t price = toInt32(currency == gold        ? goods.getGoldByIndex(0)
                                  : currency == realMoney ? goods.getRealMoneyByIndex(0)
                                  : currency == points    ? goods.getIntegralByIndex(0)
                                                          : 0);
    const int32_t before = goods.limitDiscount();
    const std::vector<std::string> durations = goods.durationDescription();
    const bool lasts = !dynamic_cast<const PropsVO*>(&goods) && !durations.empty();
    // A price of 80 with 100 before the offer shows 100 struck through; 60 before is replaced by
    // 0. Equal prices pass here, but `setPrice` strikes only a strictly higher one.
    setPrice(price, currency, before >= price ? before : 0, lasts ? durations.front() : "");
}

} // namespace qm
