/*
 * Reads playable characters from the goods table, with a part that infected ones share, and makes
 * owned characters from the server's record. The row itself holds the store data, while the child
 * elements hold prices, movement, body and sounds. Bundle addresses follow from the character's
 * name, and the names inside a bundle from the side played.
 */
#include "mvc/vo/commodity/CharacterVO.h"

#include "mvc/vo/AssetFolder.h"
#include "mvc/vo/Attributes.h"
#include "zgamenet/logicServerData/Goods.h"

namespace qm {

void FigureVO::readFigure(const Xml& row) {
    readRow(row);
    readPrices(row.child("shuxing"));
    readStacking(row.child("shuxing"));
    read(row.child("shuxing"), "fpAnim1", fpAnim1, "fpAnim2", fpAnim2, "tpUpAnim", tpUpAnim, "tpLowAnim", tpLowAnim,
         "pdsd", runningSpeed, "zksj", hangTime, "sm", life, "yzsj", stiffnessTime, "dlydxs", fallStiffnessSlowRate,
         "dljssj", fallStiffnessTime, "chang", characterLength, "kuan", characterWidth, "gao", characterHeight,
         "dungao", characterSquatHeight, "dlss", fallHarmCoefficient, "aqgd", safeSpeed);
    read(row.child("xishu"), "dzxs", squatMoveCoefficient, "mzxs", slowMoveCoefficient);
    read(row.child("sound"), "soundType", soundType);
    // Needs the id that readRow has set, as the offers are found by it.
    attachOffers();
}

void FigureVO::takeOwned(const FigureVO& entry, const EquipmentInfo& info) {
    // Brings only the store data over. Animations, movement and body values are not copied and
    // keep their defaults in an owned item.
    copyEntry(entry);
    buyDate = info.st;
    endDate = info.et;
    equipState = info.ie;
}

namespace {
AssetFolder bundles(const std::string& name) {
    return AssetFolder::of<ChaVersionConfig>("assets/character/" + name, name);
}
// Infected characters take their info picture from this folder too, although their small pictures
// have a folder of their own in CommodityVO.
AssetFolder pictures() { return AssetFolder::of("assets/props/jiaose", "propsJiaosePic"); }
} // namespace

std::string FigureVO::version() const { return ChaVersionConfig::version(name); }
std::string FigureVO::materialUrl() const { return bundles(name).url("material.reel"); }
std::string FigureVO::backupMaterialUrl() const { return bundles(name).backup("material.reel"); }
std::string FigureVO::modelUrl() const { return bundles(name).url("model.reel"); }
std::string FigureVO::backupModelUrl() const { return bundles(name).backup("model.reel"); }
std::string FigureVO::infoUrl() const { return pictures().url("info/" + name + ".png"); }
std::string FigureVO::backupInfoUrl() const { return pictures().backup("info/" + name + ".png"); }

Ref<CharacterVO> CharacterVO::valueOfXML(const Xml& row) {
    auto character = make<CharacterVO>();
    character->readFigure(row);
    read(row.child("shuxing"), "showUpAnim", character->showUpAnim, "showLowAnim", character->showLowAnim, "bzfz",
         character->standardLoad, "fz", character->load, "hj", character->armor);
    read(row.child("sound"), "radio", character->radio);
    return character;
}

Ref<CharacterVO> CharacterVO::getData(const Ref<EquipmentInfo>& info) {
    // A null record ends here without being counted, while an id that the catalogue lacks is
    // counted by entryOf.
    Ref<CharacterVO> entry = info ? entryOf<CharacterVO>(info->id) : Ref<CharacterVO>();
    if (!entry) return {};
    auto character = make<CharacterVO>();
    character->takeOwned(*entry, *info);
    return character;
}

std::string CharacterVO::getFp1ModelName(int32_t team) const { return getTeam(team) + "_fp1"; }
std::string CharacterVO::getFp2ModelName(int32_t team) const { return getTeam(team) + "_fp2"; }
std::string CharacterVO::getTpUpModelName(int32_t team) const { return getTeam(team) + "_tp_up"; }
std::string CharacterVO::getTpLowModelName(int32_t team) const { return getTeam(team) + "_tp_low"; }
// Materials carry the character's name, models do not: for a character x on side 1 the material is
// ct_fp_x and the first model ct_fp1. A side other than 1 gives the prefix t.
std::string CharacterVO::getFpMaterialName(int32_t team) const { return getTeam(team) + "_fp_" + name; }
std::string CharacterVO::getTpMaterialName(int32_t team) const { return getTeam(team) + "_tp_" + name; }

} // namespace qm
