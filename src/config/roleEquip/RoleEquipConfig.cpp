/*
 * Completes a character's worn adornments with default headgear. Whether an item is headgear is
 * decided by its commodity type.
 */
#include "config/roleEquip/RoleEquipConfig.h"

#include "config/PropConfig.h"
#include "constants/CommodityTypeConstants.h"
#include "mvc/vo/commodity/CommodityVO.h"

namespace qm {

RECORD_TABLE(RoleEquipVO)

namespace {
bool isHeadgear(int32_t id) {
    Ref<CommodityVO> goods = PropConfig::instance().getCommodity(id);
    return goods && goods->type == CommodityTypeConstants::HEAD;
}
} // namespace

std::vector<int32_t> RoleEquipConfig::getAdornments(const std::vector<int32_t>& adrs, int32_t rid, int32_t team) {
    std::vector<int32_t> worn = adrs;
    // Empty places go first, so that the result holds none and no -1 is looked up as goods.
    std::erase(worn, -1);
    Ref<RoleEquipVO> role = getVO(rid);
    if (!role || std::any_of(worn.begin(), worn.end(), isHeadgear)) return worn;
    for (const std::string& own : (team == 1 ? role->ctAdrs() : role->tAdrs()).items())
        if (isHeadgear(toInt32(own))) {
            worn.push_back(toInt32(own));
            // One piece is enough; later headgear in the defaults is ignored.
            break;
        }
    return worn;
}

} // namespace qm
