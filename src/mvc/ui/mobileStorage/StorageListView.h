/*
 * Declares the goods half of the storage screen. The three private lists are the source of what is
 * shown, and the main tab decides which of them is used. New or lost goods need initData, because
 * refresh works on the rows without rebuilding these lists.
 */
#pragma once
#include "mvc/vo/commodity/GoodsFilter.h"
#include "platform/data/HashMap.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class PropsVO;
class ScrollListV;
class TextTab;
class WeaponVO;

/// The player's goods of one kind, scrolled by dragging.
class StorageListView : public BaseObject {
public:
    explicit StorageListView(const Skin& skin) : BaseObject(skin, true, true) {}

    void initData(const HashMap<Ref<WeaponVO>>& weapons, const HashMap<Ref<PropsVO>>& props,
                  const HashMap<Ref<PropsVO>>& materials, const HashMap<Ref<CommodityVO>>& equipments);
    void refresh(); // fills the rows anew
    void showMoney();

    Ref<TextTab> mainTab, secondTab, thirdTab;
    Ref<ScrollListV> storeListContainer;
    Ref<TextField> gMoney, vdMoney;
    RECORD(StorageListView, (BaseObject), (mainTab, secondTab, thirdTab, storeListContainer, gMoney, vdMoney))

protected:
    void built() override;

private:
    using Goods = GoodsFilter::Goods;
    // Returns by value, since the weapon tabs build a new list and filterGoods sorts the result.
    Goods goodsOfTab() const;
    void filterGoods();

    Goods weapons_, equipments_, props_;
};

} // namespace qm
