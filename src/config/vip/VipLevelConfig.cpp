/*
 * Looks for the first row with floor <= points < ceil: at 100 to 200, 199 fits and 200 does not.
 */
#include "config/vip/VipLevelConfig.h"

namespace qm {

RECORD_TABLE(VipLevelVO)

int32_t VipLevelConfig::getVipLevel(int32_t integral) {
    for (const auto& row : rows())
        if (row->floor <= integral && integral < row->ceil) return row->level;
    return -1;
}

} // namespace qm
