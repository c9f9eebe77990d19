/*
 * Gives tests a small goods catalogue, builders for single inventory entries, and a lobby whose
 * player already owns some of those goods. The constructor fills the catalogue and composes an
 * inventory reply in memory without sending it. A test may change that reply and then call load(),
 * which makes the warehouse ask for the inventory, answers with the reply and empties the logs.
 * From then on the accessors read the warehouse's own objects, whose keys are slot and package
 * numbers turned into text.
 */
#pragma once
#include "config/PropConfig.h"
#include "config/TaskConfig.h"
#include "Lobby.h"
#include "mvc/models/warehouse/WarehouseProxy.h"
#include "mvc/vo/commodity/CharacterVO.h"
#include "mvc/vo/commodity/EquipmentVO.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PackageVO.h"
#include "zgamenet/logicServerData/Goods.h"
#include "zgamenet/logicServerData/Warehouse.h"

namespace qm {

/// A few goods of each kind, named by their ids' meaning.
inline void fillGoods() {
    // The box 2401 names 9991 in its pool, an id that no entry here defines, next to 305 and 2201,
    // which exist.
    PropConfig::fill(Xml::parse(
        "<r>"
        "<w id='1' type='1' name='pistol' ds='1'><shuxing njd='100' csfs='1' youxibi='10 30' cxsj='7 -1'/></w>"
        "<w id='305' type='4' name='rifle' ds='1'><shuxing njd='100' csfs='1' youxibi='20 60' cxsj='7 -1'/></w>"
        "<w id='306' type='4' name='carbine' ds='1'><shuxing njd='100' csfs='-3' youxibi='20 60' cxsj='7 -1'/></w>"
        "<w id='801' type='7' name='grenade' ds='1'><shuxing njd='100' csfs='1' youxibi='5' cxsj='-1'/></w>"
        "<w id='811' type='8' name='flash' ds='1'><shuxing njd='100' csfs='1' youxibi='5' cxsj='-1'/></w>"
        "<w id='821' type='9' name='smoke' ds='1'><shuxing njd='100' csfs='1' youxibi='5' cxsj='-1'/></w>"
        "<w id='901' type='10' name='knife' ds='1'><shuxing njd='100' csfs='1' youxibi='5' cxsj='-1'/></w>"
        "<p id='2101' type='12' name='boost' ds='1' csfs='1' youxibi='4 9' gmsl='1 5' cxsj='1440' zybl='1' zddj='99'/>"
        "<p id='2102' type='12' name='boost2' ds='1' csfs='1' youxibi='4 9' gmsl='1 5' cxsj='60' zybl='1' zddj='99'/>"
        "<p id='2201' type='15' name='horn' ds='1' csfs='1' youxibi='4 9' gmsl='1 5' zddj='99'/>"
        "<p id='2302' type='15' name='pack4' ds='1' csfs='2' rmb='28' cxsj='10080' gmsl='1' zddj='99'/>"
        "<p id='2311' type='15' name='room' ds='1' csfs='2' rmb='18' gmsl='1' zddj='99'/>"
        "<p id='2401' type='14' name='box' ds='1' zddj='99' pool='305:1 2201:3 9991:50' openkey='2421:3'/>"
        "<p id='2421' type='15' name='key' ds='1' csfs='1' youxibi='4' gmsl='1' zddj='2'/>"
        "<p id='5101' type='13' name='steel' ds='1' csfs='1' youxibi='4' gmsl='10' zddj='99'/>"
        "<c id='2501' type='16' name='hawk'/><c id='2502' type='16' name='guard'/><e id='3001' type='18' name='evil'/>"
        "<z id='6003' type='40' name='bag' ds='1'><shuxing csfs='1' youxibi='30' cxsj='7'/></z>"
        "<z id='6102' type='24' name='paint'/><z id='7001' type='25' name='cap'/><z id='7501' type='30' name='pack'/>"
        "<najiudu mdnjxh='0.65'/></r>"));
}

// The end argument lands in num for types that have such a field, and in et for the others. So
// stack(2421, 2) passes its count of 2 through end and gets num 2, while wearable(2501, 16, 1)
// keeps the default and gets et -1.
template <class Info>
Ref<Info> owned(int32_t id, double end = -1) {
    Ref<Info> info = make<Info>();
    info->id = id;
    // Decided per type at compile time: the branch naming a field that Info lacks is discarded, so
    // one template serves all three kinds.
    if constexpr (requires { info->num; }) info->num = toInt32(end);
    else info->et = end;
    if constexpr (requires { info->njd; }) info->njd = 100;
    return info;
}
// owned() has already set njd to 100; the argument replaces it, for tests that need a worn weapon.
inline Ref<WeaponInfo> weapon(int32_t id, int32_t njd = 100) {
    Ref<WeaponInfo> info = owned<WeaponInfo>(id);
    info->njd = njd;
    return info;
}
inline Ref<PropsInfo> stack(int32_t id, int32_t num) { return owned<PropsInfo>(id, num); }
inline Ref<EquipmentInfo> wearable(int32_t id, int32_t type, int32_t worn = 0, double end = -1) {
    Ref<EquipmentInfo> info = owned<EquipmentInfo>(id, end);
    info->tp = type;
    info->ie = worn;
    return info;
}

/// A player with goods: a rifle, a pistol and a grenade in package 1, a spare carbine, flash and smoke.
struct GoodsLobby : PlayedLobby {
    GoodsLobby() {
        fillGoods();
        QMGameEngine::s().serverTime = now;
        QMGameEngine::s().lastReqTimeLocalTime = toInt32(double(Clock::runtimeMs()));
        player().gold = player().realMoney = 1000;
        inventory->wVol = inventory->dVol = inventory->mVol = 20;
        // Position matters. The empty second entry keeps a gap, so the pistol sits at index 2 and
        // the grenade at 3. Read as indices, the first row of ps, {0, 1, 2, 3}, covers rifle, gap,
        // pistol and grenade, and leaves out 4 to 6.
        inventory->wps = {weapon(305), {}, weapon(1), weapon(801), weapon(306), weapon(811), weapon(821)};
        // The keys are split into two stacks of 2, so the 3 that the box's openkey names can't
        // come out of one stack.
        inventory->djs = {stack(2401, 1), {}, stack(2421, 2), stack(2421, 2), stack(2201, 95)};
        inventory->eps = {wearable(2501, 16, 1), wearable(7001, 25, 1), wearable(6003, 40), wearable(2502, 16)};
        inventory->ps = {{0, 1, 2, 3}, {}, {}, {}, {}};
        for (bool open : {true, true}) {
            inventory->pis.push(make<PackInfo>());
            inventory->pis.at(inventory->pis.size() - 1)->io = open;
            inventory->pis.at(inventory->pis.size() - 1)->et = -1;
        }
    }
    // Change inventory before calling this, since the reply is handed over as it stands. The
    // callback counts in loaded, so a test can tell whether and how often a load was completed.
    void load() {
        house->requestInventory([this] { ++loaded; });
        clock.advance(1);
        say(inventory);
        // Called only to empty both logs, so that a test sees nothing of the loading itself.
        asked();
        told();
    }
    PlayerVO& player() { return *QMGameEngine::s().chaPlayer; }
    Ref<WeaponVO> weaponAt(int32_t slot) { return house->weapons.getValue(toText(slot)); }
    Ref<PropsVO> propAt(int32_t slot) { return house->props.getValue(toText(slot)); }
    // Dereferences the result of the lookup, so ask only for a package the warehouse holds. The
    // two accessors above return the reference and leave that check to the caller.
    PackageVO& package(int32_t number) { return *house->packages.getValue(toText(number)); }

    static constexpr double now = 1.7e12;
    Ref<RequestInventoryRe> inventory = make<RequestInventoryRe>();
    // Member initialisers run before the constructor's body, so the proxy already exists when the
    // catalogue is filled.
    Ref<WarehouseProxy> house = model<WarehouseProxy>();
    int loaded = 0;
};

} // namespace qm
