#pragma once
#include <cstdint>
#include <string>

namespace qm {

class CommodityVO;
class DropList2;

/// What purchase panels ask: for how long, or how many. `original`: by the regular price list, else by the offer that
/// holds now.
struct Choices {
    static void durations(DropList2& drop, const CommodityVO& goods, bool original);
    static void countsOrDurations(DropList2& drop, const CommodityVO& goods, bool original);
    static std::string price(const CommodityVO& goods, int32_t index, bool original);
};

} // namespace qm
