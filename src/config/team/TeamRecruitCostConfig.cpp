/*
 * A row is fetched by its duration, and a duration without a row costs 0 instead of failing.
 */
#include "config/team/TeamRecruitCostConfig.h"

namespace qm {

RECORD_TABLE(TeamRecruitCostVO)

std::vector<int32_t> TeamRecruitCostConfig::getHours() { return column(&TeamRecruitCostVO::hour); }
int32_t TeamRecruitCostConfig::getCost(int32_t hour) {
    Ref<TeamRecruitCostVO> row = getVO(hour);
    return row ? row->cost : 0;
}

} // namespace qm
