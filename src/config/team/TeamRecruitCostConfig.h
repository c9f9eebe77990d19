#pragma once
#include "config/BaseConfig.h"

namespace qm {

struct TeamRecruitCostVO : Record {
    int32_t hour = 0; // for so long
    int32_t cost = 0; // game coins
    RECORD(TeamRecruitCostVO, (Record), (hour, cost))
};

/// What a notice that looks for members costs.
class TeamRecruitCostConfig : public BaseConfig<TeamRecruitCostConfig, TeamRecruitCostVO> {
public:
    static constexpr std::string_view orderKey = "hour";
    static std::vector<int32_t> getHours();
    static int32_t getCost(int32_t hour); // 0 for a duration that is not offered
};

} // namespace qm
