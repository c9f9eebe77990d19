/*
 * Translates between a clan's activity and its level, in both directions.
 */
#include "config/team/TeamActiveLevelConfig.h"

namespace qm {

RECORD_TABLE(TeamActiveLevelVO)

std::vector<int32_t> TeamActiveLevelConfig::getAllLevel() { return column(&TeamActiveLevelVO::activeLv); }
std::vector<int32_t> TeamActiveLevelConfig::getAllActives() { return column(&TeamActiveLevelVO::teamActive); }

int32_t TeamActiveLevelConfig::getActiveByLv(int32_t lv) {
    Ref<TeamActiveLevelVO> row = getVO(lv);
    return row ? row->teamActive : 0;
}

int32_t TeamActiveLevelConfig::getLvByActive(int32_t active) {
    int32_t reached = 0;
    for (const auto& row : rows()) {
        // Relies on ascending rows: with levels 1, 2 and 3 at 0, 100 and 300, an activity of 250
        // stops at the third and gives 2.
        if (row->teamActive > active) break;
        reached = row->activeLv;
    }
    return reached;
}

} // namespace qm
