#pragma once
#include "mvc/ui/warehouse/IInventoryView.h"

namespace qm {

class Button;
class ScrollListV;

/// A list of expired goods, to renew them. `WarehouseMediator` does what its tiles ask for.
class ReneListView2 : public IInventoryView {
public:
    using Goods = List<Ref<CommodityVO>>;
    explicit ReneListView2(const Goods& values) : IInventoryView("ui.RenewalView", true, true), goods_(values) {}
    void reset(const Goods& values);

    Ref<TextField> txtTip;
    Ref<Button> btnClose;
    Ref<ScrollListV> list;
    RECORD(ReneListView2, (BaseObject), (txtTip, btnClose, list))

    // --- After goods have changed: each tile anew, and those that are renewed go ---------------------------------
    void init(const HashMap<Ref<WeaponVO>>&, const HashMap<Ref<PropsVO>>&, const HashMap<Ref<PropsVO>>&,
              const HashMap<Ref<CommodityVO>>&, const HashMap<Ref<PackageVO>>&, bool) override {}
    void refreshCurPage(const HashMap<Ref<WeaponVO>>&, const HashMap<Ref<PropsVO>>&, const HashMap<Ref<PropsVO>>&,
                        const HashMap<Ref<CommodityVO>>&, const HashMap<Ref<PackageVO>>&, bool, bool) override {}
    void refresh(bool) override { renewUpdate(); }
    void updateMoney() override {}
    void fixUpdate(const Ref<WeaponVO>&) override {}
    void releaseUpdate(const Ref<WeaponVO>&) override {}
    void equipUpdate(const Ref<WeaponVO>&, const Ref<WeaponVO>&) override {}
    void renewUpdate() override;

protected:
    void built() override;

private:
    Goods goods_;
};

} // namespace qm
