/*
 * Builds the store's lists from the tables of goods and later writes the remaining stock into the
 * goods. The lists share their items by reference, so a number that `setLimits` sets through `all`
 * also shows in the lists of the tabs. `fill` has to run first, because `setLimits` looks for
 * goods only in `all`.
 */
#include "mvc/ui/store/StoreGoods.h"

#include "mvc/vo/commodity/CharacterVO.h"
#include "mvc/vo/commodity/EquipmentVO.h"
#include "mvc/vo/commodity/EvilVO.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "zgamenet/logicServerData/Store.h"

namespace qm {

namespace {

StoreGoods::Goods joined(std::initializer_list<StoreGoods::Goods> lists) {
    StoreGoods::Goods all;
    for (const StoreGoods::Goods& list : lists) all.insert(all.end(), list.begin(), list.end());
    return all;
}
auto withId(const StoreGoods::Goods& goods, int32_t id) {
    return std::ranges::find_if(goods, [id](const auto& item) { return item->id == id; });
}

} // namespace

void StoreGoods::fill(const HashMap<Ref<WeaponVO>>& weaponTable, const HashMap<Ref<PropsVO>>& propTable,
                      const HashMap<Ref<PropsVO>>& materials, const HashMap<Ref<CharacterVO>>& characters,
                      const HashMap<Ref<EvilVO>>& evils, const HashMap<Ref<EquipmentVO>>& equipments) {
    weapons = GoodsFilter::goodsOf(weaponTable);
    props = GoodsFilter::goodsOf(propTable);
    equipment =
        joined({GoodsFilter::goodsOf(characters), GoodsFilter::goodsOf(evils), GoodsFilter::goodsOf(equipments)});
    // Joined before the bullets are taken out of `props`; the other order would drop them here
    // too.
    all = joined({weapons, props, GoodsFilter::goodsOf(materials), equipment});
    // Gold bullets are sold at the shooting range, so the tab of props lacks them. They stay in `all`, for the hot tab.
    if (auto bullet = withId(props, CommodityVO::GOLD_BULLET_ID); bullet != props.end()) props.erase(bullet);
}

void StoreGoods::setLimits(const Ref<LmtPrpsIf>& limitProps) const {
    if (!limitProps) return;
    // An id that isn't in the catalogue is skipped, and goods that `limitProps` doesn't name keep
    // their `limitNum`.
    for (const Ref<LmtProp>& left : limitProps->lps.items())
        if (auto item = withId(all, left->id); item != all.end()) (*item)->limitNum = left->rn;
}

} // namespace qm
