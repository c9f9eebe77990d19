#pragma once
#include "mvc/ui/store/StoreGoods.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class Button;
class DropList2;
class ScrollListV;
class StoreEvent;
class TextTab;

/// The goods of the store, chosen by main tab, sub-tab and currency, and in two sub-tabs also by kind.
class StoreListView : public BaseObject {
public:
    explicit StoreListView(const Skin& skin) : BaseObject(skin, true, true) {}

    void initData(const HashMap<Ref<WeaponVO>>& weapons, const HashMap<Ref<PropsVO>>& props,
                  const HashMap<Ref<PropsVO>>& materials, const HashMap<Ref<CharacterVO>>& characters,
                  const HashMap<Ref<EvilVO>>& evils, const HashMap<Ref<EquipmentVO>>& equipments,
                  const Ref<LmtPrpsIf>& limitProps);
    void refreshLimitNumProp(const Ref<LmtPrpsIf>& limitProps);
    void showTab(int32_t mainTab, int32_t subTab = 0);
    void showMoney();

    Ref<TextTab> tabMainType, tabSubType;
    Ref<DropList2> dropType, btnWeapon, btnFashion; // filters by currency, kind of weapon, kind of adornment
    Ref<ScrollListV> list;
    Ref<TextField> txtGST, txtGS, txtGCoinT, txtGCoin, txtScoreT, txtScore; // balances; nothing fills `txtScore`
    Ref<TextField> txtTip;
    Ref<Button> btnTest; // hidden, without a use
    RECORD(StoreListView, (BaseObject),
           (tabMainType, tabSubType, dropType, btnWeapon, btnFashion, list, txtGST, txtGS, txtGCoinT, txtGCoin,
            txtScoreT, txtScore, txtTip, btnTest))

protected:
    void built() override;

private:
    void onMainTab(int index);
    void onKinds(int32_t mainTab, int32_t subTab);
    void onPreBuy(StoreEvent& event);
    const StoreGoods::Goods& pool() const;
    void filter();

    StoreGoods _goods;
    List<Ref<CommodityVO>> _showGoods;
};

} // namespace qm
