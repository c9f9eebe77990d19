/*
 * Builds the catalogue's weapons from table rows, copies them for owners and challenges, and
 * answers questions about kind, price and asset paths. A row passes through one reader after
 * another, and its type decides which numbers are filled. Copies start from such an entry: the
 * shared part goes over in one assignment, while durability and dates come from the owner's record
 * or the copied weapon. The static tests need just an id, since they look up its type in the
 * catalogue.
 */
#include "mvc/vo/commodity/WeaponVO.h"

#include "battle/protocol/CurrentBattle.h"
#include "config/PropConfig.h"
#include "config/SeasonKingWpConfig.h"
#include "constants/BattleConstants.h"
#include "constants/CommodityTypeConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/AssetFolder.h"
#include "mvc/vo/Attributes.h"
#include "mvc/vo/commodity/FrontSightVO.h"
#include "mvc/vo/commodity/WeaponCoefficientVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/room/RoomMode.h"
#include "zgamenet/logicServerData/Goods.h"

namespace qm {

namespace {
using Kinds = CommodityTypeConstants;
using Slots = WeaponTypeConstants;
} // namespace

// --- Reading a row -----------------------------------------------------------------------------------------------

Ref<WeaponVO> WeaponVO::valueOfXML(const Xml& row) {
    // The order matters: readKind branches on `type`, which has to be filled by then.
    auto weapon = make<WeaponVO>();
    weapon->readRow(row);
    weapon->readPrices(row.child("shuxing"));
    weapon->readStacking(row.child("shuxing"));
    weapon->readStore(row);
    weapon->readKind(row);
    weapon->readBattle(row);
    weapon->attachOffers();
    return weapon;
}

void WeaponVO::readStore(const Xml& row) {
    read(row, "mc", mc, "gst", gst, "wt", wt, "tp", categroy, "level", level, "king_xl", series);
    // Weapons outside the ladder keep an empty `nl` and an `ldLevel` of 0.
    if (categroy == CATEGORY_LADDER) read(row, "nl", nl, "ldlevel", ldLevel);
    read(row.child("shuxing"), "um", um, "upyouxibi", umGold, "uprmb", umRealMoney, "njd", durability);
}

void WeaponVO::readKind(const Xml& row) {
    const Xml shuxing = row.child("shuxing");
    // Each branch reads what its kind uses, and the other kinds' numbers stay NaN. The ratings
    // read here have to cover those that weaponRatings lists for the same kind, or a panel would
    // be given NaN.
    if (Kinds::isGun(type)) {
        read(shuxing, "kjydxs", aimingMoveCoefficient, "jsjl", meleeDistance);
        read(row, "sslx", killability_s, "jdxx", flexible_s, "ssx", fRate_s, "jzx", accurate_s, "ctlx", penetrate_s);
        // A bayonet rifle is a gun that also stabs: it gets the stab's damage on top of the gun's
        // fields, but no slash.
        if (type == Kinds::BAYONET_RIFLE) read(shuxing, "gjl_c", meleeStab);
    } else if (Kinds::isThrown(type)) {
        read(shuxing, "pzxs", grenadeQuality, "bzycsj", grenadeExplodeDetention, "cssd", grenadeInitialSpeed, "tx",
             grenadeSpring, "csgd", grenadeInitialHeight);
        read(row, "sslx", killability_s, "fwx", scope_s);
    } else if (type == Kinds::KNIFE) {
        read(shuxing, "gjl_c", meleeStab, "gjl_p", meleeChop);
        read(row, "sslx", killability_s, "jdxx", flexible_s, "ssx", fRate_s, "fwx", scope_s, "jlx", distance_s);
    } else if (type == Kinds::BOMB) {
        read(shuxing, "bzfw", c4ExplosionRange);
    }
}

void WeaponVO::readBattle(const Xml& row) {
    read(row.child("shuxing"), "zxfhsd", frontSightRecoverRate, "jtjl", repelDistance, "fpAnim", fpAnim, "tpAnim",
         tpAnim, "showAnim", showAnim, "gjl", harmfulness, "sjxs", attenuation, "gjfdfw", attackingDomain, "zl", weight,
         "djrl", clipCapacity, "pvezdbs", pveBulletsCarryingMultiple, "zdl", bulletsCarryingCapacity, "ghsd",
         deployRate, "evilPromotion", evilPromotion);
    read(row.child("anim"), "fire", animFireTime, "reload", animReloadTime, "effType", effectType);
    read(row.child("sound"), "soundType", soundType);
    weaponCoefficients = WeaponCoefficientVO::valueOfXML(row);
    frontSight = FrontSightVO::valueOfXML(row);
}

// --- Copies ------------------------------------------------------------------------------------------------------

Ref<WeaponVO> WeaponVO::getData(const Ref<WeaponInfo>& info) {
    Ref<WeaponVO> entry = info ? entryOf<WeaponVO>(info->id) : Ref<WeaponVO>();
    if (!entry) return {};
    // A new object, so that the durability and dates of one owned weapon don't end up in the
    // catalogue's entry.
    auto weapon = make<WeaponVO>();
    weapon->copyEntry(*entry);
    // Assigns just the WeaponData part, so a field added there is copied without further code. The
    // coefficients and the front sight are references and stay shared with the entry. Fields of
    // WeaponVO itself, such as the two below, need a line each.
    static_cast<WeaponData&>(*weapon) = *entry;
    weapon->categroy = entry->categroy;
    weapon->series = entry->series;
    weapon->currDurable = info->njd;
    weapon->buyDate = info->st;
    weapon->endDate = info->et;
    return weapon;
}

// Overwrites this weapon in place; a null source leaves it as it is. `packIndex` and `ammoNumber`
// are not taken over, so the target keeps its own.
void WeaponVO::clone(const Ref<WeaponVO>& source) {
    if (!source) return;
    copyEntry(*source);
    setCurrencyType(source->currencyType());
    setGold(source->gold());
    setRealMoney(source->realMoney());
    setDuration(source->duration());
    static_cast<WeaponData&>(*this) = *source;
    // The battle takes these from the copy itself.
    evilPromotion = source->evilPromotion;
    meleeDistance = source->meleeDistance;
    c4ExplosionRange = source->c4ExplosionRange;
    currDurable = source->currDurable;
    buyDate = source->buyDate;
    endDate = source->endDate;
}

// --- Kinds -------------------------------------------------------------------------------------------------------

namespace {
// An unknown id gives 0, so the tests below depend on no kind having that number.
int32_t typeOf(int32_t id) {
    Ref<CommodityVO> goods = PropConfig::instance().getCommodity(id);
    return goods ? goods->type : 0;
}
/// One of these ids, as long as the catalogue has it.
bool isListed(int32_t id, std::initializer_list<int32_t> ids) {
    return std::find(ids.begin(), ids.end(), id) != ids.end() && PropConfig::instance().getCommodity(id);
}
int32_t weaponTypeOf(int32_t type) {
    // Pistols come before the test for guns, so they take the secondary slot even if isGun counts
    // them.
    if (type == Kinds::PISTOL) return Slots::SECONDARY;
    if (Kinds::isGun(type)) return Slots::PRIMARY;
    if (type == Kinds::KNIFE) return Slots::KNIFE;
    return Kinds::isThrown(type) ? Slots::BOMB : -1;
}
} // namespace

int32_t WeaponVO::weaponType() const { return weaponTypeOf(type); }
bool WeaponVO::isPrimaryWeapon(int32_t id) { return weaponTypeOf(typeOf(id)) == Slots::PRIMARY; }
bool WeaponVO::isSecondaryWeapon(int32_t id) { return weaponTypeOf(typeOf(id)) == Slots::SECONDARY; }
bool WeaponVO::isMeleeWeapon(int32_t id) { return weaponTypeOf(typeOf(id)) == Slots::KNIFE; }
// `Slots::BOMB` is the slot of thrown weapons, unlike `Kinds::BOMB`, the type that isC4 tests.
bool WeaponVO::isThorwingWeapon(int32_t id) { return weaponTypeOf(typeOf(id)) == Slots::BOMB; }
bool WeaponVO::isShootingWeapon(int32_t id) { return Kinds::isGun(typeOf(id)); }
bool WeaponVO::isShotgun(int32_t id) { return typeOf(id) == Kinds::SHOTGUN; }
bool WeaponVO::isSniper(int32_t id) { return typeOf(id) == Kinds::SNIPE; }
bool WeaponVO::isMachineGun(int32_t id) { return typeOf(id) == Kinds::MACHINE; }
bool WeaponVO::isGrenadeWeapon(int32_t id) { return typeOf(id) == Kinds::GRENADE; }
bool WeaponVO::isFlashbangWeapon(int32_t id) { return typeOf(id) == Kinds::FLASH_; }
bool WeaponVO::isSmokebangWeapon(int32_t id) { return typeOf(id) == Kinds::SMOG; }
bool WeaponVO::isC4(int32_t id) { return typeOf(id) == Kinds::BOMB; }
bool WeaponVO::isBayonetRifle(int32_t id) { return typeOf(id) == Kinds::BAYONET_RIFLE; }
bool WeaponVO::isSnipeRifle(int32_t id) { return isListed(id, {618}); }
bool WeaponVO::isQiChui(int32_t id) { return isListed(id, {104}); }
bool WeaponVO::isDoubleWeapon(int32_t id) { return isListed(id, {9, 11, 208, 209, 211}); }
bool WeaponVO::isLaserWeapon(int32_t id) { return isListed(id, {3502}); }

int32_t WeaponVO::getWeaponIndex(int32_t id) {
    const int32_t type = typeOf(id);
    // Among thrown weapons only the grenade gets an index, 4. A flashbang goes on to weaponTypeOf,
    // whose answer for it can't lie within 1 to 3, and so it throws, as does an unknown id.
    if (type == Kinds::GRENADE) return THROWING_INDEX;
    if (type == Kinds::BOMB) return C4_INDEX;
    const int32_t index = weaponTypeOf(type);
    if (index < PRIMARY_INDEX || index > MELLE_INDEX)
        throw ArgumentError("cannot judge the index of weapon: " + toText(id));
    return index;
}

// --- In battle and on the ladder ---------------------------------------------------------------------------------

int32_t WeaponVO::getBulletsCarryingCapacity() const {
    // A multiple of 3 turns 90 rounds into 270 in survival battles; a multiple of 0 leaves none.
    const bool survival = CurrentBattle::s().battleType == RoomMode::SURVIVAL;
    return survival ? bulletsCarryingCapacity * pveBulletsCarryingMultiple : bulletsCarryingCapacity;
}

int32_t WeaponVO::getKingSeason() const { return SeasonKingWpConfig::getWeaponSeason(id); }

/// Unlike the price of buying it, an upgrade has both the discount and the membership's price factor.
double WeaponVO::upgradePrice(const List<std::string>& prices, int32_t index) const {
    // An index outside the list gives 0, so a result of 0 doesn't have to mean a free upgrade.
    if (index < 0 || index >= prices.size()) return 0;
    const Ref<PlayerVO>& player = QMGameEngine::s().chaPlayer;
    // Adding 0.9 before the cut rounds up fractions from about 0.1 on: 55 at a discount of 0.9 is
    // 49.5, then 50.4, so 50. A whole 50 stays 50. Without a player the membership's factor is 1.
    return toInt32(toNumber(prices.at(index)) * discount * (player ? player->vipDiscount() : 1) + 0.9);
}
double WeaponVO::getUmGoldByIndex(int32_t index) const { return upgradePrice(umGold, index); }
double WeaponVO::getUmRealMoneyByIndex(int32_t index) const { return upgradePrice(umRealMoney, index); }

// --- Assets ------------------------------------------------------------------------------------------------------

namespace {
AssetFolder weaponFolder(const std::string& name) {
    return AssetFolder::of<WeaponVersionConfig>("assets/weapon/" + name, name);
}
AssetFolder ladderFolder() { return AssetFolder::of("assets/ladder/wps", "ldWps"); }
} // namespace

std::string WeaponVO::getFpModelName() const { return modelName() + "_fp"; }
std::string WeaponVO::getTpModelName() const { return modelName() + "_tp"; }
std::string WeaponVO::modelVersion() const { return WeaponVersionConfig::version(modelName()); }
std::string WeaponVO::materialVersion() const { return WeaponVersionConfig::version(name); }
// Model and material may lie in different folders. With name `a1` and mc `b2`, the model is
// b2.reel in the folder of `b2`, and the material is material.reel in the folder of `a1`, so
// weapons can share a shape and differ in skin.
std::string WeaponVO::modelUrl() const { return weaponFolder(modelName()).url(modelName() + ".reel"); }
std::string WeaponVO::backupModelUrl() const { return weaponFolder(modelName()).backup(modelName() + ".reel"); }
std::string WeaponVO::materialUrl() const { return weaponFolder(name).url("material.reel"); }
std::string WeaponVO::backupMaterialUrl() const { return weaponFolder(name).backup("material.reel"); }
std::string WeaponVO::ladderWpUpUrl() const { return ladderFolder().url(name + ".png"); }
std::string WeaponVO::ladderWpUpUrl_backup() const { return ladderFolder().backup(name + ".png"); }

} // namespace qm
