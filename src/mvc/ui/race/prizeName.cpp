/*
 * Builds a prize's label from its display name and amount; the runtime type alone picks the
 * wording, so -1 is special only for goods other than PropsVO.
 */
#include "mvc/ui/race/prizeName.h"

#include "config/LanManager.h"
#include "mvc/vo/commodity/PropsVO.h"

namespace qm {

std::string prizeName(const CommodityVO& goods, double amount) {
    if (dynamic_cast<const PropsVO*>(&goods)) return goods.displayName() + lang("race_jpdh_num", amount);
    return goods.displayName() + (amount == -1 ? lang("lastEver") : lang("lastDays", amount));
}

} // namespace qm
