/*
 * Answers from a player's login data and storehouse which advantages count at the time `now`.
 * Nothing is cached, so each call checks expiry afresh.
 */
#include "sample/battle/Perks.h"

#include "config/PropConfig.h"
#include "config/vip/VipAdvanceConfig.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "sample/Storehouse.h"
#include "sample/World.h"
#include "zgamenet/logicServerData/Buff.h"
#include "zgamenet/logicServerData/Goods.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Warehouse.h"

#include <algorithm>

namespace qm::sample {

Ref<VipAdvanceVO> Perks::membership() const {
    // Needs both a quality above 0 and an end that lies after now.
    const LoginRe& data = *player.data;
    return data.vipquality > 0 && data.vid > now ? VipAdvanceConfig::getVO(data.vipquality) : nullptr;
}

// Each matching card works on the result of the one before, so several cards build on each other.
double Perks::withCards(int32_t effect, double value) const {
    for (const Ref<Buff>& buff : player.data->bff.items())
        if (const Ref<PropsVO> card = PropConfig::instance().props.getValue(toText(buff->dj));
            card && card->effectType == effect && !hasEnded(buff->et, now))
            value = card->applyTo(value);
    return value;
}

// A player without a storehouse counts as having no equipment.
static List<Ref<EquipmentInfo>> equipmentOf(const Player& player) {
    return player.storehouse ? player.storehouse->goods->eps : List<Ref<EquipmentInfo>>();
}

int32_t Perks::worn(int32_t type) const {
    // The first match in list order decides.
    for (const Ref<EquipmentInfo>& item : equipmentOf(player).items())
        if (item && item->ie == 1 && item->tp == type && !hasEnded(item->et, now)) return item->id;
    return 0;
}

// Unlike worn(), this doesn't look at `ie`.
bool Perks::owns(int32_t id) const {
    return std::ranges::any_of(equipmentOf(player).items(), [&](const Ref<EquipmentInfo>& item) {
        return item && item->id == id && !hasEnded(item->et, now);
    });
}

} // namespace qm::sample
