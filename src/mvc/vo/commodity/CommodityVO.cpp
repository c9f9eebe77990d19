/*
 * Works out what goods cost, how long they last and where their pictures lie, from the values of
 * the goods table and the offers laid over them. A type code picks a row of the kinds table, which
 * supplies class words, text keys and picture folders. Offers are tested again at each call, so
 * the same getter may answer differently a moment later. A price runs from the chosen list, the
 * offer's or the table's, through price, which checks the index, to discounted, which applies one
 * factor and rounds. Owned items start from copyEntry.
 */
#include "mvc/vo/commodity/CommodityVO.h"

#include "config/LanManager.h"
#include "config/LimitPropsConfig.h"
#include "config/PropConfig.h"
#include "config/ResourceUrl.h"
#include "constants/CommodityConstants.h"
#include "constants/CommodityTypeConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/AssetFolder.h"
#include "mvc/vo/Attributes.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/core/Text.h"
#include "util/DateUtil.h"
#include "zgamenet/statistics/RuntimeDataCollector.h"

namespace qm {

RECORD_TABLE(CommodityVO)

namespace {

using Types = CommodityTypeConstants;

/// What follows from a type code.
struct Kind {
    int32_t type;
    std::string_view dic;         // class word of a weapon
    std::string_view text;        // language key of a weapon's kind
    // The key names the version of exactly this folder, so rows with the same folder need the same
    // key.
    std::string_view folder, key; // of its pictures, with the key of the folder's version
    std::string_view subfolder;
};
constexpr std::string_view weapons = "assets/props/weapon", weaponKey = "propsWeaponPic";
constexpr std::string_view props = "assets/props/daoju", propsKey = "propsDaojuPic";
constexpr std::string_view equipment = "assets/props/zhuangbei", equipmentKey = "propsZhuangbeiPic";
// Rows are found by type and the first match counts, so their order is free as long as no type
// appears twice.
constexpr Kind kinds[] = {
    {Types::PISTOL, "Pistol", "pistol", weapons, weaponKey, "/shouqiang/"},
    {Types::SHOTGUN, "Shotgun", "rifle", weapons, weaponKey, "/sandan/"},
    {Types::SUBMACHINE, "Submachine", "assault", weapons, weaponKey, "/chongfeng/"},
    {Types::RIFLE, "Rifle", "rifle_2", weapons, weaponKey, "/buqiang/"},
    {Types::SNIPE, "Sniper", "sniper", weapons, weaponKey, "/juji/"},
    {Types::MACHINE, "Machine", "machine_gun", weapons, weaponKey, "/jiqiang/"},
    {Types::GRENADE, "Grenade", "shoulei", weapons, weaponKey, "/zhadan/"},
    {Types::FLASH_, "Flashbang", "shoulei", weapons, weaponKey, "/zhadan/"},
    {Types::SMOG, "Smokebang", "shoulei", weapons, weaponKey, "/zhadan/"},
    {Types::KNIFE, "Knife", "dao", weapons, weaponKey, "/dao/"},
    {Types::BOMB, "Bomb", "", "assets/props/c4", "propsC4Pic", "/"},
    {Types::BUFF, "", "", props, propsKey, "/"},
    {Types::MATERIAL, "", "", "assets/props/materials", "propsMaterialsPic", "/"},
    {Types::GIFT, "", "", "assets/props/box", "propsBoxPic", "/"},
    {Types::SPECIAL, "", "", props, propsKey, "/"},
    {Types::ROLE, "", "", "assets/props/jiaose", "propsJiaosePic", "/"},
    {Types::EVIL, "", "", "assets/props/shenghuajuese", "propsShenghuaPic", "/"},
    {Types::BAYONET_RIFLE, "", "", weapons, weaponKey, "/bayonet_rifle/"},
    {Types::HELMET, "", "", equipment, equipmentKey, "/"},
    {Types::ARMOR, "", "", equipment, equipmentKey, "/"},
    {Types::BULLET, "", "", props, propsKey, "/"},
    {Types::WEAPON_PART, "", "", props, propsKey, "/"},
    {Types::PAINT, "", "", equipment, equipmentKey, "/"},
    {Types::HEAD, "", "", equipment, equipmentKey, "/"},
    {Types::FACE, "", "", equipment, equipmentKey, "/"},
    {Types::SHOULDER, "", "", equipment, equipmentKey, "/"},
    {Types::WAIST, "", "", equipment, equipmentKey, "/"},
    {Types::LEG, "", "", equipment, equipmentKey, "/"},
    {Types::BACKPACK, "", "", equipment, equipmentKey, "/"},
    {Types::BOMB_PACKAGE, "", "", equipment, equipmentKey, "/"},
    {Types::C4_PLIER, "", "", equipment, equipmentKey, "/"},
};
const Kind& kindOf(int32_t type) {
    // Stands in for a type without a row, so callers get empty texts and need no null check. It is
    // static because a reference to it is returned.
    static constexpr Kind none{};
    for (const Kind& kind : kinds)
        if (kind.type == type) return kind;
    return none;
}

} // namespace

// --- Kinds -------------------------------------------------------------------------------------------------------

bool CommodityVO::isWeapon(int32_t type) {
    // A weapon code outside the range from PISTOL to BOMB needs a test of its own, as the bayonet
    // rifle has.
    return (type >= Types::PISTOL && type <= Types::BOMB) || type == Types::BAYONET_RIFLE;
}
bool CommodityVO::isMaterial(int32_t type) { return type == Types::MATERIAL; }
bool CommodityVO::isProps(int32_t type) {
    return type == Types::BUFF || type == Types::GIFT || type == Types::SPECIAL || type == Types::BULLET ||
           type == Types::WEAPON_PART;
}
bool CommodityVO::isRole(int32_t type) { return type == Types::ROLE; }
bool CommodityVO::isEvil(int32_t type) { return type == Types::EVIL; }
// Goes by range: a code placed between HEAD and BACKPACK becomes an adornment by that alone.
bool CommodityVO::isAdornment(int32_t type) { return type >= Types::HEAD && type <= Types::BACKPACK; }
// The picture folder decides, so giving a type other pictures in the kinds table also changes
// whether it counts as equipment.
bool CommodityVO::isEquipment(int32_t type) { return kindOf(type).folder == equipment; }
std::string CommodityVO::typeDic(int32_t type) { return std::string(kindOf(type).dic); }

bool CommodityVO::canLevelup(const Ref<CommodityVO>& commodity) {
    // The cast yields none for goods of another class, and the answer is then false.
    Ref<WeaponVO> weapon = commodity.as<WeaponVO>();
    return weapon && weapon->categroy == WeaponVO::CATEGORY_LADDER && weapon->ldLevel < WeaponVO::KING_WEAPON_LEVEL;
}

// --- Texts -------------------------------------------------------------------------------------------------------

std::string CommodityVO::displayName() const { return text(name); }
// For goods named x the keys are x_ms here and x_l_ms in the ladder, while plain x is the display
// name.
std::string CommodityVO::description() const { return text(name + "_ms"); }
std::string CommodityVO::ladderDescription() const { return text(name + "_l_ms"); }
std::string CommodityVO::detailType() const { return text(kindOf(type).text); }
std::string CommodityVO::currencyTypeStr() const {
    switch (currencyType()) {
    case CurrencyTypeConstants::GOLD: return text("youxibi");
    case CurrencyTypeConstants::REALMONEY: return text("rmb");
    case CurrencyTypeConstants::INTEGRAL: return text("jifen");
    // Also covers the -1 that currencyType gives for goods not on sale.
    default: return "";
    }
}

// --- Offers ------------------------------------------------------------------------------------------------------

void CommodityVO::setLimitInfo(const Ref<CommodityLimitVO>& offer) { limitInfo_ = offer; }
void CommodityVO::setLimitNumInfo(const Ref<CommodityLimitNumVO>& offer) {
    limitNumInfo_ = offer;
    // From here on both references name one object, and that is how stockOffer recognises that the
    // current offer has a stock. Passing none leaves limitInfo_ as it was.
    if (offer) limitInfo_ = offer;
}
void CommodityVO::attachOffers() {
    // The order matters: the stock offer is set second and so wins over a plain one for the same
    // id. The other way round, setLimitInfo would overwrite it, even with none, and stockOffer
    // would no longer match.
    setLimitInfo(LimitPropsConfig::getVO(id));
    setLimitNumInfo(LimitNumPropsConfig::getVO(id));
}

bool CommodityVO::isLimit() const { return limitInfo_ && limitInfo_->isValid(); }
Ref<CommodityLimitNumVO> CommodityVO::stockOffer() const {
    // A stock offer that is not valid now counts as none here, although limitNumInfo_ keeps it for
    // its dates and its purchase limit.
    return isLimit() && limitInfo_ == limitNumInfo_ ? limitNumInfo_ : Ref<CommodityLimitNumVO>();
}
const List<std::string>& CommodityVO::offered(const List<std::string>& offer, const List<std::string>& table) const {
    // Only a known stock of 0 is sold out; the initial -1 leaves the offer standing. With an offer
    // of "5", a table price of "8" and limitNum 0, the result is "8". It refers to one of the two
    // arguments, so callers must copy it within the same expression, as the getters do by
    // returning a value.
    const bool soldOut = stockOffer() && limitNum == 0;
    return offer.empty() || soldOut ? table : offer;
}

int32_t CommodityVO::tag() const { return isLimit() ? limitInfo_->tag : tag_; }
int32_t CommodityVO::currencyType() const {
    // A csfs of 0 means that the offer keeps the table's currency.
    if (isLimit() && limitInfo_->csfs != 0) return limitInfo_->csfs;
    // Goods whose stock offer has type 0 are sold through that offer alone. While it is not valid
    // they yield -1, whatever currency the table names, unless another offer in force has set one
    // above.
    const bool soldByOfferOnly = limitNumInfo_ && limitNumInfo_->type == 0;
    return soldByOfferOnly && !limitNumInfo_->isValid() ? -1 : currencyType_;
}
List<std::string> CommodityVO::gold() const {
    // Only an offer with a stock replaces gold prices. Paid prices and durations follow a plain
    // offer as well.
    Ref<CommodityLimitNumVO> offer = stockOffer();
    return offer ? offered(offer->realYouxibi(), gold_) : gold_;
}
List<std::string> CommodityVO::realMoney() const {
    return isLimit() ? offered(limitInfo_->realMoney(), realMoney_) : realMoney_;
}
List<std::string> CommodityVO::duration() const {
    return isLimit() ? offered(limitInfo_->duration(), duration_) : duration_;
}
List<std::string> CommodityVO::recommend() const {
    return isLimit() && !limitInfo_->recommend().empty() ? limitInfo_->recommend() : recommend_;
}

double CommodityVO::lastTime() const { return isLimit() ? limitInfo_->endTime() - QMGameEngine::getServerTime() : 0; }
bool CommodityVO::vipDiscount2() const {
    // Membership counts unless a stock offer holds whose ds is not 1. The getters by index pass
    // this answer on to price.
    Ref<CommodityLimitNumVO> offer = stockOffer();
    return !offer || offer->ds == 1;
}
int32_t CommodityVO::limitDiscount() const {
    // Starts from the table's first paid price, not from the offer's: 100 with a discount of 0.8
    // and no membership gives 80.
    if (!isLimit() || limitInfo_->csfs != 2) return -1;
    return getDiscountPrice(toInt32(realMoney_.get(0)));
}
// Does not ask whether the offer holds now, so unlike tag it uses the offer's value outside its
// period too.
int32_t CommodityVO::limitPriority() const { return limitInfo_ ? limitInfo_->priority : priority; }
int32_t CommodityVO::limitBuyNum() const {
    if (Ref<CommodityLimitNumVO> offer = stockOffer()) return offer->sln;
    // Goods sold only through a stock offer report its limit even while no offer holds. If a plain
    // offer holds instead, the answer is -1.
    return !isLimit() && limitNumInfo_ && limitNumInfo_->type == 0 ? limitNumInfo_->sln : -1;
}
// Both dates are told whether or not the stock offer is valid now; 0 means that there is none.
double CommodityVO::activityStartTime() const { return limitNumInfo_ ? limitNumInfo_->startTime() : 0; }
double CommodityVO::activityEndTime() const { return limitNumInfo_ ? limitNumInfo_->endTime() : 0; }

// --- Prices ------------------------------------------------------------------------------------------------------

/// Rises to the next whole number unless less than a tenth is left over.
double CommodityVO::discounted(double price, bool withMembership) const {
    double factor = discount;
    const Ref<PlayerVO>& player = QMGameEngine::s().chaPlayer;
    const double membership = player ? player->vipDiscount() : 1;
    // The two factors are not multiplied, the lower one is taken: a discount of 0.8 stays against
    // a membership of 0.9, while a discount of 1 gives way to 0.9. The test is negated so that an
    // unset discount, which is NAN and fails every comparison, also falls back to the membership.
    if (withMembership && !(discount < membership)) factor = membership;
    // 25 at 0.5 is 12.5, becomes 13.4 and is cut to 13; 15 at 0.87 is 13.05, becomes 13.95 and is
    // cut to 13 as well.
    return toInt32(price * factor + 0.9);
}
double CommodityVO::price(const List<std::string>& prices, int32_t index, bool withMembership) const {
    // Catches the -1 of getForeverIndex, and an index chosen from a longer list than the one that
    // applies now.
    if (index < 0 || index >= prices.size()) return 0;
    return discounted(toNumber(prices.at(index)), withMembership);
}

double CommodityVO::getGoldByIndex(int32_t index) const { return price(gold(), index, vipDiscount2()); }
double CommodityVO::getRealMoneyByIndex(int32_t index) const { return price(realMoney(), index, vipDiscount2()); }
// Offers bring no list for this currency, so they change the result only through vipDiscount2.
double CommodityVO::getIntegralByIndex(int32_t index) const { return price(integral, index, vipDiscount2()); }
// The original prices ignore offers but still include discount and membership, so they are not the
// bare figures of the table.
double CommodityVO::getOriginalGoldByIndex(int32_t index) const { return price(gold_, index, true); }
double CommodityVO::getOriginalRealMoneyByIndex(int32_t index) const { return price(realMoney_, index, true); }
double CommodityVO::getOriginalIntegralByIndex(int32_t index) const { return price(integral, index, true); }
int32_t CommodityVO::getDiscountPrice(int32_t price) const { return toInt32(discounted(price, true)); }

namespace {
int32_t largest(const List<std::string>& prices) {
    // The search starts at 0, which is therefore the answer for an empty list. The prices are
    // compared as listed, without discount or membership.
    int32_t most = 0;
    for (const std::string& price : prices.items()) most = std::max(most, toInt32(price));
    return most;
}
} // namespace
int32_t CommodityVO::maxGold() const { return largest(gold()); }
int32_t CommodityVO::maxRealMoney() const { return largest(realMoney()); }

// --- Durations ---------------------------------------------------------------------------------------------------

namespace {
std::vector<std::string> types(const List<std::string>& days) {
    // Works on a copy, because the goods' own list has to keep "-1" for foreverIndex.
    std::vector<std::string> shown = days.items();
    for (std::string& day : shown)
        if (day == "-1") day = lang("forever");
    return shown;
}
std::vector<std::string> descriptions(const List<std::string>& days) {
    std::vector<std::string> shown = days.items();
    // The days "7" and "-1" become the text "tian" filled with 7 and the text for ever.
    for (std::string& day : shown) day = day == "-1" ? lang("forever") : text("tian", day);
    return shown;
}
int32_t foreverIndex(const List<std::string>& days) {
    // The days "7", "30" and "-1" give 2. As prices are listed one for each duration, the index
    // also fits the price lists.
    for (int i = 0; i < days.size(); ++i)
        if (toNumber(days.at(i)) == -1) return i;
    return -1;
}
} // namespace
std::vector<std::string> CommodityVO::durationType() const { return types(duration()); }
std::vector<std::string> CommodityVO::originalDurationType() const { return types(duration_); }
std::vector<std::string> CommodityVO::durationDescription() const { return descriptions(duration()); }
std::vector<std::string> CommodityVO::originalDurationDescription() const { return descriptions(duration_); }
int32_t CommodityVO::getForeverIndex() const { return foreverIndex(duration()); }
int32_t CommodityVO::getOriginalForeverIndex() const { return foreverIndex(duration_); }

// The first test keeps out -1, which means for ever, and the NAN of an item without a date;
// neither expires.
bool CommodityVO::isExpired() const { return endDate > 0 && endDate < QMGameEngine::getServerTime(); }
int32_t CommodityVO::remaining(double unitMs) const {
    const double left = endDate - QMGameEngine::getServerTime();
    // With 25 hours left this gives 2 days, 25 hours or 1500 minutes. An end date of -1 lies far
    // in the past, which makes the result -1 for goods without end as well.
    return left < 0 ? -1 : toInt32(std::ceil(left / unitMs));
}
int32_t CommodityVO::remainDays() const { return remaining(DateUtil::DAY); }
int32_t CommodityVO::remainHours() const { return remaining(60 * 60 * 1000); }
int32_t CommodityVO::remainMinuts() const { return remaining(60 * 1000); }

// --- Pictures ----------------------------------------------------------------------------------------------------

std::string CommodityVO::assetUrl() const {
    const Kind& kind = kindOf(type);
    // Without this test an unknown type would still get an address, made of a dot and a version.
    if (kind.folder.empty()) return "";
    // The version goes between folder and subfolder: if it were 12, pistols would lie in
    // assets/props/weapon.12/shouqiang/.
    return std::string(kind.folder) + "." + VersionConfig::version(std::string(kind.key)) + std::string(kind.subfolder);
}
std::string CommodityVO::asseturl_debug() const {
    const Kind& kind = kindOf(type);
    return std::string(kind.folder) + std::string(kind.subfolder);
}

std::string CommodityVO::smallUrl() const { return AssetFolder{assetUrl()}.url("small/" + name + ".png"); }
std::string CommodityVO::smallUrl_backup() const { return AssetFolder{assetUrl()}.backup("small/" + name + ".png"); }
std::string CommodityVO::wireframeUrl() const { return AssetFolder{assetUrl()}.url("xiankuan/" + name + ".png"); }
std::string CommodityVO::wireframeUrl_backup() const {
    return AssetFolder{assetUrl()}.backup("xiankuan/" + name + ".png");
}
namespace {
// This folder comes from the resource configuration and not from the type, so goods of different
// kinds share it and differ only by name.
AssetFolder dailyFolder() { return AssetFolder::of(ResourceConfig::s().dict.getValue("dailyIcon"), "dailyIcon"); }
} // namespace
std::string CommodityVO::dailyUrl() const { return dailyFolder().url(name + ".png"); }
std::string CommodityVO::dailyUrl_backup() const { return dailyFolder().backup(name + ".png"); }
std::string CommodityVO::achiRewardUrl() const { return ResourceUrl::achi_image() + "reward/prop/" + name + ".png"; }
std::string CommodityVO::achiRewardUrl_backup() const {
    return ResourceUrl::achi_image_backup() + "reward/prop/" + name + ".png";
}

// --- Rows and owned items ----------------------------------------------------------------------------------------

void CommodityVO::readRow(const Xml& row) {
    read(row, "id", id, "name", name, "type", type, "limit", levelLimit, "rds", rewardDays, "ds", discount, "yxj",
         priority, "tag", tag_);
    // The attribute may hold several marks: "1 3" becomes the two entries "1" and "3".
    recommend_ = List<std::string>::of(splitList(row.attr("eventtype"), " "));
}
void CommodityVO::readPrices(const Xml& element) {
    // The lists belong together by position, so the second price goes with the second duration.
    read(element, "csfs", currencyType_, "youxibi", gold_, "rmb", realMoney_, "jifen", integral, "cxsj", duration_);
}
void CommodityVO::readStacking(const Xml& element) { read(element, "zddj", maxStacked, "sfjy", isTransaction); }

// Leaves out tag, marks, reward days and both offers. A copy therefore shows the table's prices
// until offers are attached to it, and a new field that owned items need has to be added here.
void CommodityVO::copyEntry(const CommodityVO& entry) {
    id = entry.id;
    name = entry.name;
    type = entry.type;
    levelLimit = entry.levelLimit;
    discount = entry.discount;
    priority = entry.priority;
    currencyType_ = entry.currencyType_;
    gold_ = entry.gold_;
    realMoney_ = entry.realMoney_;
    integral = entry.integral;
    duration_ = entry.duration_;
    maxStacked = entry.maxStacked;
    isTransaction = entry.isTransaction;
}

// The template entryOf in the header reaches the catalogue through this function and the next, so
// the header needs neither PropConfig nor the data collector.
Ref<CommodityVO> CommodityVO::commodity(int32_t id) { return PropConfig::instance().getCommodity(id); }
void CommodityVO::countMissing(int32_t id) { RuntimeDataCollector::missId(id); }

} // namespace qm
