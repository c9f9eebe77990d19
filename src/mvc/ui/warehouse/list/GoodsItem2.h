#pragma once
#include "platform/core/PerWorker.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class CommodityVO;
class GoodsHover;
class PicContainer;
class SureConfirm;
class TextButton;
class WeaponVO;

/// A tile for goods, given as `userData`: goods for sale in a store, or owned ones. In the warehouse the tile also
/// shows the durability or quantity, and can mark goods as expired, packed or worn. The tile's buttons send bubbling
/// events (`StoreEvent`, `WarehouseEvent`, `GoodsEvent`).
class GoodsItem2 : public BaseObject {
public:
    static constexpr int32_t STORE = 1, WAREHOUSE = 2; // any other scene: owned goods without durability and marks
    struct Statics {
        int32_t scene = 0; // for all tiles; set it before you fill them
    };
    static Statics& s() { return perWorker<Statics>(); }

    explicit GoodsItem2(const Skin& skin);

    void setUserData(const Value& goods) override;
    void reset(const Ref<CommodityVO>& goods);
    const Ref<CommodityVO>& commondity() const { return goods_; }
    void updateNaijiu();
    void updateNum();
    void showPackageLabel();
    void closeConfirm();
    void destroy() override;

    Ref<PicContainer> itemImage, flag, bg;
    Ref<TextButton> btnRepair, btnDelete, btnBuy; // a skin may lack these and `bg`
    Ref<TextField> txtName, txtDuring, txtPrice;

protected:
    void built() override;

private:
    enum class Repair { none, renew, fix, use, takeOff };
    Repair repairOf() const;
    bool renewable() const;
    void showButtons();
    void showPrice();
    void onRepair();
    void onDelete();
    void onBuy();
    void onClick();

    Ref<CommodityVO> goods_;
    bool pressed_ = false; // whether a button was pressed: the click that follows isn't for the tile
    Ref<GoodsHover> hover_;
    Ref<SureConfirm> notice_;
};

} // namespace qm
