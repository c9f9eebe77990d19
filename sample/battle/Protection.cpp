#include "sample/battle/Protection.h"

#include "config/PropConfig.h"
#include "config/vip/VipAdvanceConfig.h"
#include "constants/BattleConstants.h"
#include "constants/BuffConstants.h"
#include "constants/CommodityTypeConstants.h"
#include "mvc/vo/commodity/CharacterVO.h"
#include "mvc/vo/commodity/EquipmentVO.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "platform/core/Numbers.h"
#include "sample/Storehouse.h"
#include "sample/World.h"
#include "zgamenet/logicServerData/Buff.h"
#include "zgamenet/logicServerData/Goods.h"
#include "zgamenet/logicServerData/Hit.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Warehouse.h"

namespace qm::sample {

static double factorOf(int32_t id) {
    const Ref<EquipmentVO> row = PropConfig::instance().getCommodity(id).as<EquipmentVO>();
    return row ? row->factor : 0;
}

Protection Protection::of(const Ref<Player>& player, double now) {
    const LoginRe& data = *player->data;
    const auto runs = [now](double end) { return !hasEnded(end, now); };
    const PropConfig& goods = PropConfig::instance();
    const Ref<CharacterVO> character = goods.characters.getValue(toText(data.amid));
    double armour = character ? character->armor : 0;
    for (const Ref<Buff>& buff : data.bff.items())
        if (const Ref<PropsVO> card = goods.props.getValue(toText(buff->dj));
            card && card->effectType == BuffConstants::zybl_armor && runs(buff->et))
            armour = card->applyTo(armour);
    if (const Ref<VipAdvanceVO> tier = VipAdvanceConfig::getVO(toText(data.vipquality)); tier && memberLevel(data) > 0)
        armour += tier->ac;

    Protection all;
    for (const Ref<EquipmentInfo>& item : Storehouse::of(*player).goods->eps.items()) {
        if (!item || item->ie != 1 || !runs(item->et)) continue;
        if (item->tp == CommodityTypeConstants::ARMOR) armour += factorOf(item->id);
        if (item->tp == CommodityTypeConstants::HELMET) all.helmet = factorOf(item->id);
    }
    all.armour = toInt32(armour);
    return all;
}

Protection Protection::vest() {
    constexpr int32_t vest = 6002;
    return {.armour = toInt32(factorOf(vest))};
}

/// Armour takes half of each hit, but nothing of a fall.
int32_t Protection::harmOf(const HitOne& hit) {
    int32_t harm = std::max(0, hit.dmgHp);
    if (hit.wID == KillTypeConstants::TYPE_FALLDEAD) return harm;
    if (hit.hiW == "head") harm = toInt32(harm * (1 - helmet));
    const int32_t kept = std::min(armour, harm / 2);
    armour -= kept;
    return harm - kept;
}

} // namespace qm::sample
