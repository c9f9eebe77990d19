/*
 * Selects the gift rows of an activity level, for every identity.
 */
#include "config/team/TeamActiveGiftConfig.h"

namespace qm {

RECORD_TABLE(TeamActiveGiftVO)

std::vector<Ref<TeamActiveGiftVO>> TeamActiveGiftConfig::getNormalAwardByLv(int32_t lv) {
    return rowsWith(&TeamActiveGiftVO::lv, lv);
}

} // namespace qm
