#pragma once
#include "platform/data/HashMap.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class AdornmentVO;
class CharacterVO;
class EquipmentVO;
class EvilVO;
class PropsVO;
class StoreEvent;
class StoreListView;
class StoreShowView;
class WeaponVO;
struct LmtPrpsIf;

/// The store of the desktop lobby: the goods, and the player's figure, which tries them on.
class StoreView3 : public BaseObject {
public:
    StoreView3() : BaseObject("ui.ShopNewView", true, true) {}

    /// Fills the store with the catalogue. `limitProps`: how many pieces are left of goods that are sold in a limited
    /// number.
    void initData(const HashMap<Ref<WeaponVO>>& weapons, const HashMap<Ref<PropsVO>>& props,
                  const HashMap<Ref<PropsVO>>& materials, const HashMap<Ref<CharacterVO>>& characters,
                  const HashMap<Ref<EvilVO>>& evils, const HashMap<Ref<EquipmentVO>>& equipments,
                  const Ref<LmtPrpsIf>& limitProps);
    void updateMoney();
    void continueRender(); // goes on drawing the player's figure
    void stopRender();

    Ref<StoreShowView> show;
    Ref<StoreListView> shop;
    RECORD(StoreView3, (BaseObject), (show, shop))

protected:
    void built() override;

private:
    void onShow(StoreEvent& event);

    std::vector<Ref<AdornmentVO>> tried_; // adornments tried on, at most one of each type
};

} // namespace qm
