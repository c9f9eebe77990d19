#pragma once
#include "mvc/vo/commodity/CommodityVO.h"

#include <cmath>

namespace qm {

struct EquipmentInfo;

/// What a player wears or has at hand: helmets, armour, spray paint, grenade bags.
class EquipmentVO : public CommodityVO {
public:
    static Ref<EquipmentVO> valueOfXML(const Xml& row);
    static Ref<EquipmentVO> getData(const Ref<EquipmentInfo>& info); // of adornments too; none for an unknown id

    int32_t equipState = 0; // 1 while worn
    bool isInUse() const override { return equipState == 1; }
    double factor = NAN;
    int32_t useTime = 0; // sprays that a paint has in a battle
    List<std::string> vipUseTime;

protected:
    void takeOwned(const EquipmentVO& entry, const EquipmentInfo& info);
};

} // namespace qm
