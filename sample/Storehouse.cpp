/*
 * Builds and keeps a player's goods, missions and daily limits, and takes payments from his login
 * data. A new storehouse gets weapons, a character, props and packages; later, `beginDay` renews
 * limits and replaces a missing character or basic weapon, while `dropUnknownGoods` brings the
 * contents in line with the tables. Weapons, equipment, props and materials have separate areas.
 * Packages refer to weapons by slot, so removed goods leave a null and the others stay where they
 * are. Storing goods doesn't check the volumes, so `hasRoomFor` must be asked before `deliver`.
 * The money functions change only `LoginRe` and store nothing.
 */
#include "sample/Storehouse.h"

#include "config/LevelConfig.h"
#include "config/ProduceConfig.h"
#include "config/PropConfig.h"
#include "config/TaskConfig.h"
#include "constants/CommodityConstants.h"
#include "constants/CommodityTypeConstants.h"
#include "constants/TaskConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/commodity/Price.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/player/PlayerVO.h"
#include "mvc/vo/task/TaskVO.h"
#include "platform/core/Text.h"
#include "sample/World.h"
#include "util/DateUtil.h"
#include "zgamenet/logicServerData/Goods.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Produce.h"
#include "zgamenet/logicServerData/Task.h"
#include "zgamenet/logicServerData/Warehouse.h"

namespace qm::sample {

namespace {

constexpr double FOR_EVER = -1;
constexpr int32_t SLOTS = 40, PACKAGES = 5, OPEN_PACKAGES = 2;
constexpr int32_t RIFLE = 305, PISTOL = 1, SPARE = 201, SNIPER = 601;
constexpr int32_t FIRST_MISSION = 1001;
constexpr int32_t LADDER_WEAPONS[] = {4101, 4201};
// Guns of residents (the server's own players), who do equal damage with all of them.
constexpr int32_t RESIDENTS_GUNS[] = {RIFLE, 201, 322, 319, 205};

// Finds the first gap, or the slot just past the last item: the loop has no bound and relies on
// `get` giving null there. It ignores volumes, so an area can outgrow them.
template <class T>
int32_t freeSlot(const List<Ref<T>>& area) {
    int32_t slot = 0;
    while (area.get(slot)) ++slot;
    return slot;
}
// Null slots are gaps and count as free. As an area can hold more than its volume, the result is
// cut off at 0: 42 items in 40 places give 0, not -2.
template <class T>
int32_t freeSlots(const List<Ref<T>>& area, int32_t volume) {
    int32_t used = 0;
    for (const Ref<T>& item : area.items()) used += item ? 1 : 0;
    return std::max(0, volume - used);
}

// Gives 0 for an id that isn't in the table. Callers use this to ask whether goods exist, and
// whether the server has tables at all.
int32_t typeOf(int32_t id) {
    Ref<CommodityVO> entry = PropConfig::instance().getCommodity(id);
    return entry ? entry->type : 0;
}
// These goods are mere counters in `range` and take up no slot.
bool isOfRange(int32_t type) {
    return type == CommodityTypeConstants::BULLET || type == CommodityTypeConstants::WEAPON_PART;
}
bool isCounted(int32_t type) { return CommodityVO::isProps(type) || CommodityVO::isMaterial(type); }

} // namespace

// "2401:2" gives two of 2401 without an end, "305:1:7" one of 305 for seven days. Pieces without a
// count are skipped.
std::vector<Item> Item::listed(const std::string& text) {
    std::vector<Item> items;
    for (const std::string& piece : split(text, " ")) {
        const std::vector<std::string> parts = split(piece, ":");
        if (parts.size() < 2) continue;
        items.push_back({toInt32(parts[0]), toInt32(parts[1])});
        if (parts.size() > 2) items.back().days = toNumber(parts[2]);
    }
    return items;
}

Storehouse& Storehouse::of(Player& player) {
    if (player.storehouse) return *player.storehouse;
    player.storehouse = make<Storehouse>();
    if (player.isOfOld)
        for (int32_t id : LADDER_WEAPONS)
            if (typeOf(id)) player.storehouse->put({id}, 0);
    // Slot 0 holds the rifle from the constructor. Level 13 gives 13 / 4 = 3 and so gun 319; level
    // 22 gives 5 % 5 = 0 and so the rifle. A resident's `data` must be set before this first call.
    if (player.residentId) // different guns, to go with their different looks
        player.storehouse->goods->wps.get(0)->id = RESIDENTS_GUNS[player.data->lv / 4 % std::size(RESIDENTS_GUNS)];
    return *player.storehouse;
}

// Weapons and the character are made by hand, because `put` needs the tables to tell weapons from
// equipment. Without tables, only the props below are left out.
Storehouse::Storehouse() : goods(make<RequestInventoryRe>()) {
    goods->wVol = goods->dVol = goods->mVol = goods->eVol = SLOTS;
    goods->djs = List<Ref<PropsInfo>>::of();
    goods->mts = List<Ref<PropsInfo>>::of();
    // This order fixes the slots that the packages below refer to: 0 to 3 for the first package, 5
    // for the second. Slot 4, the damaged weapon, is in no package.
    for (int32_t id : {RIFLE, PISTOL, PropIDConstants::QM_KNIFE, PropIDConstants::QM_BOMB, SPARE, SNIPER}) {
        Ref<WeaponInfo> weapon = make<WeaponInfo>();
        weapon->id = id;
        weapon->njd = id == SPARE ? 400 : 1000; // one weapon is damaged, to have something to repair
        weapon->et = FOR_EVER;
        goods->wps.push(weapon);
    }
    Ref<EquipmentInfo> character = make<EquipmentInfo>();
    character->id = PropIDConstants::QM_ROLE;
    character->tp = 16;
    character->ie = 1;
    character->et = FOR_EVER;
    goods->eps.push(character);
    for (const Item& item : Item::listed("2401:2 2102:1 2311:1 2259:1 2201:5 5101:60 5102:30 5103:20 5201:1 5202:1"))
        if (isCounted(typeOf(item.id))) put(item, 0);

    for (int32_t i = 0; i < PACKAGES; ++i) {
        Ref<PackInfo> package = make<PackInfo>();
        package->io = i < OPEN_PACKAGES;
        package->et = package->io ? FOR_EVER : 0;
        // `pis` and `ps` share their index, so even a package without weapons needs its own empty
        // list.
        goods->pis.push(package);
        goods->ps.push(i == 0 ? List<int32_t>{0, 1, 2, 3} : i == 1 ? List<int32_t>{5} : List<int32_t>::of());
    }
    addMissions();
}

/// Adds all missions that the player may begin. In the main line (ids 1000 to 1999), he must first take the reward of
/// the previous mission.
void Storehouse::addMissions() {
    constexpr int32_t mainLine = 1; // ids 1000 to 1999
    for (const Ref<TaskVO>& task : TaskConfig::s().tasks.getArray()) {
        const auto before = missions.find(task->id - 1);
        const bool follows = task->id / 1000 == mainLine && TaskConfig::s().tasks.getValue(toText(task->id - 1));
        // A mission whose predecessor isn't in the table is open from the start. Others wait: 1005
        // is added once 1004 is GETED. New missions don't start with that status, so a call can't
        // open a mission behind one that it has just added.
        const bool isDue = !follows || (before != missions.end() && before->second->status == TaskStatus::GETED);
        if (!isDue || missions.contains(task->id)) continue;
        Ref<TaskInfo> mission = make<TaskInfo>();
        mission->id = task->id;
        mission->status = task->id == FIRST_MISSION ? TaskStatus::FINISHED : TaskStatus::DOING;
        mission->progress = task->id == FIRST_MISSION ? task->overNum : 0;
        missions[task->id] = mission;
    }
}

// --- From day to day ---------------------------------------------------------------------------------------------

void Storehouse::beginDay(LoginRe& data, double now) {
    // A fresh Range holds the daily amounts: 3 bullets become 10, while 60 stay 60. Golden
    // bullets, parts and cooling times are left alone.
    const Range full;
    range.bullets = std::max(range.bullets, full.bullets);
    range.allowance = full.allowance;
    std::ranges::fill(exchanged, false);
    // Gives new attempts but keeps `taken`, so a removal of the lock that is already under way
    // still happens.
    lock.failures = 0;
    if (hasEnded(lock.taken, now)) lock = {};
    for (const auto& [id, mission] : missions) {
        const Ref<TaskVO> row = TaskConfig::s().tasks.getValue(toText(id));
        const bool isDaily =
            row && (row->taskType == TaskConstants::TYPE_FIGHT || row->taskType == TaskConstants::TYPE_LADDER);
        // Missions still under way, or with a reward waiting, keep their progress overnight.
        if (!isDaily || mission->status != TaskStatus::GETED) continue;
        mission->status = TaskStatus::DOING;
        mission->progress = 0;
    }
    dress(data, now);
    arm(now);
}

/// Takes off expired clothes and characters. A player left without a character gets the one that everybody begins with.
void Storehouse::dress(LoginRe& data, double now) {
    int32_t usual = -1;
    bool isSomebody = false;
    for (int32_t slot = 0; slot < goods->eps.size(); ++slot) {
        const Ref<EquipmentInfo> item = goods->eps.at(slot);
        if (!item) continue;
        // Expired equipment is only taken off and keeps its slot. This must come before the next
        // line, or an expired character would still count as worn.
        if (hasEnded(item->et, now)) item->ie = 0;
        isSomebody |= item->ie == 1 && CommodityVO::isRole(item->tp);
        if (item->id == PropIDConstants::QM_ROLE) usual = slot;
    }
    if (isSomebody) return;
    data.amid = PropIDConstants::QM_ROLE;
    // Wears the basic character he already has, if any; `put` would add another one.
    goods->eps.at(usual < 0 ? put({data.amid}, now) : usual)->ie = 1;
}

/// Puts a new rifle, pistol or knife into the player's first package (set of weapons) if he has none of that kind left.
void Storehouse::arm(double now) {
    // Reads the table's entry without a check, so the weapon must be in the table.
    const auto kindOf = [](int32_t id) { return PropConfig::instance().getWeapon(id)->weaponType(); };
    for (const int32_t id : {RIFLE, PISTOL, PropIDConstants::QM_KNIFE}) {
        if (!typeOf(id)) continue; // the server runs without tables of goods
        // Weapons anywhere in the storehouse count, so a player who merely unpacked his rifle gets
        // no new one.
        const auto serves = [&](const Ref<WeaponInfo>& weapon) {
            return weapon && !hasEnded(weapon->et, now) && kindOf(weapon->id) == kindOf(id);
        };
        if (std::ranges::any_of(goods->wps.items(), serves)) continue;
        // Relies on copies of a List sharing their items, as the changes to `package` must reach
        // `goods->ps`.
        List<int32_t> package = goods->ps.at(0);
        for (const int32_t slot : package.items()) // removes expired weapons of this kind
            if (kindOf(goods->wps.at(slot)->id) == kindOf(id)) package.remove(slot);
        package.push(put({id}, now));
    }
}

void Storehouse::dropUnknownGoods() {
    // Without tables, each id would look unknown and all goods would be dropped.
    if (!typeOf(PropIDConstants::QM_KNIFE)) return; // the server runs without tables of goods
    const auto clear = [](auto& area) {
        for (int32_t slot = 0; slot < area.size(); ++slot)
            if (area.at(slot) && !typeOf(area.at(slot)->id)) area.set(slot, {});
    };
    clear(goods->wps), clear(goods->eps), clear(goods->djs), clear(goods->mts);
    // Packages mustn't name an empty slot, because `arm` reads the weapon behind each number
    // without a check.
    for (int32_t slot = 0; slot < goods->wps.size(); ++slot)
        if (!goods->wps.at(slot)) unpack(slot);
    // Moves bullets and weapon parts, which older versions stored among the other goods, to the shooting range.
    for (int32_t slot = 0; slot < goods->djs.size(); ++slot)
        if (const Ref<PropsInfo> stack = goods->djs.at(slot); stack && range.take({stack->id, stack->num}))
            goods->djs.set(slot, {});
    std::erase_if(jobs, [](auto& job) { return !ProduceConfig::s().produces.getValue(toText(job.second->f)); });
    std::erase_if(missions, [](auto& mission) { return !TaskConfig::s().tasks.getValue(toText(mission.first)); });
    // Can also open a mission that was waiting: if its predecessor has left the table, it now
    // counts as a first one.
    addMissions();
}

// --- Goods -------------------------------------------------------------------------------------------------------

bool Storehouse::Range::take(const Item& item) {
    // Asking already changes the counters, so an item must be passed only once.
    switch (item.id) {
    case CommodityVO::BULLET_ID: bullets += item.count; return true;
    case CommodityVO::GOLD_BULLET_ID: gold += item.count; return true;
    case CommodityVO::PART_ID: parts += item.count; return true;
    default: return false;
    }
}

bool Storehouse::hasRoomFor(const std::vector<Item>& items) const {
    // Reckons one slot for each entry, even for props that would fit on an existing stack, so it
    // errs towards refusing. Ids unknown to the table need no room, as `deliver` skips them.
    int32_t weapons = 0, props = 0, materials = 0, equipment = 0;
    for (const Item& item : items) {
        const int32_t type = typeOf(item.id);
        if (CommodityVO::isWeapon(type)) ++weapons;
        else if (isOfRange(type)) continue;
        else if (CommodityVO::isProps(type)) ++props;
        else if (CommodityVO::isMaterial(type)) ++materials;
        else if (type) ++equipment;
    }
    return weapons <= freeSlots(goods->wps, goods->wVol) && props <= freeSlots(goods->djs, goods->dVol) &&
           materials <= freeSlots(goods->mts, goods->mVol) && equipment <= freeSlots(goods->eps, goods->eVol);
}

// Bullets and weapon parts are stored by the test itself and don't appear in the result, which can
// thus be empty although something was stored.
Delivery Storehouse::deliver(const std::vector<Item>& items, double now) {
    Delivery told;
    for (const Item& item : items)
        if (!range.take(item) && typeOf(item.id)) put(item, now, &told);
    return told;
}

// Whatever is neither weapon, prop nor material lands among the equipment, even an unknown id, so
// callers check the id first. `count` matters only for props and materials; weapons and equipment
// are added singly.
int32_t Storehouse::put(const Item& item, double now, Delivery* told) {
    const int32_t type = typeOf(item.id);
    const double end = item.days < 0 ? FOR_EVER : now + item.days * DateUtil::DAY;
    int32_t slot = 0;
    if (CommodityVO::isWeapon(type)) {
        Ref<WeaponInfo> weapon = make<WeaponInfo>();
        weapon->id = item.id;
        weapon->njd = toInt32(PropConfig::instance().getWeapon(item.id)->durability);
        weapon->st = now;
        weapon->et = end;
        goods->wps.set(slot = freeSlot(goods->wps), weapon);
        if (told) told->w.push(weapon), told->ws.push(slot);
    } else if (isCounted(type)) {
        // The reply gets its own object with the added count, since the stack in the storehouse
        // may hold more.
        Ref<PropsInfo> counted = make<PropsInfo>();
        counted->id = item.id;
        counted->num = item.count;
        slot = putStack(item.id, item.count, true);
        if (told) told->d.push(counted), told->ds.push(slot);
    } else {
        Ref<EquipmentInfo> equipment = make<EquipmentInfo>();
        equipment->id = item.id;
        equipment->tp = type;
        equipment->st = now;
        equipment->et = end;
        goods->eps.set(slot = freeSlot(goods->eps), equipment);
        if (told) told->e.push(equipment), told->es.push(slot);
    }
    return slot;
}

// Hands out the list itself, so callers change the storehouse through it.
List<Ref<PropsInfo>>& Storehouse::stacksOf(int32_t id) const {
    return CommodityVO::isMaterial(typeOf(id)) ? goods->mts : goods->djs;
}

// Example with a maximum of 99 and stacks of 95 and 97: 4 more go onto the first. For 10 more
// there is room for only 6, so with `fillsOthers` both are filled and a new stack gets 4; without
// it, the new stack gets all 10. With `fillsOthers`, 5 more would leave nothing for a new stack,
// so the first grows to 100. The id must be in the table, which gives the maximum.
int32_t Storehouse::putStack(int32_t id, int32_t count, bool fillsOthers) {
    List<Ref<PropsInfo>>& stacks = stacksOf(id);
    const int32_t most = PropConfig::instance().getCommodity(id)->maxStacked;
    int32_t room = 0, emptiest = -1; // `room`: in all stacks together; `emptiest`: slot
    for (int32_t slot = 0; slot < stacks.size(); ++slot) {
        const Ref<PropsInfo> stack = stacks.at(slot);
        if (!stack || stack->id != id) continue;
        if (stack->num + count <= most) {
            stack->num += count;
            return slot;
        }
        room += most - stack->num;
        if (emptiest < 0 || stack->num < stacks.at(emptiest)->num) emptiest = slot;
    }
    if (fillsOthers && emptiest >= 0 && count <= room) {
        // Nothing would be left for a new stack, and clients can be told of only one slot. So this stack gets more
        // than its maximum until the stacks are filled the next time.
        stacks.at(emptiest)->num += count;
        return emptiest;
    }
    // A stack above its maximum gives up its surplus here: with 100 of 99, `count` grows by 1,
    // which goes to the new stack.
    if (fillsOthers)
        for (const Ref<PropsInfo>& stack : stacks.items())
            if (stack && stack->id == id) count -= most - std::exchange(stack->num, most);
    Ref<PropsInfo> stack = make<PropsInfo>();
    stack->id = id;
    stack->num = count;
    const int32_t slot = freeSlot(stacks);
    stacks.set(slot, stack);
    return slot;
}

List<int32_t> Storehouse::adornments() const {
    constexpr int32_t character = 16; // equipment type
    List<int32_t> worn = List<int32_t>::of();
    for (const Ref<EquipmentInfo>& item : goods->eps.items())
        if (item && item->ie == 1 && item->tp != character) worn.push(item->id);
    return worn;
}

int32_t Storehouse::countOf(int32_t id) const {
    int32_t count = 0;
    for (const Ref<PropsInfo>& stack : stacksOf(id).items())
        if (stack && stack->id == id) count += stack->num;
    return count;
}

// Uses up stacks from the first slot on: taking 4 from stacks of 3 and 5 clears the first and
// leaves 4 in the second. If there are too few, it takes what there is without notice, so
// `countOf` must be asked before.
void Storehouse::take(int32_t id, int32_t count) {
    List<Ref<PropsInfo>>& stacks = stacksOf(id);
    for (int32_t slot = 0; slot < stacks.size() && count > 0; ++slot) {
        Ref<PropsInfo> stack = stacks.at(slot);
        if (!stack || stack->id != id) continue;
        const int32_t taken = std::min(count, stack->num);
        count -= taken;
        stack->num -= taken;
        if (stack->num == 0) stacks.set(slot, {});
    }
}

// Only the slot number goes; the weapon stays in the storehouse. The copy gets round the const and
// shares its items with the stored package.
void Storehouse::unpack(int32_t slot) {
    for (const List<int32_t>& package : goods->ps.items()) List<int32_t>(package).remove(slot);
}

// --- Money -------------------------------------------------------------------------------------------------------

bool credit(LoginRe& data, const Item& item) {
    switch (item.id) {
    case CommodityVO::VD_ID: data.rmb += item.count; return true;
    case CommodityVO::GB_ID: data.yxb += item.count; return true;
    case CommodityVO::SCORE_ID: data.jf += item.count; return true;
    case CommodityVO::MEDAL_ID: data.md += item.count; return true;
    case CommodityVO::EX_ID:
        // The level is derived from the total experience, so both must change together.
        data.exp += item.count;
        data.lv = LevelInfo::getLevelFromExp(data.exp);
        return true;
    default: return false;
    }
}

namespace {

/// Makes the buyer the engine's current player during a purchase, because the goods table computes prices by the
/// current player's membership.
class Buyer {
public:
    // A Buyer must be a named variable: a temporary would restore the former player before the
    // price is computed.
    explicit Buyer(const LoginRe& data) : former_(QMGameEngine::s().chaPlayer) {
        Ref<PlayerVO> buyer = make<PlayerVO>();
        buyer->setVipAdvance(data.vipquality);
        buyer->setVipIntegral(data.vip);
        buyer->setVipTimeout(data.vid);
        QMGameEngine::s().chaPlayer = buyer;
    }
    ~Buyer() { QMGameEngine::s().chaPlayer = former_; }

private:
    Ref<PlayerVO> former_;
};

/// Takes a price off the player's money. Returns false if he has too little, or if what he wants isn't for sale.
bool charge(LoginRe& data, const Price& price) {
    // Currency 0 has no purse and marks goods that aren't for sale. `currency` must lie between 0
    // and 3.
    int32_t* const purses[] = {nullptr, &data.yxb, &data.rmb, &data.jf}; // by currency
    int32_t* purse = purses[price.currency];
    // A price of 0 is refused too. After a refusal the money is unchanged.
    if (!purse || !(price.amount > 0) || *purse < price.amount) return false;
    *purse -= toInt32(price.amount);
    return true;
}

} // namespace

bool pay(LoginRe& data, const CommodityVO& goods, int32_t index, bool regular) {
    const Buyer buyer(data);
    return charge(data, Price::of(goods, index, regular));
}

bool payUpgrade(LoginRe& data, const WeaponVO& weapon) {
    const Buyer buyer(data);
    return charge(data, Price::ofUpgrade(weapon));
}

int32_t memberLevel(const LoginRe& data) {
    // The level is read before `member` is destroyed and the former player returns.
    const Buyer member(data);
    return QMGameEngine::s().chaPlayer->vipLevel();
}

} // namespace qm::sample
