#pragma once
#include "platform/data/HashMap.h"
#include "uikit/component/BaseObject.h"

namespace qm {

class CharacterVO;
class EquipmentVO;
class EvilVO;
class PropsVO;
class WeaponVO;
struct LmtPrpsIf;

/// The store of the desktop lobby. It isn't shown yet.
class StoreView3 : public BaseObject {
public:
    virtual void initData(const HashMap<Ref<WeaponVO>>&, const HashMap<Ref<PropsVO>>&, const HashMap<Ref<PropsVO>>&,
                          const HashMap<Ref<CharacterVO>>&, const HashMap<Ref<EvilVO>>&,
                          const HashMap<Ref<EquipmentVO>>&, const Ref<LmtPrpsIf>&) {}
    virtual void updateMoney() {}
    virtual void continueRender() {} // of the character's preview
    virtual void stopRender() {}

    struct Show {
        void changeWarehouseRole() {}
    } show;
    struct Shop {
        void refreshLimitNumProp(const Ref<LmtPrpsIf>&) {}
    } shop;
};

} // namespace qm
