#include "mvc/ui/race/prizeName.h"

#include "config/LanManager.h"
#include "mvc/vo/commodity/PropsVO.h"

namespace qm {

std::string prizeName(const CommodityVO& goods, double amount) {
    const LanManager& texts = LanManager::instance();
    if (dynamic_cast<const PropsVO*>(&goods)) return goods.displayName() + texts.getLang("race_jpdh_num", amount);
    return goods.displayName() + (amount == -1 ? texts.getLang("lastEver") : texts.getLang("lastDays", amount));
}

} // namespace qm
