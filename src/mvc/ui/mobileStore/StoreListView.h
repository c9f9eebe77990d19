#pragma once
#include "mvc/ui/store/StoreGoods.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class ScrollListV;
class TextTab;

namespace mobile {

/// The goods of the store: by main tab, and within it by type and currency, both chosen in one drop-down.
class StoreListView : public BaseObject {
public:
    explicit StoreListView(const Skin& skin) : BaseObject(skin, true, true) {}

    void initData(const HashMap<Ref<WeaponVO>>& weapons, const HashMap<Ref<PropsVO>>& props,
                  const HashMap<Ref<PropsVO>>& materials, const HashMap<Ref<CharacterVO>>& characters,
                  const HashMap<Ref<EvilVO>>& evils, const HashMap<Ref<EquipmentVO>>& equipments,
                  const Ref<LmtPrpsIf>& limitProps);
    void showMoney();
    /// Shows the goods in the panel beside the list.
    void setShowGoods(const Ref<CommodityVO>& commodity);

    Ref<TextTab> mainTab, secondTab, thirdTab; // `thirdTab` is the drop-down
    Ref<ScrollListV> storeListContainer;
    Ref<TextField> gMoney, vdMoney;
    RECORD(StoreListView, (BaseObject), (mainTab, secondTab, thirdTab, storeListContainer, gMoney, vdMoney))

protected:
    void built() override;

private:
    using Goods = GoodsFilter::Goods;

    void onMainTab(int index);
    void onFilterKind(int kind);
    void onType(int index);
    void onMoney(int index);
    void fillDropDown(const std::vector<std::string>& keys);
    const Goods& goodsOfTab() const;
    void filterGoods();

    StoreGoods goods_;
    int32_t type_ = 0, money_ = GoodsFilter::MONEY_ALL_TYPE;
};

} // namespace mobile

} // namespace qm
