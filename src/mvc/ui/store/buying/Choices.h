#pragma once
#include <cstdint>
#include <string>

namespace qm {

class CommodityVO;
class DropList2;

/// The choices that purchase panels offer: for how long, or how many. `original`: those at the regular price, not those
/// of a present offer.
struct Choices {
    static void durations(DropList2& drop, const CommodityVO& goods, bool original);
    static void countsOrDurations(DropList2& drop, const CommodityVO& goods, bool original);
    static std::string price(const CommodityVO& goods, int32_t index, bool original);
};

} // namespace qm
