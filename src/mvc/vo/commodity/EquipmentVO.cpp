/*
 * Builds equipment in two ways: catalogue entries from table rows, and the player's own pieces as
 * new objects that take over an entry through copyEntry and add dates and wearing state from the
 * info. The entry itself is not written to.
 */
#include "mvc/vo/commodity/EquipmentVO.h"

#include "mvc/vo/Attributes.h"
#include "platform/core/Text.h"
#include "zgamenet/logicServerData/Goods.h"

namespace qm {

Ref<EquipmentVO> EquipmentVO::valueOfXML(const Xml& row) {
    auto equipment = make<EquipmentVO>();
    const Xml shuxing = row.child("shuxing");
    equipment->readRow(row);
    equipment->readPrices(shuxing);
    read(row, "factor", equipment->factor);
    read(shuxing, "sycs", equipment->useTime);
    equipment->vipUseTime = List<std::string>::of(split(shuxing.attr("vipsycs"), ","));
    equipment->attachOffers();
    return equipment;
}

Ref<EquipmentVO> EquipmentVO::getData(const Ref<EquipmentInfo>& info) {
    // A null info and an id without an entry both end in an empty Ref, so callers must test the
    // result.
    Ref<EquipmentVO> entry = info ? entryOf<EquipmentVO>(info->id) : Ref<EquipmentVO>();
    if (!entry) return {};
    auto equipment = make<EquipmentVO>();
    equipment->takeOwned(*entry, *info);
    return equipment;
}

void EquipmentVO::takeOwned(const EquipmentVO& entry, const EquipmentInfo& info) {
    copyEntry(entry);
    buyDate = info.st;
    endDate = info.et;
    equipState = info.ie;
}

} // namespace qm
