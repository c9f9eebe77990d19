/*
 * Translates between a clan's honour and its level.
 */
#include "config/team/TeamLevelConfig.h"

namespace qm {

RECORD_TABLE(TeamLevelVO)

std::vector<int32_t> TeamLevelConfig::getAllLevel() { return column(&TeamLevelVO::lv); }
std::vector<int32_t> TeamLevelConfig::getAllHonors() { return column(&TeamLevelVO::honor); }

int32_t TeamLevelConfig::getHonorByLv(int32_t lv) {
    Ref<TeamLevelVO> row = getVO(lv);
    return row ? row->honor : 0;
}

int32_t TeamLevelConfig::getLvByHonor(int32_t honor) {
    int32_t reached = 0;
    for (const auto& row : rows()) {
        // Needs honour to ascend with the rows: if levels 1 and 2 need 0 and 500, then 499 gives 1
        // and 500 gives 2.
        if (row->honor > honor) break;
        reached = row->lv;
    }
    return reached;
}

} // namespace qm
