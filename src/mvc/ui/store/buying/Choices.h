#pragma once
#include <cstdint>
#include <string>

namespace qm {

class CommodityVO;
class DropList2;

/// What purchase panels offer: the first two functions fill a drop-down list with durations or numbers of pieces, and
/// `price` returns the price of one entry. `original`: regular durations and prices, not those of a present offer.
struct Choices {
    static void durations(DropList2& drop, const CommodityVO& goods, bool original);
    static void countsOrDurations(DropList2& drop, const CommodityVO& goods, bool original);
    static std::string price(const CommodityVO& goods, int32_t index, bool original);
};

} // namespace qm
