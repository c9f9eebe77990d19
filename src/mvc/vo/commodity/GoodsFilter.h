#pragma once
#include "platform/data/HashMap.h"

#include <cstdint>
#include <vector>

namespace qm {

class CommodityVO;

/// Which goods the lists of store and warehouse show, and in which order.
struct GoodsFilter {
    using Goods = std::vector<Ref<CommodityVO>>;
    template <class T>
    static Goods goodsOf(const HashMap<Ref<T>>& table) {
        const std::vector<Ref<T>> entries = table.getArray();
        return {entries.begin(), entries.end()};
    }

    // What the price is to be in.
    static constexpr int32_t MONEY_ALL_TYPE = 0, MONEY_VD_TYPE = 1, MONEY_G_TYPE = 2;

    /// Goods that are for sale, without king weapons of the ladder.
    static bool filterList(const CommodityVO& goods, int32_t money = MONEY_ALL_TYPE);
    /// The store's kinds: the entry `type` of the list that belongs to a main tab.
    static bool filterType(const CommodityVO& goods, int32_t mainTab, int32_t type);

    /// The same for the desktop lobby's tabs. `kind`: the entry of the list of kinds that belongs to two sub-tabs, the
    /// one of primary weapons and the one of adornments.
    static bool filterStore(const CommodityVO& goods, int32_t mainTab, int32_t subTab, int32_t kind = 0);

    static void sortGoods(Goods& goods);
    static void sortRecommendGoords(Goods& goods); // those on offer first
    /// What the player owns: the used, lasting and precious first, props and materials at the end.
    static void sortOwned(Goods& goods);
};

} // namespace qm
