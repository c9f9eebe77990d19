#pragma once
#include "mvc/vo/commodity/GoodsFilter.h"
#include "platform/data/HashMap.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class DropList2;
class PropsVO;
class ScrollListV;
class TextButton;
class TextTab;
class WeaponVO;

/// All that the player owns, by main tab and sub-tab as in the store; the last tab holds what has expired.
class WarehouseListView : public BaseObject {
public:
    explicit WarehouseListView(const Skin& skin) : BaseObject(skin, true, true) {}

    /// `roles`: characters, infected characters, and what they wear. `init`: go back to the first sub-tab.
    void initData(const HashMap<Ref<WeaponVO>>& weapons, const HashMap<Ref<PropsVO>>& props,
                  const HashMap<Ref<PropsVO>>& materials, const HashMap<Ref<CommodityVO>>& roles, bool init = false);
    void refresh(); // called when goods have changed in place; keeps their order
    void levelupWeapon();
    void showMoney();
    /// Sets the numbers of slots; that for materials isn't shown. `lock`: state of the warehouse's lock. If it is 0 (no
    /// password set yet), an arrow points at the lock's button.
    void setWarehouseSize(int32_t weapons, int32_t props, int32_t materials, int32_t lock = 1);
    void scrollTo(double position); // of the list, 0 to 1

    int32_t weaponSize = 0, propSize = 0;

    Ref<TextTab> tabMainType, tabSubType;
    Ref<DropList2> btnWeapon, btnFashion; // filters by kind of weapon, kind of adornment
    Ref<DropList2> dropType;              // filter by currency: only for the store, hidden here
    Ref<ScrollListV> list;
    Ref<TextField> txtGST, txtGS, txtGCoinT, txtGCoin, txtScoreT, txtScore; // balances; nothing fills `txtScore`
    Ref<TextField> txtCapacity, txtTip;
    // On the tab of expired goods `btnExpand` deletes them all; on the tab of props `btnFixAll` opens the log of goods.
    Ref<TextButton> btnExpand, btnFixAll, btnLock;
    Ref<Clip> lockArrow;
    RECORD(WarehouseListView, (BaseObject),
           (tabMainType, tabSubType, btnWeapon, btnFashion, dropType, list, txtGST, txtGS, txtGCoinT, txtGCoin,
            txtScoreT, txtScore, txtCapacity, txtTip, btnExpand, btnFixAll, btnLock, lockArrow))

protected:
    void built() override;

private:
    using Goods = GoodsFilter::Goods;
    void onMainTab(int index);
    void onKinds(int32_t mainTab, int32_t subTab);
    void filter();
    void showCapacity();
    void want(const char* event);

    HashMap<Ref<WeaponVO>> weaponTable_;
    Goods weapons_, roles_, props_, materials_;
};

} // namespace qm
