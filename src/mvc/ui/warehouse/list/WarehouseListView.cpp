/*
 * Sorts the player's goods into four main tabs and shows those that pass the chosen sub-tab and
 * kind. initData() keeps one list per sort of goods; filter() picks from them by the state of the
 * tabs and drop-down lists, sorts the result and hands it to `list`. Changes of tab or kind lead
 * back to filter(), while showCapacity() counts the unfiltered lists. Buttons only send events
 * that carry no goods.
 */
#include "mvc/ui/warehouse/list/WarehouseListView.h"

#include "config/LanManager.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/WarehouseEvent.h"
#include "mvc/ui/common/components/DropList2.h"
#include "mvc/ui/goods/GoodsTabs.h"
#include "mvc/ui/warehouse/list/WarehouseItem3.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/ScrollList.h"
#include "uikit/component/SliderV.h"
#include "uikit/component/TextButton.h"
#include "uikit/component/TextTab.h"

namespace qm {

RECORD_TABLE(WarehouseListView)

namespace {

// The values are the indices of `tabMainType`, so their order must match the labels set in
// built(), and storeTab() needs it to match the store's order as well.
enum MainTab { WEAPONS, ROLES, PROPS, EXPIRED };
/// Returns the store's tab for the goods of the warehouse's tab `mainTab`. The store has an additional first tab, for
/// its offers.
constexpr int32_t storeTab(int32_t mainTab) { return mainTab + 1; }

} // namespace

void WarehouseListView::built() {
    BaseObject::built();
    lockArrow->setVisible(false);
    lockArrow->stop();
    btnLock->setLabel(text("securityLock"));
    dropType->setVisible(false);
    txtGST->setText(text("rmb") + ":");
    txtGCoinT->setText(text("youxibi") + ":");
    txtTip->setText(text("noItems"));
    list->setRender(RenderClass::of<WarehouseItem3>(), 2);
    list->setEnableMouseWheel(true);

    GoodsTabs::label(*tabMainType, {"storeType1", "storeType2", "storeType3", "storeType4"});
    tabMainType->setSelectedIndex(WEAPONS);
    tabSubType->setSelectedIndex(0);
    tabMainType->selectedHandler = bind(this, &WarehouseListView::onMainTab);
    tabSubType->selectedHandler = guarded(this, [this](int) { filter(); });
    GoodsTabs::fillKinds(*btnWeapon, *btnFashion);
    for (const Ref<DropList2>& kinds : {btnWeapon, btnFashion})
        kinds->selectedHandler = guarded(this, [this](int) { filter(); });
    // Pressing a list already moves to the sub-tab it belongs to, before a kind is chosen from it.
    btnWeapon->addEventListener("mouseDown", guarded(this, [this] { onKinds(WEAPONS, GoodsTabs::PRIMARY); }));
    btnFashion->addEventListener("mouseDown", guarded(this, [this] { onKinds(ROLES, GoodsTabs::FASHION); }));

    // This button and `btnExpand` change their meaning with the main tab. The handlers read the
    // tab at the time of the click, so their conditions must agree with the labels set in
    // onMainTab().
    btnFixAll->clickHandler = guarded(
        this, [this] { want(tabMainType->index() == WEAPONS ? WarehouseEvent::FIX_ALL : WarehouseEvent::SHOW_LOG); });
    btnExpand->clickHandler = guarded(this, [this] {
        want(tabMainType->index() == EXPIRED ? WarehouseEvent::DELETE_ALL_TIMEOUT : WarehouseEvent::KC_WS);
    });
    // Pressing the button also ends the hint that setWarehouseSize() may have started.
    btnLock->clickHandler = guarded(this, [this] {
        lockArrow->setVisible(false);
        lockArrow->stop();
        want(WarehouseEvent::ENTER_CLICK);
    });
    showMoney();
}

// Sends an event without goods, for requests that concern the warehouse as a whole.
void WarehouseListView::want(const char* event) { dispatchEvent(make<WarehouseEvent>(event, nullptr, true)); }

// The fields don't follow the balances by themselves: call this again after they change.
void WarehouseListView::showMoney() {
    const PlayerVO& player = *QMGameEngine::s().chaPlayer;
    txtGS->setText(toText(player.realMoney));
    txtGCoin->setText(toText(player.gold));
}

// Only stores the sizes. The text changes at the next showCapacity(), so call this before
// initData() or refresh() to have the new sizes shown. A `lock` other than 0 leaves the arrow as
// it is.
void WarehouseListView::setWarehouseSize(int32_t weapons, int32_t props, int32_t, int32_t lock) {
    weaponSize = weapons;
    propSize = props;
    if (lock != 0) return;
    lockArrow->setVisible(true);
    lockArrow->play();
}

// --- The goods ---------------------------------------------------------------------------------------------------

void WarehouseListView::initData(const HashMap<Ref<WeaponVO>>& weapons, const HashMap<Ref<PropsVO>>& props,
                                 const HashMap<Ref<PropsVO>>& materials, const HashMap<Ref<CommodityVO>>& roles,
                                 bool init) {
    // Kept so that levelupWeapon() can build the list of weapons again without new data from the
    // caller.
    weaponTable_ = weapons;
    weapons_ = GoodsFilter::goodsOf(weapons);
    roles_ = GoodsFilter::goodsOf(roles);
    props_ = GoodsFilter::goodsOf(props);
    materials_ = GoodsFilter::goodsOf(materials);
    // onMainTab() filters and shows the capacity itself. Without `init` the player stays on the
    // chosen sub-tab.
    if (init) return onMainTab(tabMainType->index());
    filter();
    showCapacity();
}

void WarehouseListView::levelupWeapon() {
    // Read before filter() gives the list new data, and put back afterwards, so the player stays
    // at the same place.
    const double position = list->position();
    weapons_ = GoodsFilter::goodsOf(weaponTable_);
    filter();
    scrollTo(position);
}

// Neither filters nor sorts: goods that no longer fit the tab, such as those just expired, stay in
// view until the next filter().
void WarehouseListView::refresh() {
    list->refresh();
    showCapacity();
}

void WarehouseListView::scrollTo(double position) {
    list->setPosition(position);
    // The slider is moved separately from the list, and a list may have none.
    if (list->slider) list->slider->showShare(position);
}

// The expired tab gathers from all four lists and asks only whether an item has expired. The other
// tabs take one list each and use the store's filter, whose tab numbers are one higher: for PROPS,
// which is 2 here, it gets 3.
void WarehouseListView::filter() {
    const int mainTab = tabMainType->index(), subTab = tabSubType->index();
    const int32_t kind = GoodsTabs::kind(storeTab(mainTab), subTab, *btnWeapon, *btnFashion);
    Goods shown;
    const auto add = [&](const Goods& goods) {
        for (const Ref<CommodityVO>& item : goods)
            if (mainTab == EXPIRED ? item->isExpired()
                                   : GoodsFilter::filterStore(*item, storeTab(mainTab), subTab, kind))
                shown.push_back(item);
    };
    if (mainTab == WEAPONS || mainTab == EXPIRED) add(weapons_);
    if (mainTab == PROPS || mainTab == EXPIRED) add(props_);
    // Materials appear on the expired tab only.
    if (mainTab == EXPIRED) add(materials_);
    if (mainTab == ROLES || mainTab == EXPIRED) add(roles_);
    GoodsFilter::sortOwned(shown);
    list->setUserData(List<Ref<CommodityVO>>::of(shown));
    // onMainTab() reads this visibility to learn whether the tab is empty.
    txtTip->setVisible(shown.empty());
}

// Counts the main tab's whole list, whatever the sub-tab and kind hide: 12 weapons in 50 slots
// give "12/50" even if 3 are shown. Weapons are set against `weaponSize`, roles and props against
// `propSize`. The expired tab mixes several lists and so shows no capacity.
void WarehouseListView::showCapacity() {
    const int mainTab = tabMainType->index();
    const Goods& goods = mainTab == WEAPONS ? weapons_ : mainTab == ROLES ? roles_ : props_;
    txtCapacity->setVisible(mainTab != EXPIRED);
    txtCapacity->setText(text(mainTab == WEAPONS ? "weapon" : "daoju") + text("top_warehouse") + ": " +
                         toText(goods.size()) + "/" + toText(mainTab == WEAPONS ? weaponSize : propSize));
}

// --- The tabs ----------------------------------------------------------------------------------------------------

void WarehouseListView::onMainTab(int index) {
    if (index == EXPIRED) GoodsTabs::label(*tabSubType, {"all"});
    else GoodsTabs::labelSubTabs(*tabSubType, storeTab(index));
    // Goes back to the first sub-tab before filter() reads the index, since the former one may not
    // exist among the new labels.
    tabSubType->setSelectedIndex(0);
    btnWeapon->setVisible(index == WEAPONS);
    btnFashion->setVisible(index == ROLES);
    filter();
    showCapacity();
    btnFixAll->setVisible(index == WEAPONS || index == PROPS);
    btnFixAll->setLabel(text(index == WEAPONS ? "fixAll" : "propLog"));
    // Needs filter() to have run: on the expired tab the button is hidden when `txtTip` says that
    // there is nothing to delete.
    btnExpand->setVisible(index != EXPIRED || !txtTip->visible());
    btnExpand->setLabel(text(index == EXPIRED ? "deleteAll" : "kc_ws"));
}

/// Called when the player presses a drop-down list that filters by kind (`btnWeapon` or `btnFashion`). Opens the
/// sub-tab that the list filters.
void WarehouseListView::onKinds(int32_t mainTab, int32_t subTab) {
    // Does nothing if the sub-tab is open already, or if the list belongs to another main tab.
    if (tabMainType->index() == mainTab && tabSubType->index() != subTab) tabSubType->setIndex(subTab);
}

} // namespace qm
