/*
 * Adds up a fighter's armour and helmet from what he has at the start, then lets harmOf() reduce
 * each hit by them and use the armour up.
 */
#include "sample/battle/Protection.h"

#include "config/PropConfig.h"
#include "config/vip/VipAdvanceConfig.h"
#include "constants/BattleConstants.h"
#include "constants/BuffConstants.h"
#include "constants/CommodityTypeConstants.h"
#include "mvc/vo/commodity/CharacterVO.h"
#include "mvc/vo/commodity/EquipmentVO.h"
#include "platform/core/Numbers.h"
#include "sample/battle/Perks.h"
#include "sample/World.h"
#include "zgamenet/logicServerData/Hit.h"
#include "zgamenet/logicServerData/Login.h"

namespace qm::sample {

// An id without an equipment row contributes 0.
static double factorOf(int32_t id) {
    const Ref<EquipmentVO> row = PropConfig::instance().getCommodity(id).as<EquipmentVO>();
    return row ? row->factor : 0;
}

Protection Protection::of(const Ref<Player>& player, double now) {
    const Perks perks{*player, now};
    const Ref<CharacterVO> character = PropConfig::instance().characters.getValue(toText(player->data->amid));
    // Cards raise only the character's own armour; the tier's and the worn armour are added
    // afterwards.
    double armour = perks.withCards(BuffConstants::zybl_armor, character ? character->armor : 0);
    if (const Ref<VipAdvanceVO> tier = perks.membership()) armour += tier->ac;
    armour += factorOf(perks.worn(CommodityTypeConstants::ARMOR));
    return {.armour = toInt32(armour), .helmet = factorOf(perks.worn(CommodityTypeConstants::HELMET))};
}

// The helmet stays at 0, so headshots aren't softened before the armour.
Protection Protection::vest() {
    constexpr int32_t vest = 6002;
    return {.armour = toInt32(factorOf(vest))};
}

/// Armour absorbs half of each hit, but nothing of a fall.
int32_t Protection::harmOf(const HitOne& hit) {
    int32_t harm = std::max(0, hit.dmgHp);
    if (hit.wID == KillTypeConstants::TYPE_FALLDEAD) return harm;
    if (hit.hiW == "head") harm = toInt32(harm * (1 - helmet));
    // A headshot of 60 with a helmet of 0.25 becomes 45, of which armour may take 22. With 10
    // armour left it takes 10, so health loses 35 and the armour is gone.
    const int32_t kept = std::min(armour, harm / 2);
    armour -= kept;
    return harm - kept;
}

} // namespace qm::sample
