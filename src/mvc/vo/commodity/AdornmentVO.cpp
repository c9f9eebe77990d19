/*
 * Builds adornments either from a row of the goods table or, for an owned piece, from the server's
 * record and the catalogue's entry, and tells where their bundles lie. Material and model are
 * fetched and versioned apart: the material by the adornment's own name, the model by the shared
 * one.
 */
#include "mvc/vo/commodity/AdornmentVO.h"

#include "mvc/vo/AssetFolder.h"
#include "mvc/vo/Attributes.h"
#include "zgamenet/logicServerData/Goods.h"

namespace qm {

Ref<AdornmentVO> AdornmentVO::valueOfXML(const Xml& row) {
    auto adornment = make<AdornmentVO>();
    adornment->readRow(row);
    // Must follow readRow, which has just stored the row's own priority.
    adornment->priority = 0; // adornments keep the order of the table
    adornment->readPrices(row.child("shuxing"));
    read(row, "mc", adornment->mc);
    read(row.child("shuxing"), "anchor", adornment->anchor);
    // Looks the offers up by id, so the row has to be read before.
    adornment->attachOffers();
    return adornment;
}

Ref<AdornmentVO> AdornmentVO::getData(const Ref<EquipmentInfo>& info) {
    Ref<AdornmentVO> entry = info ? entryOf<AdornmentVO>(info->id) : Ref<AdornmentVO>();
    if (!entry) return {};
    auto adornment = make<AdornmentVO>();
    adornment->takeOwned(*entry, *info);
    // These two fields belong to adornments alone, so takeOwned does not bring them.
    adornment->mc = entry->mc;
    adornment->anchor = entry->anchor;
    return adornment;
}

namespace {
AssetFolder folder(const std::string& name) {
    return AssetFolder::of<AdornmentVersionConfig>("assets/adornment/" + name, name);
}
} // namespace

std::string AdornmentVO::materialVersion() const { return AdornmentVersionConfig::version(name); }
std::string AdornmentVO::modelVersion() const { return AdornmentVersionConfig::version(modelName()); }
std::string AdornmentVO::materialUrl() const { return folder(name).url("material.reel"); }
std::string AdornmentVO::backupMaterialUrl() const { return folder(name).backup("material.reel"); }
std::string AdornmentVO::modelUrl() const { return folder(modelName()).url(modelName() + ".reel"); }
std::string AdornmentVO::backupModelUrl() const { return folder(modelName()).backup(modelName() + ".reel"); }

} // namespace qm
