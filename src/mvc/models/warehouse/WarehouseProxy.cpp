/*
 * Fills four maps, keyed by slot number as text, from the server's inventory and adds later grants
 * to them. requestInventory lets the reply and a timer compete, and load then replaces the whole
 * content: weapons first, then the packages that refer to them, the counted goods, and finally the
 * equipment. An item's slotIndex and its key in the map have to agree. Weapons and equipment are
 * stored directly, while counted goods may merge into stacks that already exist.
 */
#include "mvc/models/warehouse/WarehouseProxy.h"

#include "config/LanManager.h"
#include "config/PropConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/ServerReply.h"
#include "mvc/vo/commodity/CharacterVO.h"
#include "mvc/vo/commodity/EquipmentVO.h"
#include "mvc/vo/commodity/EvilVO.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/ConfirmBody.h"
#include "mvc/vo/player/PackageVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/loop/EventLoop.h"
#include "zgamenet/logicServerData/Goods.h"
#include "zgamenet/logicServerData/Warehouse.h"

// The goods themselves: loading, looking up, adding.
namespace qm {

// --- Loading -----------------------------------------------------------------------------------------------------

void WarehouseProxy::requestInventory(const Callback& callback) {
    constexpr int64_t patience = 15'000;
    // Reply and timer both remember this number, and whichever comes first raises the counter, so
    // the other no longer matches. Request 1 sets the counter to 1 and its reply makes it 2; the
    // timer still holds 1 and does nothing. A newer call outdates an older one in the same way.
    const int32_t number = ++inventoryRequest_;
    askServer<RequestInventoryRe>(make<RequestInventory>(),
                                  guarded(this, [this, number, callback](RequestInventoryRe& reply) {
                                      if (number != inventoryRequest_) return;
                                      ++inventoryRequest_;
                                      load(reply);
                                      callback();
                                  }));
    EventLoop::current().after(patience, guarded(this, [this, number, callback] {
                                   if (number == inventoryRequest_) askAgain(callback);
                               }));
}

/// Offers to request the inventory again: the lobby can't open without it.
void WarehouseProxy::askAgain(const Callback& callback) {
    ++inventoryRequest_; // a late answer no longer counts: otherwise the lobby would open twice
    sendNotification(
        Names::SHOW_CONFIRM_POPUP,
        make<ConfirmBody>(text("inventoryTimeout"), guarded(this, [this, callback] { requestInventory(callback); })));
}

void WarehouseProxy::load(const RequestInventoryRe& reply) {
    weaponSize = reply.wVol;
    propSize = reply.dVol;
    materiaSize = reply.mVol;
    equipmentSize = reply.eVol;
    weapons.removeAll();
    props.removeAll();
    materials.removeAll();
    equipments.removeAll();

    for (int32_t slot = 0; slot < reply.wps.size(); ++slot) grantWeapon(reply.wps.at(slot), slot, false);
    // The weapons have to be in place by now, because a package lists just their slots, which are
    // resolved through that map.
    loadPackages(reply);
    for (const List<Ref<PropsInfo>>& list : {reply.djs, reply.mts})
        for (int32_t slot = 0; slot < list.size(); ++slot) {
            // grantCounted would be wrong here: it tops up stacks that are already loaded and so
            // would change the amounts the server reported. Unknown goods are skipped, and their
            // slot stays empty.
            Ref<PropsVO> item = PropsVO::getData(list.at(slot));
            if (!item) continue;
            item->slotIndex = slot;
            pushCommodity(item);
        }
    PlayerVO& player = *QMGameEngine::s().chaPlayer;
    for (int32_t slot = 0; slot < reply.eps.size(); ++slot) {
        Ref<CharacterVO> character = grantEquipment(reply.eps.at(slot), slot, false).as<CharacterVO>();
        if (character && character->equipState == 1) player.rid = character->id;
    }
    player.wid = getCurWeaponId();
    setCurAdornments();
}

void WarehouseProxy::loadPackages(const RequestInventoryRe& reply) {
    constexpr int32_t count = 5;
    packages.removeAll();
    for (int32_t i = 0; i < count; ++i) {
        // The reply's lists count from 0 and packages from 1, so entry 0 becomes package "1". A
        // missing state leaves the package's initial values, and slots without a known weapon are
        // skipped.
        Ref<PackageVO> package = make<PackageVO>();
        package->packageIndex = i + 1;
        if (Ref<PackInfo> state = reply.pis.get(i)) {
            package->isOpen = state->io;
            package->endTime = state->et;
        }
        for (int32_t slot : reply.ps.get(i).items())
            if (Ref<WeaponVO> weapon = weapons.getValue(toText(slot))) {
                weapon->packIndex = i + 1;
                package->valueOf(i + 1, weapon);
            }
        packages.push(toText(i + 1), package);
    }
}

// --- Looking up --------------------------------------------------------------------------------------------------

Ref<CommodityVO> WarehouseProxy::getCommodityBySlot(int32_t type, int32_t slot) const {
    // The same number can be occupied in several areas, so the type picks the map. An empty slot
    // gives null too.
    const std::string key = toText(slot);
    if (CommodityVO::isMaterial(type)) return materials.getValue(key);
    if (CommodityVO::isProps(type)) return props.getValue(key);
    if (CommodityVO::isWeapon(type)) return weapons.getValue(key);
    return {};
}

namespace {
/// Calls `found` for each item of the four areas until it returns true.
template <class F>
bool anyItem(const WarehouseProxy& warehouse, F found) {
    const auto in = [&](const auto& area) {
        for (const auto& item : area.getArray())
            if (found(*item)) return true;
        return false;
    };
    return in(warehouse.weapons) || in(warehouse.props) || in(warehouse.equipments) || in(warehouse.materials);
}
} // namespace

bool WarehouseProxy::hasNewItem() const {
    return anyItem(*this, [](const CommodityVO& item) { return item.isNew; });
}
void WarehouseProxy::removeNewTag() {
    // The assignment's value is false, so the search never stops early and each item is cleared.
    anyItem(*this, [](CommodityVO& item) { return item.isNew = false; });
}

// --- Adding ------------------------------------------------------------------------------------------------------

namespace {
void place(CommodityVO& item, int32_t slot, bool isNew) {
    item.slotIndex = slot;
    item.isNew = isNew;
}

// The type decides the class. Null information or a type outside the three groups yields null, and
// grantEquipment then stores nothing.
Ref<CommodityVO> equipmentOf(const Ref<EquipmentInfo>& info) {
    if (!info) return {};
    if (CommodityVO::isRole(info->tp)) return CharacterVO::getData(info);
    if (CommodityVO::isEvil(info->tp)) return EvilVO::getData(info);
    if (CommodityVO::isEquipment(info->tp)) return EquipmentVO::getData(info);
    return {};
}
} // namespace

Ref<WeaponVO> WarehouseProxy::grantWeapon(const Ref<WeaponInfo>& info, int32_t slot, bool isNew) {
    Ref<WeaponVO> weapon = WeaponVO::getData(info);
    if (!weapon) return {};
    place(*weapon, slot, isNew);
    weapons.push(toText(slot), weapon);
    return weapon;
}

Ref<CommodityVO> WarehouseProxy::grantEquipment(const Ref<EquipmentInfo>& info, int32_t slot, bool isNew) {
    Ref<CommodityVO> item = equipmentOf(info);
    if (!item) return {};
    place(*item, slot, isNew);
    equipments.push(toText(slot), item);
    return item;
}

Ref<CommodityVO> WarehouseProxy::grantCounted(const Ref<PropsInfo>& info, int32_t slot, bool isNew) {
    Ref<PropsVO> item = PropsVO::getData(info);
    if (!item) return {};
    // A stack that already lies in this slot just grows: 10 and 5 make 15.
    if (Ref<PropsVO> stack = getCommodityBySlot(item->type, slot).as<PropsVO>()) {
        stack->remainNum += info->num;
    } else {
        place(*item, slot, isNew);
        // This has to run before the item is stored, or the new stack would be found and filled up
        // as well.
        item->remainNum = setPropsMaxNum(info->num, item->id, item->type);
        pushCommodity(item);
    }
    return PropConfig::instance().getCommodity(info->id);
}

// Files a counted item under its slotIndex, which must be set beforehand; other kinds of goods are
// ignored.
void WarehouseProxy::pushCommodity(const Ref<CommodityVO>& item) {
    Ref<PropsVO> counted = item.as<PropsVO>();
    if (!counted) return;
    if (CommodityVO::isMaterial(item->type)) materials.push(toText(item->slotIndex), counted);
    else if (CommodityVO::isProps(item->type)) props.push(toText(item->slotIndex), counted);
}

// Suppose two stacks of 90 and 70 hold at most 100 each, and 50 pieces arrive: the first takes 10,
// the second 30, and 10 are returned for the new stack. The sum presumes that the total covers the
// free room in these stacks. For goods that are not counted the total comes back unchanged.
int32_t WarehouseProxy::setPropsMaxNum(int32_t totalNum, int32_t id, int32_t type) {
    const bool counted = CommodityVO::isMaterial(type) || CommodityVO::isProps(type);
    if (!counted) return totalNum;
    for (const Ref<PropsVO>& stack : (CommodityVO::isMaterial(type) ? materials : props).getArray()) {
        if (stack->id != id) continue;
        totalNum -= stack->maxStacked - stack->remainNum;
        stack->remainNum = stack->maxStacked;
    }
    return totalNum;
}

} // namespace qm
