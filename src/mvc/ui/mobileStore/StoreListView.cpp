/*
 * Lists the store's goods by main tab and narrows them by type and currency. The main tabs, the
 * two filter buttons and the drop-down all lead to filterGoods, which reads the current tab, type_
 * and money_ and rebuilds the list from goods_. It also sets the price mode that the rows use and
 * puts the first match into the detail panel. One drop-down, thirdTab, serves both filters, with
 * its entries and handler exchanged each time it opens.
 */
#include "mvc/ui/mobileStore/StoreListView.h"

#include "config/LanManager.h"
#include "hub/QMGameEngine.h"
#include "mvc/ui/mobileStore/MobileStoreView.h"
#include "mvc/ui/mobileStore/StoreListItemView.h"
#include "mvc/ui/store/StoreItem3.h"
#include "mvc/vo/commodity/CharacterVO.h"
#include "mvc/vo/commodity/EquipmentVO.h"
#include "mvc/vo/commodity/EvilVO.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/ScrollList.h"
#include "uikit/component/TextTab.h"
#include "zgamenet/logicServerData/Store.h"

namespace qm::mobile {

RECORD_TABLE(StoreListView)

namespace {

// These numbers follow the order of the labels in built and of the rows in typeKeys, and
// filterGoods passes them to GoodsFilter::filterType. A new or moved tab has to be changed in all
// of these places.
constexpr int HOT = 0, PRIMARY = 1, SECONDARY = 2, EQUIPMENT = 3; // main tabs; the one after these shows the props

/// The drop-down's entries, as keys of their texts.
const std::vector<std::string> typeKeys[] = {
    {"all", "storeType01", "storeType02", "storeType03", "storeType04"},
    {"storeTypeWeapon0", "storeTypeWeapon1", "storeTypeWeapon2", "storeTypeWeapon3", "storeTypeWeapon4",
     "storeTypeWeapon5"},
    {"all", "storeType11", "storeType12", "storeType13"},
    {"all", "storeType21", "storeType22", "storeType23", "storeType24"},
    {"all", "storeType31", "storeType32"},
};
// An entry's position becomes money_ and goes to GoodsFilter::filterList as it is, so the order
// here carries meaning.
const std::vector<std::string> moneyKeys{"storeTypeBuy0", "storeTypeBuy1", "storeTypeBuy2"};

} // namespace

void StoreListView::built() {
    mainTab->setLabels({"热卖", "主武器", "副武器", "装备", "道具"});
    mainTab->selectedHandler = bind(this, &StoreListView::onMainTab);
    secondTab->setLabels({"类型", "货币"});
    secondTab->selectedHandler = bind(this, &StoreListView::onFilterKind);
    thirdTab->setVisible(false);

    storeListContainer->setRender(RenderClass::of<StoreListItemView>(), 1, Rect{0, 5, 1174, 786}, 1164, 262);
    // The list starts out empty, so it has valid data until initData delivers the catalogue.
    storeListContainer->setUserData(List<Ref<CommodityVO>>::of());
    showMoney();
}

void StoreListView::showMoney() {
    const PlayerVO& player = *QMGameEngine::s().chaPlayer;
    vdMoney->setText(text("rmb") + ":" + toText(player.realMoney));
    gMoney->setText(text("youxibi") + ":" + toText(player.gold));
}

// Rows call this on a click and filterGoods after each filtering. The detail panel belongs to the
// screen above, so the goods, or null, are passed upwards.
void StoreListView::setShowGoods(const Ref<CommodityVO>& commodity) {
    if (auto screen = parentObject.lock().as<MobileStoreView>()) screen->setShowGoods(commodity);
}

// --- The goods ---------------------------------------------------------------------------------------------------

void StoreListView::initData(const HashMap<Ref<WeaponVO>>& weapons, const HashMap<Ref<PropsVO>>& props,
                             const HashMap<Ref<PropsVO>>& materials, const HashMap<Ref<CharacterVO>>& characters,
                             const HashMap<Ref<EvilVO>>& evils, const HashMap<Ref<EquipmentVO>>& equipments,
                             const Ref<LmtPrpsIf>& limitProps) {
    goods_.fill(weapons, props, materials, characters, evils, equipments);
    goods_.setLimits(limitProps);
    // Selecting the tab is what fills the list, by way of onMainTab and filterGoods; goods_ must
    // therefore be complete before this line.
    mainTab->setIndex(HOT);
}

const StoreListView::Goods& StoreListView::goodsOfTab() const {
    switch (mainTab->index()) {
    case HOT: return goods_.all;
    case PRIMARY:
    // Both weapon tabs share one list; filterType tells them apart by the tab number it is given.
    case SECONDARY: return goods_.weapons;
    case EQUIPMENT: return goods_.equipment;
    default: return goods_.props;
    }
}

void StoreListView::filterGoods() {
    const int tab = mainTab->index();
    Goods shown;
    for (const Ref<CommodityVO>& item : goodsOfTab())
        if (GoodsFilter::filterType(*item, tab, type_) && GoodsFilter::filterList(*item, money_)) shown.push_back(item);
    // Goods under HOT get the recommendation order, those under the other tabs the ordinary one.
    if (tab == HOT) GoodsFilter::sortRecommendGoords(shown);
    else GoodsFilter::sortGoods(shown);

    // This must be set before the rows get their goods, because StoreListItemView reads it while
    // it works out the price. Tabs other than HOT sell at the regular price.
    StoreItem3::s().original = tab != HOT;
    storeListContainer->setUserData(List<Ref<CommodityVO>>::of(shown));
    // With no match the null clears the detail panel, so it doesn't keep showing goods that the
    // filter has removed.
    setShowGoods(shown.empty() ? nullptr : shown.front());
}

// --- The tabs ----------------------------------------------------------------------------------------------------

void StoreListView::onMainTab(int) {
    // A new tab drops both filters, as a type number has another meaning there: entry 1 is
    // storeType01 under HOT but storeTypeWeapon1 under PRIMARY.
    money_ = GoodsFilter::MONEY_ALL_TYPE;
    thirdTab->setIndex(0);
    type_ = 0;
    filterGoods();
}

void StoreListView::onFilterKind(int kind) {
    const bool byMoney = kind == 1;
    // With no main tab selected the index is negative; max turns it into 0, the row of HOT, and
    // keeps the lookup within the table.
    fillDropDown(byMoney ? moneyKeys : typeKeys[std::max(mainTab->index(), 0)]);
    // The same buttons set either type_ or money_, so the handler has to change together with the
    // labels.
    thirdTab->selectedHandler = byMoney ? bind(this, &StoreListView::onMoney) : bind(this, &StoreListView::onType);
    // MobileStoreView::onRelease hides the drop-down again when the pointer is next released.
    thirdTab->setVisible(true);
}

void StoreListView::fillDropDown(const std::vector<std::string>& keys) {
    std::vector<std::string> labels;
    for (const std::string& key : keys) labels.push_back(lang(key));
    thirdTab->setLabels(labels);
    // The bar can have more buttons than there are entries. For the three currencies, buttons 0 to
    // 2 are shown and the rest hidden; a longer list later makes its buttons visible again.
    for (size_t i = 0; i < thirdTab->btnArr().size(); ++i) thirdTab->btnArr()[i]->setVisible(i < labels.size());
}

void StoreListView::onType(int index) {
    // Only this filter changes; money_ keeps its value, so type and currency narrow the list
    // together.
    type_ = index;
    filterGoods();
}
void StoreListView::onMoney(int index) {
    money_ = index;
    filterGoods();
}

} // namespace qm::mobile
