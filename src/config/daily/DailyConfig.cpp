/*
 * Picks a month's sign-in rewards.
 */
#include "config/daily/DailyConfig.h"

namespace qm {

RECORD_TABLE(DailyVO)

std::vector<Ref<DailyVO>> DailyConfig::ofMonth(int32_t month) {
    const std::vector<int32_t> months = column(&DailyVO::em);
    if (months.empty()) return {};
    const bool has = std::ranges::find(months, month) != months.end();
    // If only months 3 and 5 have rows, month 7 gets those of 5.
    return rowsWith(&DailyVO::em, has ? month : std::ranges::max(months));
}

} // namespace qm
