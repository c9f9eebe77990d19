#pragma once
#include <cstdint>
#include <string>

namespace qm {

class CommodityVO;
class DropList2;

/// Fills the drop-down lists of purchase panels with durations or numbers of pieces, and returns the prices of these
/// entries. `original`: those at the regular price, not those of a present offer.
struct Choices {
    static void durations(DropList2& drop, const CommodityVO& goods, bool original);
    static void countsOrDurations(DropList2& drop, const CommodityVO& goods, bool original);
    static std::string price(const CommodityVO& goods, int32_t index, bool original);
};

} // namespace qm
