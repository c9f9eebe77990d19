/*
 * Shows the player's goods under four main tabs, together with his two balances. initData stores
 * the goods as three lists and then filters them, and a tab change runs the same filter through
 * selectedHandler. filterGoods takes the goods of the current tab, sorts them and hands them to
 * the scroll list, which shows them in StorageListItemView rows.
 */
#include "mvc/ui/mobileStorage/StorageListView.h"

#include "config/LanManager.h"
#include "hub/QMGameEngine.h"
#include "mvc/ui/mobileStorage/StorageListItemView.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/ScrollList.h"
#include "uikit/component/TextTab.h"

namespace qm {

RECORD_TABLE(StorageListView)

namespace {

constexpr int PRIMARY = 0, SECONDARY = 1, EQUIPMENT = 2, PROPS = 3; // main tabs

} // namespace

void StorageListView::built() {
    mainTab->setLabels({"主武器", "副武器", "装备", "道具"});
    // Four labels leave the button at index 4 without one, so it is hidden.
    mainTab->btnArr().at(4)->setVisible(false);
    mainTab->selectedHandler = bind(this, &StorageListView::filterGoods);
    secondTab->setLabels({"类型", "货币"});
    for (const Ref<ILabelBtn>& button : secondTab->btnArr()) button->setDisable(true); // filters work only in the store
    thirdTab->setVisible(false);

    storeListContainer->setRender(RenderClass::of<StorageListItemView>(), 1, Rect{0, 5, 1174, 786}, 1164, 262);
    showMoney();
}

void StorageListView::showMoney() {
    const PlayerVO& player = *QMGameEngine::s().chaPlayer;
    vdMoney->setText(text("rmb") + ":" + toText(player.realMoney));
    gMoney->setText(text("youxibi") + ":" + toText(player.gold));
}

// --- The goods ---------------------------------------------------------------------------------------------------

void StorageListView::initData(const HashMap<Ref<WeaponVO>>& weapons, const HashMap<Ref<PropsVO>>& props,
                               const HashMap<Ref<PropsVO>>&, const HashMap<Ref<CommodityVO>>& equipments) {
    weapons_ = GoodsFilter::goodsOf(weapons);
    props_ = GoodsFilter::goodsOf(props);
    equipments_ = GoodsFilter::goodsOf(equipments);
    // An index below 0 means that no tab is chosen yet; choosing one fills the list through
    // selectedHandler, which built must have bound by then. On later calls the player stays on his
    // tab and only the filter runs again.
    if (mainTab->index() < 0) mainTab->setIndex(PRIMARY);
    else filterGoods();
}

StorageListView::Goods StorageListView::goodsOfTab() const {
    const int tab = mainTab->index();
    if (tab == EQUIPMENT) return equipments_;
    if (tab == PROPS) return props_;
    Goods shown;
    for (const Ref<CommodityVO>& item : weapons_) {
        // The cast is not checked, so weapons_ may hold nothing but WeaponVO; initData fills it
        // from the weapon map alone.
        const Ref<WeaponVO> weapon = item.as<WeaponVO>();
        const int32_t kind = weapon->weaponType();
        if (weapon->ldLevel >= WeaponVO::KING_WEAPON_LEVEL) continue;
        // The condition picks between two tests: SECONDARY takes types 2 to 4, the other weapon
        // tab only type 1. A weapon of type 3 is listed under SECONDARY, one of type 5 under
        // neither.
        if (tab == SECONDARY ? kind >= 2 && kind <= 4 : kind == 1) shown.push_back(item);
    }
    return shown;
}

void StorageListView::filterGoods() {
    // This is a copy, so sorting it leaves the stored lists in their order.
    Goods shown = goodsOfTab();
    if (mainTab->index() == PRIMARY) GoodsFilter::sortRecommendGoords(shown);
    else GoodsFilter::sortGoods(shown);
    storeListContainer->setUserData(List<Ref<CommodityVO>>::of(shown));
}

void StorageListView::refresh() { storeListContainer->refresh(); }

} // namespace qm
