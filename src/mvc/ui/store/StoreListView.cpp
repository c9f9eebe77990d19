/*
 * Filters the store's goods by tabs and drop-down lists and shows the result as tiles. Choosing a
 * tab or an entry leads to `filter`, which takes the main tab's goods from `pool`, sorts those
 * that pass and hands them to `list`. Tiles report a purchase by `PRE_BUY`, which this view turns
 * into `BUY` together with the goods on show. `initData` has to fill `_goods` before there is
 * anything to filter.
 */
#include "mvc/ui/store/StoreListView.h"

#include "config/LanManager.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/StoreEvent.h"
#include "mvc/ui/common/components/DropList2.h"
#include "mvc/ui/goods/GoodsTabs.h"
#include "mvc/ui/store/StoreItem3.h"
#include "mvc/vo/commodity/CommodityVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/ScrollList.h"
#include "uikit/component/TextTab.h"

namespace qm {

RECORD_TABLE(StoreListView)

using enum GoodsTabs::MainTab;

void StoreListView::built() {
    BaseObject::built();
    txtGST->setText(text("rmb") + ":");
    txtGCoinT->setText(text("youxibi") + ":");
    txtTip->setText(lang("noGoods"));
    txtTip->setVisible(false);
    list->setRender(RenderClass::of<StoreItem3>(), 2);
    list->setEnableMouseWheel(true);

    // The order of these entries matters, since `filter` passes the chosen index on to
    // `filterList`.
    GoodsTabs::fill(*dropType, {"storeTypeBuy0", "storeTypeBuy1", "storeTypeBuy2"});
    GoodsTabs::fillKinds(*btnWeapon, *btnFashion);
    for (const Ref<DropList2>& choice : {dropType, btnWeapon, btnFashion})
        choice->selectedHandler = guarded(this, [this](int) { filter(); });
    btnWeapon->addEventListener("mouseDown", guarded(this, [this] { onKinds(WEAPONS, GoodsTabs::PRIMARY); }));
    btnFashion->addEventListener("mouseDown", guarded(this, [this] { onKinds(EQUIPMENT, GoodsTabs::FASHION); }));
    GoodsTabs::label(*tabMainType, {"storeType0", "storeType1", "storeType2", "storeType3"});
    tabMainType->selectedHandler = bind(this, &StoreListView::onMainTab);
    tabSubType->selectedHandler = guarded(this, [this](int) { filter(); });
    showMoney();
    // The tiles dispatch this event on themselves, and it bubbles up to this view.
    addEventListener(StoreEvent::PRE_BUY, bind(this, &StoreListView::onPreBuy));
}

void StoreListView::showMoney() {
    // The texts are copies of the amounts at this moment; a change of money needs another call.
    const PlayerVO& player = *QMGameEngine::s().chaPlayer;
    txtGS->setText(toText(player.realMoney));
    txtGCoin->setText(toText(player.gold));
}

// --- The goods ---------------------------------------------------------------------------------------------------

void StoreListView::initData(const HashMap<Ref<WeaponVO>>& weapons, const HashMap<Ref<PropsVO>>& props,
                             const HashMap<Ref<PropsVO>>& materials, const HashMap<Ref<CharacterVO>>& characters,
                             const HashMap<Ref<EvilVO>>& evils, const HashMap<Ref<EquipmentVO>>& equipments,
                             const Ref<LmtPrpsIf>& limitProps) {
    _goods.fill(weapons, props, materials, characters, evils, equipments);
    // Stock can be set only once the goods are in `_goods`. The tab is chosen last, so that it
    // finds them complete.
    _goods.setLimits(limitProps);
    tabMainType->setIndex(HOT);
}

void StoreListView::refreshLimitNumProp(const Ref<LmtPrpsIf>& limitProps) {
    _goods.setLimits(limitProps);
    // The goods have changed, not the selection of them, so the list is refreshed without
    // filtering again.
    list->refresh();
}

const StoreGoods::Goods& StoreListView::pool() const {
    switch (tabMainType->index()) {
    case WEAPONS: return _goods.weapons;
    case EQUIPMENT: return _goods.equipment;
    case PROPS: return _goods.props;
    // The hot tab chooses from the whole catalogue, as does an index that no case names.
    default: return _goods.all;
    }
}

void StoreListView::filter() {
    const int mainTab = tabMainType->index(), subTab = tabSubType->index();
    // With an index below 0 there is no tab to filter by, and the goods on show stay.
    if (mainTab < 0 || subTab < 0) return;
    const int32_t kind = GoodsTabs::kind(mainTab, subTab, *btnWeapon, *btnFashion);
    StoreGoods::Goods shown;
    // An item has to pass both the tabs with their kind and the choice in `dropType`.
    for (const Ref<CommodityVO>& item : pool())
        if (GoodsFilter::filterStore(*item, mainTab, subTab, kind) && GoodsFilter::filterList(*item, dropType->index()))
            shown.push_back(item);
    if (mainTab == HOT) GoodsFilter::sortRecommendGoords(shown);
    else GoodsFilter::sortGoods(shown);

    // Set before the list gets its goods, because tiles read this flag while they draw. Only the
    // hot tab shows offers; the other tabs show regular prices.
    StoreItem3::s().original = mainTab != HOT;
    _showGoods = List<Ref<CommodityVO>>::of(shown);
    list->setUserData(_showGoods);
    txtTip->setVisible(shown.empty());
}

// --- The tabs ----------------------------------------------------------------------------------------------------

void StoreListView::showTab(int32_t mainTab, int32_t subTab) {
    tabMainType->setIndex(mainTab);
    tabSubType->setIndex(subTab);
}

void StoreListView::onMainTab(int index) {
    GoodsTabs::labelSubTabs(*tabSubType, index);
    btnWeapon->setVisible(index == WEAPONS);
    btnFashion->setVisible(index == EQUIPMENT);
    // Each main tab has its own sub-tabs, so they are labelled first and the choice goes back to
    // the first one; the old index might not fit.
    tabSubType->setSelectedIndex(0);
    filter();
}

/// Called when the player presses a drop-down list that filters by kind (`btnWeapon` or `btnFashion`). Opens the
/// sub-tab that the list filters.
void StoreListView::onKinds(int32_t mainTab, int32_t subTab) {
    // If the sub-tab is already open, its index isn't set again. Under another main tab the press
    // changes nothing.
    if (tabMainType->index() == mainTab && tabSubType->index() != subTab) tabSubType->setIndex(subTab);
}

void StoreListView::onPreBuy(StoreEvent& event) {
    const auto request = make<StoreEvent>(StoreEvent::BUY, true, false, event.prop);
    request->original = event.original;
    // The goods go along as filtered and sorted for the present tab, so the receiver knows what
    // the player was looking at.
    request->arr = _showGoods;
    dispatchEvent(request);
}

} // namespace qm
