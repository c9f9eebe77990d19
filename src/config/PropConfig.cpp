/*
 * Builds the goods catalogue from XML and looks goods up by id across its six tables. `fill`
 * empties the tables, sends each row to the one for its type and puts weapons, props and
 * characters in the order of their priority. `find` does the search behind `getCommodity` and
 * `getTypeById`. Award lookups try a fixed list of currencies and points first and then fall back
 * on the catalogue. Featured goods are kept as ids and resolved when shown, so their list can be
 * read before or after the goods.
 */
#include "config/PropConfig.h"

#include "config/LanManager.h"
#include "config/ServerConfig.h"
#include "config/VersionConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/commodity/AdornmentVO.h"
#include "mvc/vo/commodity/CharacterVO.h"
#include "mvc/vo/commodity/EvilVO.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "platform/core/PerWorker.h"

namespace qm {

PropConfig& PropConfig::instance() { return perWorker<PropConfig>(); }

// --- Reading -----------------------------------------------------------------------------------------------------

namespace {

// Both arguments must agree on `T`, which is why an adornment is turned into a `Ref<EquipmentVO>`
// before the call.
template <class T>
void add(HashMap<Ref<T>>& table, const Ref<T>& goods) {
    table.push(toText(goods->id), goods);
}

// The first test that holds decides, so the order matters wherever two tests accept the same type.
// A row that passes none is dropped. Weapons only go to the list here, because `fill` sorts it
// before it makes their table.
void readRow(PropConfig& table, const Xml& row) {
    int32_t type = toInt32(row.attr("type"));
    if (CommodityVO::isWeapon(type)) table.weaponList.push_back(WeaponVO::valueOfXML(row));
    else if (CommodityVO::isMaterial(type)) add(table.materials, PropsVO::valueOfXML(row));
    else if (CommodityVO::isProps(type)) add(table.props, PropsVO::valueOfXML(row));
    else if (CommodityVO::isRole(type)) add(table.characters, CharacterVO::valueOfXML(row));
    else if (CommodityVO::isEvil(type)) add(table.evils, EvilVO::valueOfXML(row));
    else if (CommodityVO::isAdornment(type)) add(table.equipments, Ref<EquipmentVO>(AdornmentVO::valueOfXML(row)));
    else if (CommodityVO::isEquipment(type)) add(table.equipments, EquipmentVO::valueOfXML(row));
}

} // namespace

void PropConfig::fill(const Xml& file) {
    PropConfig& table = instance();
    table.weapons = {};
    table.characters = {};
    table.evils = {};
    table.equipments = {};
    table.props = {};
    table.materials = {};
    table.weaponList.clear();
    for (const Xml& row : file.children()) readRow(table, row);

    // Stable, so weapons of equal priority keep the order of the file: rows with priorities 2, 1,
    // 2 come out as second, first, third.
    std::stable_sort(table.weaponList.begin(), table.weaponList.end(),
                     [](const auto& a, const auto& b) { return a->priority < b->priority; });
    for (const auto& weapon : table.weaponList) add(table.weapons, weapon);
    table.props.sort("priority");
    table.characters.sort("priority");

    // Without this element the cost keeps its former value, which is 1 at first.
    if (Xml repair = file.child("najiudu"); repair.exists()) table.FIX_COINS = toNumber(repair.attr("mdnjxh"));
}

void PropConfig::fillHotProps(const Xml& file) {
    instance().hotProps.clear();
    for (const Xml& entry : file.children()) instance().hotProps.push_back({entry.attr("data"), entry.attr("id")});
}

// --- Finding -----------------------------------------------------------------------------------------------------

PropConfig::Found PropConfig::find(int32_t id) const {
    std::string key = toText(id);
    Found found;
    // Generic, as the tables hold different types of goods. After a hit the remaining calls do
    // nothing, so an id that stands in two tables counts for the earlier one.
    auto lookIn = [&](const auto& table, int32_t type) {
        if (found.goods) return;
        if (auto goods = table.getValue(key)) found = {goods, type};
    };
    lookIn(weapons, TYPE_WEAPON);
    lookIn(props, TYPE_PROP);
    lookIn(materials, TYPE_MATERIAL);
    // Characters, evils and equipment share one type, so `getTypeById` can't tell them apart.
    lookIn(characters, TYPE_EQUIPMENT);
    lookIn(evils, TYPE_EQUIPMENT);
    lookIn(equipments, TYPE_EQUIPMENT);
    return found;
}

Ref<CommodityVO> PropConfig::getCommodity(int32_t id) const {
    Found found = find(id);
    if (!found.goods) debugLine("未发现这件商品: " + toText(id));
    return found.goods;
}
int32_t PropConfig::getTypeById(int32_t id) const { return find(id).type; }
Ref<WeaponVO> PropConfig::getWeapon(int32_t id) const { return weapons.getValue(toText(id)); }

std::vector<Ref<WeaponVO>> PropConfig::getKingWeapons() const {
    std::vector<Ref<WeaponVO>> kings = weapons.getArray();
    std::erase_if(kings, [](const auto& weapon) { return weapon->ldLevel < WeaponVO::KING_WEAPON_LEVEL; });
    return kings;
}

// --- Awards ------------------------------------------------------------------------------------------------------

namespace {

struct Award {
    int32_t id;
    std::string_view text, picture;
};
// Searched before the catalogue, so these ids win over goods with the same id. Several ids share a
// text or a picture.
constexpr Award AWARDS[] = {
    {CommodityVO::VD_ID, "rmb", "gb"},
    {CommodityVO::GB_ID, "youxibi", "gb"},
    {CommodityVO::SCORE_ID, "jifen", "exp"},
    {CommodityVO::LADDER_SCORE_ID, "jifen", "exp"},
    {CommodityVO::EX_ID, "exp", "exp"},
    {CommodityVO::ACHIEVE_POINT_ID, "cjds", "exp"},
    {CommodityVO::MEDAL_ID, "medal", "exp"},
    {CommodityVO::BULLET_ID, "putongzidan", "exp"},
    {CommodityVO::GOLD_BULLET_ID, "huangjinzidan", "exp"},
    {CommodityVO::PART_ID, "putonglingjian", "exp"},
};
const Award* awardOf(int32_t id) {
    for (const Award& award : AWARDS)
        if (award.id == id) return &award;
    return nullptr;
}
// With version 7 and the picture "gb", the path below the root is
// "assets/props/daoju.7/small/gb.png".
std::string pictureOf(const Award& award, const std::string& root) {
    return (root + "assets/props/daoju." + VersionConfig::version("propsDaojuPic") + "/small/")
        .append(award.picture)
        .append(".png");
}

} // namespace

std::string PropConfig::getAwardName(int32_t id) const {
    if (const Award* award = awardOf(id)) return text(award->text);
    Ref<CommodityVO> goods = getCommodity(id);
    return goods ? goods->displayName() : "";
}
std::string PropConfig::getAwardPic(int32_t id) const {
    if (const Award* award = awardOf(id)) return pictureOf(*award, ServerConfig::s().res_url);
    Ref<CommodityVO> goods = getCommodity(id);
    return goods ? goods->smallUrl() : "";
}
std::string PropConfig::getAwardPic_backup(int32_t id) const {
    if (const Award* award = awardOf(id)) return pictureOf(*award, ServerConfig::s().res_url_backup);
    Ref<CommodityVO> goods = getCommodity(id);
    return goods ? goods->smallUrl_backup() : "";
}

// --- Featured goods ----------------------------------------------------------------------------------------------

Ref<CommodityVO> PropConfig::hotPropAt(int32_t index) {
    // Has to come before the index is used: for an empty list `prevHotProps` passes -1.
    if (hotProps.empty()) return {};
    hotIndex_ = index;
    return getCommodity(toInt32(hotProps[static_cast<size_t>(index)].id));
}
Ref<CommodityVO> PropConfig::nextHotProps() {
    // With three entries the index runs -1, 0, 1, 2, 0. One left over from a longer list also goes
    // back to 0.
    int32_t last = static_cast<int32_t>(hotProps.size()) - 1;
    return hotPropAt(hotIndex_ >= last ? 0 : hotIndex_ + 1);
}
Ref<CommodityVO> PropConfig::prevHotProps() {
    // With three entries, -1 and 0 both lead to 2, and 2 leads to 1. An index past the end
    // restarts at the last entry.
    int32_t last = static_cast<int32_t>(hotProps.size()) - 1;
    return hotPropAt(hotIndex_ <= 0 || hotIndex_ > last ? last : hotIndex_ - 1);
}

} // namespace qm
