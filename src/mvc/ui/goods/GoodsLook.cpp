/*
 * Derives the look of goods from their currency, durability and grade, without keeping any state.
 */
#include "mvc/ui/goods/GoodsLook.h"

#include "constants/CommodityConstants.h"
#include "loading/LoadManager.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "platform/display/tree/Picture.h"
#include "uikit/component/PicContainer.h"

namespace qm {

using Currency = CurrencyTypeConstants;

uint32_t GoodsLook::nameColour(const CommodityVO& goods) {
    return goods.currencyType() == Currency::REALMONEY ? RMB_COLOR : GB_COLOR;
}

uint32_t GoodsLook::ownedNameColour(const CommodityVO& goods) {
    const auto* weapon = dynamic_cast<const WeaponVO*>(&goods);
    // Tested before the currency, so a broken weapon is red even if it was paid for.
    if (weapon && weapon->currDurable <= WeaponVO::BROKEN_DURABILITY) return BROKEN_COLOR;
    return goods.currencyType() == Currency::RENE_REALMONEY ? RMB_COLOR : nameColour(goods);
}

void GoodsLook::showGrade(PicContainer& ground, const Ref<CommodityVO>& goods) {
    // Cleared first, as tiles are refilled: the old grade would otherwise stay behind goods
    // without one, or with `wt` outside 1 to 10.
    ground.clear();
    if (const Ref<WeaponVO> weapon = goods.as<WeaponVO>(); weapon && weapon->wt >= 1 && weapon->wt <= 10)
        ground.addBmp(LoadManager::getBmp("store.ItemBg" + toText(weapon->wt)));
}

int GoodsLook::everFrame(bool forever, int32_t currency) {
    // The currency matters only for goods that last forever: REALMONEY gives 2, other currencies
    // such as game coins give 3.
    if (!forever) return 1;
    return currency == Currency::REALMONEY || currency == Currency::RENE_REALMONEY ? 2 : 3;
}

} // namespace qm
