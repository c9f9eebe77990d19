/*
 * Moves weapons in and out of the player's packages and equipment on and off the player, after the
 * server has agreed. A weapon's place is recorded twice, in the package slot and in the weapon's
 * `packIndex`, and both have to change together. Worn equipment is marked by its `equipState`,
 * from which setCurAdornments rebuilds the player's visible places. A worn bag for throwables also
 * decides how many of them a package may hold, so taking it off leads to a check of the packages.
 */
#include "config/LanManager.h"
#include "constants/CommodityConstants.h"
#include "constants/CommodityTypeConstants.h"
#include "constants/ProtocolConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/Notices.h"
#include "mvc/models/ServerReply.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/vo/commodity/CharacterVO.h"
#include "mvc/vo/commodity/EquipmentVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "zgamenet/logicServerData/Warehouse.h"

// What the player carries and wears.
namespace qm {

using Types = CommodityTypeConstants;

namespace {

/// The slots for throwables. Without the bag for several throwables, a package keeps only the first in this order.
constexpr Ref<WeaponVO> PackageVO::* throwables[] = {&PackageVO::grenade, &PackageVO::flashBomb, &PackageVO::somkeBomb};

// The last argument makes `valueOf` clear the weapon's slot instead of filling it.
void emptySlot(PackageVO& package, const Ref<WeaponVO>& weapon) { package.valueOf(package.packageIndex, weapon, true); }

} // namespace

// --- Packages ----------------------------------------------------------------------------------------------------

void WarehouseProxy::setWeaponToPackage(const Ref<WeaponVO>& weapon, int32_t package, const Displaced& callback) {
    Ref<WeaponToPk> request = make<WeaponToPk>();
    request->pid = package;
    request->slot = weapon->slotIndex;
    askServer<WeaponToPkRe>(
        request, guarded(this, [this, weapon, package, callback](WeaponToPkRe& reply) {
            closeBusy();
            if (reply.sts == ProtocolConstants::SUCCESS) return putIntoPackage(weapon, package, callback);
            announceCode(reply.sts, {"unlaw_opr", "not_t_w", "pk_unenable", "w2p_tip", "w_bk", "w_t_o", "p_t_o"});
        }));
}

void WarehouseProxy::putIntoPackage(const Ref<WeaponVO>& weapon, int32_t number, const Displaced& callback) {
    Ref<PackageVO> package = packages.getValue(toText(number));
    if (!package) return;
    Ref<WeaponVO> former = displaced(*package, *weapon);
    package->valueOf(number, weapon);
    // The old weapon is reset before the new one is numbered. If a weapon is put into its own slot
    // again, both are the same object, and the reverse order would leave it with 0.
    if (former) former->packIndex = 0;
    weapon->packIndex = number;
    weapon->isNew = false;
    QMGameEngine::s().chaPlayer->wid = getCurWeaponId();
    callback(former);
    announce(text("zhuangbei_success") + weapon->displayName());
}

/// Returns the weapon that the new `weapon` replaces in the package, or null.
///
/// Without the bag for several throwables, a package holds only one throwable. For a new throwable, this function then
/// removes the old throwable from the package, and returns null.
Ref<WeaponVO> WarehouseProxy::displaced(PackageVO& package, const WeaponVO& weapon) const {
    switch (weapon.weaponType()) {
    case 1: return package.primaryWeapon;
    case 2: return package.secondaryWeapon;
    case 3: return package.meleeWeapon;
    case 4: break;
    default: return {};
    }
    // The distance from `GRENADE` is the index into `throwables`: `GRENADE` gives 0, and the type
    // after it gives 1, the slot of the flash bomb. The type numbers and the array have to keep
    // the same order.
    if (isBombPackageValid()) return package.*throwables[weapon.type - Types::GRENADE];
    for (auto slot : throwables)
        if (Ref<WeaponVO> held = package.*slot) {
            // putIntoPackage resets `packIndex` only for a weapon that is returned to it, so this
            // one is reset here.
            held->packIndex = 0;
            package.*slot = nullptr;
            break;
        }
    return {};
}

void WarehouseProxy::releaseWeapon(const Ref<WeaponVO>& weapon, const Callback& callback) {
    constexpr int32_t noSuchWeapon = 2, silently = 3;
    Ref<ReleaseWeapon> request = make<ReleaseWeapon>();
    request->slot = weapon->slotIndex;
    askServer<ReleaseWeaponRe>(request, guarded(this, [this, weapon, callback](ReleaseWeaponRe& reply) {
                                   announceCode(reply.sts, {"unlaw_opr", "not_t_w", "", "no_unload"});
                                   // With these two codes the weapon is taken out locally as well,
                                   // but no success text is shown.
                                   if (reply.sts == noSuchWeapon || reply.sts == silently) {
                                       takeOut(weapon);
                                       callback();
                                   } else if (reply.sts == ProtocolConstants::SUCCESS &&
                                              packages.getValue(toText(weapon->packIndex))) {
                                       // Has to come before getCurWeaponId, which reads the slots
                                       // of package 1.
                                       takeOut(weapon);
                                       QMGameEngine::s().chaPlayer->wid = getCurWeaponId();
                                       callback();
                                       announce(text("jiechu_success") + weapon->displayName());
                                   }
                                   closeBusy();
                               }));
}

void WarehouseProxy::takeOut(const Ref<WeaponVO>& weapon) {
    // The package is found through `packIndex`, so its slot has to be emptied before the index is
    // reset.
    if (Ref<PackageVO> package = packages.getValue(toText(weapon->packIndex))) emptySlot(*package, weapon);
    weapon->packIndex = 0;
    weapon->isNew = false;
}

std::string WarehouseProxy::getCurWeaponId() const {
    // The first filled slot wins: with no primary weapon, the id of the secondary one is returned.
    // Throwables don't count, and if package 1 is absent or has none of the three, the result is
    // the knife.
    if (Ref<PackageVO> first = packages.getValue("1"))
        for (const Ref<WeaponVO>& weapon : {first->primaryWeapon, first->secondaryWeapon, first->meleeWeapon})
            if (weapon) return toText(weapon->id);
    return toText(PropIDConstants::QM_KNIFE);
}

std::vector<std::vector<Ref<WeaponVO>>> WarehouseProxy::getBrokenWeapons() const {
    std::vector<std::vector<Ref<WeaponVO>>> broken;
    for (const Ref<PackageVO>& package : packages.getArray()) {
        // A package without broken weapons gets an empty list too, so that positions in the result
        // match the order of `packages`.
        broken.emplace_back();
        for (const Ref<WeaponVO>& weapon : {package->primaryWeapon, package->secondaryWeapon, package->meleeWeapon,
                                            package->grenade, package->flashBomb, package->somkeBomb})
            if (weapon && weapon->currDurable <= WeaponVO::BROKEN_DURABILITY) broken.back().push_back(weapon);
    }
    return broken;
}
bool WarehouseProxy::hasBrokenWeapon() const {
    // The outer list has an entry for each package, so its size says nothing about broken weapons;
    // the inner lists have to be looked at.
    for (const auto& ofPackage : getBrokenWeapons())
        if (!ofPackage.empty()) return true;
    return false;
}

void WarehouseProxy::checkTimeoutBag() {
    constexpr int32_t firstTimed = 4;
    for (const Ref<WeaponVO>& weapon : weapons.getArray()) {
        // Index 0 means that the weapon is in no package, and the packages below 4 aren't checked
        // for a time limit.
        if (weapon->packIndex < firstTimed) continue;
        Ref<PackageVO> package = packages.getValue(toText(weapon->packIndex));
        // A weapon whose package isn't found goes on to the reset as well.
        if (package && !package->isTimeout()) continue;
        if (package) emptySlot(*package, weapon); // otherwise the weapon would be back once the package is renewed
        weapon->packIndex = 0;
    }
}

// --- Worn things -------------------------------------------------------------------------------------------------

namespace {

/// The item's field that says whether it is worn; null for goods that can't be worn.
int32_t* wornState(const Ref<CommodityVO>& item) {
    if (Ref<FigureVO> figure = item.as<FigureVO>()) return &figure->equipState;
    if (Ref<EquipmentVO> equipment = item.as<EquipmentVO>()) return &equipment->equipState;
    return nullptr;
}
void setWorn(const Ref<CommodityVO>& item, int32_t state) {
    if (int32_t* worn = wornState(item)) *worn = state;
}

} // namespace

void WarehouseProxy::setEquip(const Ref<CommodityVO>& item, const TakenOff& callback) {
    if (CommodityVO::isEvil(item->type)) return;
    Ref<StEp> request = make<StEp>();
    request->slot = item->slotIndex;
    askServer<StEpR>(request, guarded(this, [this, item, callback](StEpR& reply) {
                         closeBusy();
                         if (reply.sts == ProtocolConstants::SUCCESS) return worn(item, reply.slot, callback);
                         announceCode(reply.sts, {"unlaw_opr", "not_t_e", "e2p_tip", "e_t_o"});
                     }));
}

void WarehouseProxy::worn(const Ref<CommodityVO>& item, int32_t takenOff, const TakenOff& callback) {
    item->isNew = false;
    if (CommodityVO::isRole(item->type)) QMGameEngine::s().chaPlayer->rid = item->id;
    Ref<CommodityVO> former = equipments.getValue(toText(takenOff));
    // Off comes before on: if both slots are the same, the item still ends up worn.
    setWorn(former, 0);
    setWorn(equipments.getValue(toText(item->slotIndex)), 1);
    // Scans the worn states, so both have to be set by now.
    setCurAdornments();
    callback(former);
    announce(text("zhuangbei_success") + item->displayName());
}

void WarehouseProxy::uneuqip(const Ref<EquipmentVO>& item, const Callback& callback) {
    Ref<UnEp> request = make<UnEp>();
    request->slot = item->slotIndex;
    askServer<UnEpR>(request, guarded(this, [this, item, callback](UnEpR& reply) {
                         switch (reply.sts) {
                         // Code 0 alone goes on; with another code the item stays worn and the
                         // callback doesn't run.
                         case 0: break;
                         case 1: return sendNotification(Names::SHOW_TIP_VIEW, "非法操作");
                         case 2: return sendNotification(Names::SHOW_TIP_VIEW, "装备不存在");
                         case 3: return sendNotification(Names::SHOW_TIP_VIEW, "未装备");
                         default: return;
                         }
                         // Has to be cleared before the calls below, which search for worn items.
                         // A bag still marked as worn could keep its extra throwables in the
                         // packages.
                         item->equipState = 0;
                         if (item->type == Types::BOMB_PACKAGE) checkBombPackage();
                         setCurAdornments();
                         callback();
                     }));
}

void WarehouseProxy::setCurAdornments() {
    PlayerVO& player = *QMGameEngine::s().chaPlayer;
    // In the order of their types, from `HEAD` on.
    int32_t* const places[] = {&player.head,  &player.face, &player.shoulder,
                               &player.waist, &player.leg,  &player.backpack};
    // A place with nothing worn has to read -1; without this reset, a thing that was taken off
    // would stay on the player.
    for (int32_t* place : places) *place = -1;
    // The type selects the place: `HEAD` + 2 is `places[2]`, the shoulder.
    for (const Ref<CommodityVO>& item : equipments.getArray())
        if (CommodityVO::isAdornment(item->type) && *wornState(item) == 1) *places[item->type - Types::HEAD] = item->id;
}

Ref<CommodityVO> WarehouseProxy::wornOf(int32_t type) const {
    for (const Ref<CommodityVO>& item : equipments.getArray())
        if (item->type == type && *wornState(item) == 1) return item;
    return {};
}

int32_t WarehouseProxy::getEquipedPaint() const {
    constexpr int32_t usualPaint = 6101;
    Ref<CommodityVO> paint = wornOf(Types::PAINT);
    return paint ? paint->id : usualPaint;
}

bool WarehouseProxy::isBombPackageValid() const {
    Ref<CommodityVO> bag = wornOf(Types::BOMB_PACKAGE);
    // An `endDate` of -1 means no end. A bag whose end equals the current server time has already
    // expired.
    return bag && (bag->endDate == -1 || bag->endDate > QMGameEngine::getServerTime());
}

void WarehouseProxy::checkBombPackage() {
    if (isBombPackageValid()) return;
    for (const Ref<PackageVO>& package : packages.getArray()) {
        // Starts anew for each package. If one holds a flash bomb and a smoke bomb, its empty
        // grenade slot is passed over, the flash bomb stays and the smoke bomb is taken out.
        bool kept = false;
        for (auto slot : throwables) {
            // A reference, so that assigning null empties the slot in the package itself. The
            // `packIndex` is reset first, while the weapon can still be reached.
            Ref<WeaponVO>& weapon = (*package).*slot;
            if (!weapon) continue;
            if (kept) weapon->packIndex = 0, weapon = nullptr;
            kept = true;
        }
    }
}

} // namespace qm
