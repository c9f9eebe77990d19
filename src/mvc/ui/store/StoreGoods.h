#pragma once
#include "mvc/vo/commodity/GoodsFilter.h"
#include "platform/data/HashMap.h"

namespace qm {

class CharacterVO;
class EquipmentVO;
class EvilVO;
class PropsVO;
class WeaponVO;
struct LmtPrpsIf;

/// The store's catalogue, in the lists from which the tabs choose their goods.
struct StoreGoods {
    using Goods = GoodsFilter::Goods;
    Goods all, weapons, equipment, props;

    void fill(const HashMap<Ref<WeaponVO>>& weapons, const HashMap<Ref<PropsVO>>& props,
              const HashMap<Ref<PropsVO>>& materials, const HashMap<Ref<CharacterVO>>& characters,
              const HashMap<Ref<EvilVO>>& evils, const HashMap<Ref<EquipmentVO>>& equipments);
    /// Sets how many pieces are left of goods that are sold in a limited number.
    void setLimits(const Ref<LmtPrpsIf>& limitProps) const;
};

} // namespace qm
