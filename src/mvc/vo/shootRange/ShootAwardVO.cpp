/*
 * Builds the shooting range's prizes and exchange offers from XML and gives their names and
 * pictures. An id is first tried as a currency; only if currencyName() has no text for it is it
 * looked up as goods. That lookup happens on first need and is kept in the entry.
 */
#include "mvc/vo/shootRange/ShootAwardVO.h"

#include "config/LanManager.h"
#include "config/PropConfig.h"
#include "mvc/vo/AssetFolder.h"
#include "mvc/vo/Attributes.h"
#include "mvc/vo/commodity/CommodityVO.h"
#include "platform/core/Text.h"
#include "util/DateUtil.h"

namespace qm {

namespace {
std::string currencyName(int32_t id) {
    switch (id) {
    case CommodityVO::GB_ID: return text("youxibi");
    case CommodityVO::VD_ID: return text("rmb");
    case CommodityVO::EX_ID: return text("exp");
    // The empty name tells callers that the id isn't a currency.
    default: return "";
    }
}
std::string currencyPicture(int32_t id) { return id == CommodityVO::EX_ID ? "small/exp.png" : "small/gb.png"; }
AssetFolder pictures() { return AssetFolder::of("assets/props/daoju", "propsDaojuPic"); }
} // namespace

// --- What both have ----------------------------------------------------------------------------------------------

Ref<CommodityVO> ShootGoodsVO::goods() const {
    // A find is kept, so the id must be final before the first call. A failed lookup isn't
    // remembered and is tried again next time.
    if (!goods_) goods_ = PropConfig::instance().getCommodity(id);
    return goods_;
}
std::string ShootGoodsVO::days() const { return cxts == -1 ? text("forever1") : text("numDays", toText(cxts)); }

std::string ShootGoodsVO::img() const {
    if (!currencyName(id).empty()) return pictures().url(currencyPicture(id));
    return goods() ? goods()->smallUrl() : "";
}
std::string ShootGoodsVO::img_backup() const {
    if (!currencyName(id).empty()) return pictures().backup(currencyPicture(id));
    return goods() ? goods()->smallUrl_backup() : "";
}

// --- Prizes ------------------------------------------------------------------------------------------------------

Ref<ShootAwardVO> ShootAwardVO::valueOfXml(const Xml& element) {
    auto award = make<ShootAwardVO>();
    read(element, "id", award->id, "sn", award->sn, "sl", award->sl, "cxts", award->cxts, "dj", award->dj, "isNew",
         award->isNew);
    return award;
}

// Weapons, roles and evil goods show how long they last, other goods and currencies how many there
// are: an `sl` of 100 adds "X100". Goods that can't be found give "".
std::string ShootAwardVO::name() const {
    const std::string currency = currencyName(id), amount = "X" + toText(sl);
    if (!currency.empty()) return currency + amount;
    if (!goods()) return "";
    const int32_t type = goods()->type;
    const bool lasts = CommodityVO::isWeapon(type) || CommodityVO::isRole(type) || CommodityVO::isEvil(type);
    return goods()->displayName() + (lasts ? days() : amount);
}
// Adds the count for every type of goods, unlike name(); with nothing found and an `sl` of 3 the
// result is ":3".
std::string ShootAwardVO::awardLogString() const {
    std::string won = currencyName(id);
    if (won.empty() && goods()) won = goods()->displayName();
    return won + ":" + toText(sl);
}

// --- Exchange ----------------------------------------------------------------------------------------------------

Ref<ShootChangeItemVO> ShootChangeItemVO::valueOfXml(const Xml& element) {
    auto item = make<ShootChangeItemVO>();
    read(element, "id", item->id, "sn", item->sn, "dj", item->dj, "cd", item->cd, "ljs", item->ljs, "cxts", item->cxts,
         "sjfw", item->sjfw);
    // The period is "start,end". Without a comma both ends come from the same part, so start and
    // end are equal.
    const std::vector<std::string> period = split(item->sjfw, ",");
    item->startTime = str2Time(period.front());
    item->endTime = str2Time(period.back());
    return item;
}
double ShootChangeItemVO::str2Time(std::string_view text) { return DateUtil::str2Time(text); }

std::string ShootChangeItemVO::name() const {
    const std::string currency = currencyName(id);
    // Unknown goods also leave here, with the currency's empty name.
    if (!currency.empty() || !goods()) return currency;
    const int32_t type = goods()->type;
    // Equipment counts as lasting here, though not in a prize's name. Other goods get neither days
    // nor a count.
    const bool lasts = CommodityVO::isWeapon(type) || CommodityVO::isRole(type) || CommodityVO::isEvil(type) ||
                       CommodityVO::isEquipment(type);
    return goods()->displayName() + (lasts ? days() : "");
}

} // namespace qm
