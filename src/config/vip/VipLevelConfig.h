#pragma once
#include "config/BaseConfig.h"

namespace qm {

/// A level of the membership, reached by points.
struct VipLevelVO : Record {
    int32_t level = 0;               // from 1
    int32_t floor = 0, ceil = 0;     // its points; `ceil` belongs to the next level
    double dazhe = 0;                // price factor in the store
    int32_t luCost = 0;              // paid currency that lifts a player to the next level
    int32_t lg = 0, edg = 0, ng = 0; // not used

    RECORD(VipLevelVO, (Record), (level, floor, ceil, dazhe, luCost, lg, edg, ng))
};

class VipLevelConfig : public BaseConfig<VipLevelConfig, VipLevelVO> {
public:
    static constexpr std::string_view orderKey = "level";
    static int32_t getVipLevel(int32_t integral); // of so many points; -1 for none
};

} // namespace qm
