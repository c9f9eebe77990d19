/*
 * Turns the goods' purchase options into drop-down entries, and the index of an option into a
 * price text. The list and the index of its "forever" entry must come from the same set, regular
 * or present, or the wrong entry would lose its prefix.
 */
#include "mvc/ui/store/buying/Choices.h"

#include "config/LanManager.h"
#include "mvc/ui/common/components/DropList2.h"
#include "mvc/vo/commodity/Price.h"
#include "mvc/vo/commodity/PropsVO.h"

namespace qm {

/// Returns the text with its placeholder "#" unfilled, as `text` does for "null". `DropList2` puts the number there.
static std::string pattern(const char* key) { return text(key, "null"); }

void Choices::durations(DropList2& drop, const CommodityVO& goods, bool original) {
    drop.setPrefixAndSuffix(pattern("tian"));
    drop.indexDontShowPrefix(original ? goods.getOriginalForeverIndex() : goods.getForeverIndex());
    drop.setDataProvider(List<std::string>::of(original ? goods.originalDurationType() : goods.durationType()));
}

void Choices::countsOrDurations(DropList2& drop, const CommodityVO& goods, bool original) {
    const auto* counted = dynamic_cast<const PropsVO*>(&goods);
    // Goods that aren't props, and props without preset numbers of pieces, are sold by duration.
    if (!counted || counted->buyNumArr.empty()) return durations(drop, goods, original);
    drop.setPrefixAndSuffix(pattern("num"));
    // Minus one matches no entry, and replaces an index that an earlier call of `durations` may
    // have set.
    drop.indexDontShowPrefix(-1);
    drop.setDataProvider(counted->buyNumArr);
}

std::string Choices::price(const CommodityVO& goods, int32_t index, bool original) {
    const Price price = Price::of(goods, index, original);
    return toText(toInt32(price.amount)) + price.currencyName();
}

} // namespace qm
