#include "mvc/ui/store/StoreListView.h"

#include "config/LanManager.h"
#include "hub/QMGameEngine.h"
#include "mvc/events/StoreEvent.h"
#include "mvc/ui/common/components/DropList2.h"
#include "mvc/ui/store/StoreItem3.h"
#include "mvc/vo/commodity/CommodityVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/ScrollList.h"
#include "uikit/component/TextTab.h"

namespace qm {

RECORD_TABLE(StoreListView)

namespace {

using Keys = std::vector<const char*>;
enum MainTab { HOT, WEAPONS, EQUIPMENT, PROPS };
constexpr int32_t PRIMARY = 1, FASHION = 4; // the sub-tabs with a list of kinds

std::vector<std::string> texts(const Keys& keys) {
    std::vector<std::string> all;
    for (const char* key : keys) all.push_back(*key ? LanManager::instance().getLang(key) : "");
    return all;
}

std::vector<std::string> subTabs(int mainTab) {
    switch (mainTab) {
    case WEAPONS: return texts({"all", "", "storeType11", "storeType12", "storeType13"}); // the list covers one
    case EQUIPMENT: return texts({"all", "storeType21", "storeType22", "storeType23", "storeType24"});
    case PROPS: return texts({"all", "storeType31", "storeType32"});
    default: return texts({"all", "storeType01", "storeType02", "storeType03", "storeType04"});
    }
}

void showLabels(TextTab& tab, const std::vector<std::string>& labels) {
    tab.setLabels(labels);
    for (size_t i = 0; i < tab.btnArr().size(); ++i) tab.btnArr()[i]->setVisible(i < labels.size());
}

} // namespace

void StoreListView::built() {
    BaseObject::built();
    const LanManager& lang = LanManager::instance();
    txtGST->setText(lang.getText("rmb") + ":");
    txtGCoinT->setText(lang.getText("youxibi") + ":");
    txtTip->setText(lang.getLang("noGoods"));
    txtTip->setVisible(false);
    list->setRender(RenderClass::of<StoreItem3>(), 2);
    list->setEnableMouseWheel(true);

    const auto choice = [this](const Ref<DropList2>& drop, const Keys& keys) {
        drop->setDataProvider(List<std::string>::of(texts(keys)));
        drop->selectedHandler = guarded(this, [this](int) { filter(); });
    };
    choice(dropType, {"storeTypeBuy0", "storeTypeBuy1", "storeTypeBuy2"});
    choice(btnWeapon, {"storeTypeWeapon0", "storeTypeWeapon1", "storeTypeWeapon2", "storeTypeWeapon3",
                       "storeTypeWeapon4", "storeTypeWeapon5"});
    choice(btnFashion, {"storeTypeFashion0", "storeTypeFashion6"});
    btnWeapon->addEventListener("mouseDown", guarded(this, [this] { onKinds(WEAPONS, PRIMARY); }));
    btnFashion->addEventListener("mouseDown", guarded(this, [this] { onKinds(EQUIPMENT, FASHION); }));
    showLabels(*tabMainType, texts({"storeType0", "storeType1", "storeType2", "storeType3"}));
    tabMainType->selectedHandler = bind(this, &StoreListView::onMainTab);
    tabSubType->selectedHandler = guarded(this, [this](int) { filter(); });
    showMoney();
    addEventListener(StoreEvent::PRE_BUY, bind(this, &StoreListView::onPreBuy));
}

void StoreListView::showMoney() {
    const PlayerVO& player = *QMGameEngine::s().chaPlayer;
    txtGS->setText(toText(player.realMoney));
    txtGCoin->setText(toText(player.gold));
}

// --- The goods ---------------------------------------------------------------------------------------------------

void StoreListView::initData(const HashMap<Ref<WeaponVO>>& weapons, const HashMap<Ref<PropsVO>>& props,
                             const HashMap<Ref<PropsVO>>& materials, const HashMap<Ref<CharacterVO>>& characters,
                             const HashMap<Ref<EvilVO>>& evils, const HashMap<Ref<EquipmentVO>>& equipments,
                             const Ref<LmtPrpsIf>& limitProps) {
    goods_.fill(weapons, props, materials, characters, evils, equipments);
    goods_.setLimits(limitProps);
    tabMainType->setIndex(HOT);
}

void StoreListView::refreshLimitNumProp(const Ref<LmtPrpsIf>& limitProps) {
    goods_.setLimits(limitProps);
    list->refresh();
}

const StoreGoods::Goods& StoreListView::pool() const {
    switch (tabMainType->index()) {
    case WEAPONS: return goods_.weapons;
    case EQUIPMENT: return goods_.equipment;
    case PROPS: return goods_.props;
    default: return goods_.all;
    }
}

void StoreListView::filter() {
    const int mainTab = tabMainType->index(), subTab = tabSubType->index();
    if (mainTab < 0 || subTab < 0) return;
    const int kind = mainTab == WEAPONS && subTab == PRIMARY     ? btnWeapon->index()
                     : mainTab == EQUIPMENT && subTab == FASHION ? btnFashion->index()
                                                                 : 0;
    StoreGoods::Goods shown;
    for (const Ref<CommodityVO>& item : pool())
        if (GoodsFilter::filterStore(*item, mainTab, subTab, kind) && GoodsFilter::filterList(*item, dropType->index()))
            shown.push_back(item);
    if (mainTab == HOT) GoodsFilter::sortRecommendGoords(shown);
    else GoodsFilter::sortGoods(shown);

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
    showLabels(*tabSubType, subTabs(index));
    btnWeapon->setVisible(index == WEAPONS);
    btnFashion->setVisible(index == EQUIPMENT);
    tabSubType->setSelectedIndex(0);
    filter();
}

/// A list of kinds is about its sub-tab.
void StoreListView::onKinds(int32_t mainTab, int32_t subTab) {
    if (tabMainType->index() == mainTab && tabSubType->index() != subTab) tabSubType->setIndex(subTab);
}

void StoreListView::onPreBuy(StoreEvent& event) {
    const auto request = make<StoreEvent>(StoreEvent::BUY, true, false, event.prop);
    request->original = event.original;
    request->arr = _showGoods;
    dispatchEvent(request);
}

} // namespace qm
