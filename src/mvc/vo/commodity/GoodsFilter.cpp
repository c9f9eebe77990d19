/*
 * Decides which goods a list shows and puts store and warehouse lists in order. Small tests on
 * type, weapon slot, id or mark stand in tables indexed by tab numbers; filterType and filterStore
 * look up the tests for a tab and let goods through when each of them passes, a null test passing
 * everything. filterList separately sorts out what is not for sale or has the wrong currency. The
 * sorts are stable, so goods that compare equal keep the order they came in.
 */
#include "mvc/vo/commodity/GoodsFilter.h"

#include "constants/BattleConstants.h"
#include "constants/CommodityConstants.h"
#include "constants/CommodityTypeConstants.h"
#include "mvc/vo/commodity/WeaponVO.h"

#include <tuple>

namespace qm {

namespace {

using Kinds = CommodityTypeConstants;
using Slots = WeaponTypeConstants;

// Goods that are no weapon give a null cast and get -1, so the slot tests can be asked of any
// goods.
int32_t weaponTypeOf(const CommodityVO& goods) {
    auto* weapon = dynamic_cast<const WeaponVO*>(&goods);
    return weapon ? weapon->weaponType() : -1;
}
bool marked(const CommodityVO& goods, const char* mark) { return goods.recommend().contains(mark); }

// --- Hot goods, by their marks -----------------------------------------------------------------------------------
bool filterRecommend(const CommodityVO& g) {
    // A list that holds nothing but empty strings counts as unmarked, so asking for its size would
    // not do.
    return std::ranges::any_of(g.recommend().items(), [](const std::string& mark) { return !mark.empty(); });
}
bool filterActivity(const CommodityVO& g) { return marked(g, "1"); }
bool filterHot(const CommodityVO& g) { return marked(g, "2"); }
bool filterEver(const CommodityVO& g) { return marked(g, "3"); }
bool filterLimitNum(const CommodityVO& g) { return marked(g, "4"); }

// --- Primary weapons ---------------------------------------------------------------------------------------------
// Three are of one kind and sold as another
bool filterPrimary(const CommodityVO& g) { return weaponTypeOf(g) == Slots::PRIMARY; }
// The ids are added to the test by type, and the other tests don't exclude them: such a weapon
// also appears under its own type where that has an entry.
bool filterRifle(const CommodityVO& g) { return g.type == Kinds::RIFLE || g.id == 321 || g.id == 328; }
bool filterSnipe(const CommodityVO& g) { return g.type == Kinds::SNIPE; }
bool filterMachineGun(const CommodityVO& g) { return g.type == Kinds::MACHINE; }
bool filterSubMachineGun(const CommodityVO& g) { return g.type == Kinds::SUBMACHINE || g.id == 3501; }
bool filterShotGun(const CommodityVO& g) { return g.type == Kinds::SHOTGUN; }

// --- The other weapons -------------------------------------------------------------------------------------------
bool filterOther(const CommodityVO& g) { return weaponTypeOf(g) > Slots::PRIMARY; }
bool filterSecondaryWeapon(const CommodityVO& g) { return weaponTypeOf(g) == Slots::SECONDARY; }
bool filterKnifeWeapon(const CommodityVO& g) { return weaponTypeOf(g) == Slots::KNIFE; }
bool filterBombWeapon(const CommodityVO& g) { return weaponTypeOf(g) == Slots::BOMB; }

// --- Equipment ---------------------------------------------------------------------------------------------------
bool filterRole(const CommodityVO& g) { return CommodityVO::isRole(g.type) || CommodityVO::isEvil(g.type); }
bool filterEquip(const CommodityVO& g) {
    return g.type == Kinds::HELMET || g.type == Kinds::ARMOR || g.type == Kinds::BOMB_PACKAGE;
}
bool filterPaint(const CommodityVO& g) { return g.type == Kinds::PAINT; }
bool filterBackpack(const CommodityVO& g) { return g.type == Kinds::BACKPACK; }

// --- Props -------------------------------------------------------------------------------------------------------
bool filterGiftProp(const CommodityVO& g) { return g.type == Kinds::GIFT; }
bool filterOtherProp(const CommodityVO& g) { return g.type == Kinds::BUFF || g.type == Kinds::SPECIAL; }

using Test = bool (*)(const CommodityVO&);
// Indexed by main tab, like the rows of `tests`. Main tabs 1 and 2 ask for the slot first, so
// their entry 0, which is null, shows all primary or all other weapons. Where both tests are null,
// as for main tab 3 with type 0, everything passes and the goods handed in decide.
constexpr Test tabs[] = {nullptr, filterPrimary, filterOther, nullptr, nullptr};
// Short rows are filled up with null: type 5 of main tab 2 has no test of its own and passes
// whatever the tab lets through.
constexpr Test tests[][6] = {
    {filterRecommend, filterActivity, filterHot, filterEver, filterLimitNum, filterHot},
    {nullptr, filterRifle, filterSnipe, filterMachineGun, filterSubMachineGun, filterShotGun},
    {nullptr, filterSecondaryWeapon, filterKnifeWeapon, filterBombWeapon},
    {nullptr, filterRole, filterEquip, filterPaint, filterBackpack},
    {nullptr, filterGiftProp, filterOtherProp},
};

// --- The same goods, cut into the tabs of the desktop lobby ------------------------------------------------------
bool filterAdornment(const CommodityVO& g) { return CommodityVO::isAdornment(g.type); }
constexpr Test storeTests[][5] = {
    {filterRecommend, filterActivity, filterHot, filterEver, filterLimitNum},
    {nullptr, filterPrimary, filterSecondaryWeapon, filterKnifeWeapon, filterBombWeapon},
    {nullptr, filterRole, filterEquip, filterPaint, filterAdornment},
    {nullptr, filterGiftProp, filterOtherProp},
};
// Entry 0 of both lists of kinds is null and stands for no further restriction.
constexpr Test weaponKinds[] = {nullptr,          filterRifle,         filterSnipe,
                                filterMachineGun, filterSubMachineGun, filterShotGun};
constexpr Test fashionKinds[] = {nullptr, filterBackpack};

/// Of owned goods; the first difference parts two of them.
using Rank = std::tuple<bool, bool, bool, bool, int32_t>;
// False sorts before true, so each flag names what goes further back. Counted goods get false for
// the second flag, as being in use means nothing for their order. The price is negated to bring
// the dearest forward: a worn item at 500 real money ranks {0, 0, 0, 0, -500}, ahead of an unused
// one at 2000 gold with {0, 1, 0, 1, -2000}.
Rank rankOf(const CommodityVO& g) {
    const int32_t currency = g.currencyType();
    const bool counted = CommodityVO::isProps(g.type) || CommodityVO::isMaterial(g.type);
    const bool paid = currency == CurrencyTypeConstants::REALMONEY || currency == CurrencyTypeConstants::RENE_REALMONEY;
    return {counted, !counted && !g.isInUse(), g.isExpired(), !paid, -(paid ? g.maxRealMoney() : g.maxGold())};
}

// The lower priority number goes first; on a tie, the higher currency number. Both comparisons are
// strict, as the sort requires: equal goods must give false either way round.
bool before(const Ref<CommodityVO>& a, const Ref<CommodityVO>& b) {
    return a->priority != b->priority ? a->priority < b->priority : a->currencyType() > b->currencyType();
}

} // namespace

bool GoodsFilter::filterType(const CommodityVO& goods, int32_t mainTab, int32_t type) {
    // The indices are used unchecked: mainTab must be 0 to 4, type 0 to 5.
    const Test tab = tabs[mainTab], test = tests[mainTab][type];
    return (!tab || tab(goods)) && (!test || test(goods));
}

bool GoodsFilter::filterStore(const CommodityVO& goods, int32_t mainTab, int32_t subTab, int32_t kind) {
    // The sub-tab's test, compared as a function pointer, tells which list of kinds applies; for
    // other sub-tabs `kind` isn't looked at. Main tab 1, sub-tab 1, kind 2 asks filterPrimary and
    // then filterSnipe. `kind` must stay below 6 for primary weapons and below 2 for adornments.
    const Test test = storeTests[mainTab][subTab], kindTest = test == filterPrimary     ? weaponKinds[kind]
                                                              : test == filterAdornment ? fashionKinds[kind]
                                                                                        : nullptr;
    return (!test || test(goods)) && (!kindTest || kindTest(goods));
}

bool GoodsFilter::filterList(const CommodityVO& goods, int32_t money) {
    const int32_t currency = goods.currencyType();
    // Negative currencies mark goods that can only be renewed. They drop out here, before `money`
    // is looked at, so MONEY_ALL_TYPE doesn't bring them back.
    if (currency <= 0) return false;
    auto* weapon = dynamic_cast<const WeaponVO*>(&goods);
    if (weapon && weapon->ldLevel >= WeaponVO::KING_WEAPON_LEVEL) return false;
    return money == MONEY_VD_TYPE  ? currency == CurrencyTypeConstants::REALMONEY
           : money == MONEY_G_TYPE ? currency == CurrencyTypeConstants::GOLD
                                   : true;
}

void GoodsFilter::sortGoods(Goods& goods) { std::stable_sort(goods.begin(), goods.end(), before); }

void GoodsFilter::sortRecommendGoords(Goods& goods) {
    // Offers may end at any moment: each is asked once.
    const auto rest =
        std::stable_partition(goods.begin(), goods.end(), [](const Ref<CommodityVO>& item) { return item->isLimit(); });
    // The two parts are sorted apart, so goods on offer stay in front whatever their ordinary
    // priority; among themselves limitPriority alone counts.
    std::stable_sort(goods.begin(), rest, [](const Ref<CommodityVO>& a, const Ref<CommodityVO>& b) {
        return a->limitPriority() < b->limitPriority();
    });
    std::stable_sort(rest, goods.end(), before);
}

void GoodsFilter::sortOwned(Goods& goods) {
    // Goods may run out at any moment: each is asked once.
    std::vector<std::pair<Rank, Ref<CommodityVO>>> ranked;
    // Ranks are fixed before the sort. Were they worked out during comparisons, an item that
    // expires midway would change its place and break the consistent order that sorting relies on.
    for (const Ref<CommodityVO>& item : goods) ranked.emplace_back(rankOf(*item), item);
    std::ranges::stable_sort(ranked, {}, [](const auto& entry) { return entry.first; });
    std::ranges::transform(ranked, goods.begin(), [](const auto& entry) { return entry.second; });
}

} // namespace qm
