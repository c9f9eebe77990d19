#pragma once
#include "platform/data/HashMap.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class CharacterVO;
class CommodityVO;
class EquipmentVO;
class EvilVO;
class PropsVO;
namespace mobile {
class StoreListView;
class StoreShowView;
} // namespace mobile
class WeaponVO;
struct LmtPrpsIf;

/// The store: a list of goods, and one of them in detail.
class MobileStoreView : public BaseObject {
public:
    static constexpr std::string_view viewName = "MobileStoreView";
    MobileStoreView() : BaseObject("ui.mobile.storeView", true, true) {}

    /// Takes the catalogue by kinds, and the remaining stock of limited goods.
    void initData(const HashMap<Ref<WeaponVO>>& weapons, const HashMap<Ref<PropsVO>>& props,
                  const HashMap<Ref<PropsVO>>& materials, const HashMap<Ref<CharacterVO>>& characters,
                  const HashMap<Ref<EvilVO>>& evils, const HashMap<Ref<EquipmentVO>>& equipments,
                  const Ref<LmtPrpsIf>& limitProps);
    void updateMoney();
    void setShowGoods(const Ref<CommodityVO>& commodity); // null clears the panel

    Ref<mobile::StoreShowView> storeShowView;
    Ref<mobile::StoreListView> storeListView;
    RECORD(MobileStoreView, (BaseObject), (storeShowView, storeListView))

protected:
    void built() override;

private:
    void onRelease();
};

} // namespace qm
