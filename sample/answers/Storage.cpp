/*
 * Handles the requests by which players manage goods they already own, working on the player's
 * Storehouse and login data. Goods are addressed by their slot in an area, and packages hold slot
 * numbers rather than weapons, so a handler that empties a weapon slot also unpacks it. Handlers
 * generally look the goods up, compare them with the tables in PropConfig, change state once the
 * checks have passed, and then reply. Many go through answer(), where a preset refusal replaces
 * the whole action; the others build their replies themselves. addStorage() ties the handlers to
 * their servlet names.
 */
#include "config/PropConfig.h"
#include "constants/BannerConstants.h"
#include "constants/CommodityConstants.h"
#include "constants/ProtocolConstants.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "sample/Answers.h"
#include "sample/battle/Battle.h"
#include "sample/Missions.h"
#include "sample/People.h"
#include "sample/Races.h"
#include "sample/Storehouse.h"
#include "zgamenet/logicServerData/Buff.h"
#include "zgamenet/logicServerData/Goods.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Mail.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Servlet.h"
#include "zgamenet/logicServerData/Vip.h"
#include "zgamenet/logicServerData/Warehouse.h"

#include <algorithm>

// Goods: packing them for battles, wearing, using, repairing and destroying them. Refusals carry the codes that clients
// have texts for.
namespace qm::sample {

namespace {

// Only some replies share these two codes. The same number means different things in different
// replies, so other codes are defined inside their handlers: 4 is lastGun in releaseWeapon(), over
// in equip() and noKey in openBox().
constexpr int32_t UNLAWFUL = 1, MISSING = 2;
// World time runs in milliseconds, so durations that cards give in minutes are multiplied by this
// before they are added to it.
constexpr double MINUTE = 60'000;

Storehouse& storehouse(const Request& request) { return Storehouse::of(*request.player); }

/// Answers with the result code that `act` returns, or with a refusal set by a test or a demo.
template <class Reply>
void answer(World& world, const Request& request, const char* servlet, const Function<int32_t()>& act) {
    // Fits replies that need nothing but a code in sts. Replies that carry more, or that name
    // their code differently, are built by their own handlers.
    Ref<Reply> reply = make<Reply>();
    const std::optional<int32_t> refusal = world.refusal(servlet);
    // With a refusal set, act isn't run at all, so the player's goods and money stay as they were.
    reply->sts = refusal ? *refusal : act();
    request.reply(reply);
}

bool expired(double end, const World& world) { return hasEnded(end, world.time()); }
int32_t kindOf(int32_t id) { return PropConfig::instance().getWeapon(id)->weaponType(); }

/// Sends all goods. This is a client's last request at login, so other messages may follow: the news of unread mail,
/// the call back into a battle from which the client was disconnected, and the call to a competition.
void requestInventory(World& world, const Request& request) {
    request.reply(storehouse(request).goods);
    const std::vector<Ref<Em>> mails = Social::mailbox(world, *request.player).items();
    // One notice is enough, however many mails are unread.
    if (std::ranges::any_of(mails, [](auto& mail) { return !mail->isRead; })) request.reply(make<NewE>());
    if (const Ref<Battle> battle = battleOf(world, request.player)) battle->recall(request.player);
    Races::of(world).ask(request.player);
}

// --- Packages: the sets of weapons for battles -------------------------------------------------------------------

bool hasThrowableBag(const Storehouse& house, const World& world) {
    // The first worn bag decides. An end of -1 means that the bag lasts for ever; it needs a test
    // of its own because it would fail the comparison with the present time.
    constexpr int32_t bag = 40;
    for (const Ref<EquipmentInfo>& item : house.goods->eps.items())
        if (item && item->tp == bag && item->ie == 1) return item->et == -1 || item->et > world.time();
    return false;
}

// Package numbers in the request count from 1, while the lists count from 0. All refusals come
// before the first change, so a refused request leaves the packages as they were.
int32_t packWeapon(const World& world, Storehouse& house, const WeaponToPk& wanted) {
    constexpr int32_t closed = 3, broken = 5, over = 6, packageOver = 7, throwable = 4;
    Ref<WeaponInfo> weapon = house.goods->wps.get(wanted.slot);
    Ref<PackInfo> package = house.goods->pis.get(wanted.pid - 1);
    if (!package) return UNLAWFUL;
    if (!weapon) return MISSING;
    if (!package->io) return closed;
    // A weapon worn down to zero has to be repaired before it can be packed.
    if (weapon->njd <= 0) return broken;
    if (expired(weapon->et, world)) return over;
    if (expired(package->et, world)) return packageOver;

    // The weapon leaves its old place first, so that it isn't listed twice and isn't compared with
    // itself in the loop below.
    house.unpack(wanted.slot);
    List<int32_t> packed = house.goods->ps.at(wanted.pid - 1);
    const auto type = [](int32_t id) { return PropConfig::instance().getWeapon(id)->type; };
    for (int32_t slot : packed.items()) {
        const int32_t other = house.goods->wps.at(slot)->id;
        const bool sameKind = kindOf(other) == kindOf(weapon->id);
        // A package holds one weapon of each kind, except that a worn bag that hasn't run out lets
        // throwables of different types stay together. With the bag, a throwable of another type
        // joins the first, while one of the same type replaces it. Without the bag, it replaces
        // the first in both cases.
        const bool roomForBoth = kindOf(other) == throwable && hasThrowableBag(house, world);
        if (sameKind && (!roomForBoth || type(other) == type(weapon->id))) packed.remove(slot);
    }
    packed.push(wanted.slot);
    return ProtocolConstants::SUCCESS;
}

void weaponToPack(World& world, const Request& request) {
    answer<WeaponToPkRe>(world, request, WeaponToPk::serverletName,
                         [&] { return packWeapon(world, storehouse(request), *request.as<WeaponToPk>()); });
}

/// Whether the weapon is the only gun in its package.
bool isLastGun(const RequestInventoryRe& goods, int32_t slot) {
    const auto isGun = [&](int32_t other) { return kindOf(goods.wps.at(other)->id) <= 2; }; // main or secondary
    // The first package that lists the slot decides. With two guns in it the count is 2 and either
    // may go; after that the count is 1 and the remaining one must stay.
    for (const List<int32_t>& package : goods.ps.items())
        if (std::ranges::count(package.items(), slot) > 0)
            return isGun(slot) && std::ranges::count_if(package.items(), isGun) == 1;
    // A weapon that is in no package can't be the last gun of one.
    return false;
}

void releaseWeapon(World& world, const Request& request) {
    answer<ReleaseWeaponRe>(world, request, ReleaseWeapon::serverletName, [&] {
        constexpr int32_t lastGun = 4;
        const int32_t slot = request.as<ReleaseWeapon>()->slot;
        if (!storehouse(request).goods->wps.get(slot)) return MISSING;
        if (isLastGun(*storehouse(request).goods, slot)) return lastGun;
        storehouse(request).unpack(slot);
        return ProtocolConstants::SUCCESS;
    });
}

// --- Worn things -------------------------------------------------------------------------------------------------

void equip(World& world, const Request& request) {
    constexpr int32_t over = 4;
    const List<Ref<EquipmentInfo>> items = storehouse(request).goods->eps;
    const int32_t slot = request.as<StEp>()->slot;
    Ref<EquipmentInfo> item = items.get(slot);
    Ref<StEpR> reply = make<StEpR>();
    // Stays -1 if nothing had to be taken off. Otherwise the loop below puts the slot of the
    // replaced thing here, so one reply tells of both changes.
    reply->slot = -1;
    reply->sts = !item ? MISSING : expired(item->et, world) ? over : ProtocolConstants::SUCCESS;
    if (reply->sts == ProtocolConstants::SUCCESS) {
        // Only one thing of a type is worn at a time, so others of that type come off before this
        // one goes on. The item's own slot is skipped, so putting on what is already worn changes
        // nothing and reports -1.
        for (int32_t i = 0; i < items.size(); ++i)
            if (Ref<EquipmentInfo> other = items.at(i); i != slot && other && other->tp == item->tp && other->ie == 1) {
                other->ie = 0;
                reply->slot = i;
            }
        item->ie = 1;
        // A character is worn like other equipment, but its id is also kept in the login data,
        // which has to follow the change.
        if (CommodityVO::isRole(item->tp)) request.player->data->amid = item->id;
    }
    request.reply(reply);
}

void unloadEquipment(World& world, const Request& request) {
    answer<UnEpR>(world, request, UnEp::serverletName, [&] {
        constexpr int32_t takenOff = 0, notWorn = 3;
        Ref<EquipmentInfo> item = storehouse(request).goods->eps.get(request.as<UnEp>()->slot);
        if (!item) return MISSING;
        // Clears the mark and reads its old value in one step. For a thing that isn't worn this
        // changes nothing, and the answer is notWorn.
        return std::exchange(item->ie, 0) == 1 ? takenOff : notWorn;
    });
}

// --- Using -------------------------------------------------------------------------------------------------------

void openPackage(const World& world, Storehouse& house, int32_t number, double minutes) {
    // Package numbers count from 1. The time runs from now, whatever was left before, and package
    // 3 gets -1 in place of an end. A card of 60 minutes thus opens package 4 until the present
    // time plus 3,600,000.
    PackInfo& package = *house.goods->pis.at(number - 1);
    package.io = true;
    package.et = number == 3 ? -1 : world.time() + minutes * MINUTE;
}
void addSlots(Storehouse& house) {
    // The three volumes grow together, so one card or one purchase adds 4 to each of them.
    for (int32_t* volume : {&house.goods->wVol, &house.goods->dVol, &house.goods->mVol}) *volume += 4;
}
// Only the first of the regular durations counts, which is why addRoom() pays for the card with
// index 0.
double minutesOf(const CommodityVO& card) { return toNumber(card.originalDuration().get(0)); }

// Builds a new list of the buffs that go on and adds the card's own to it. A running buff with the
// same effect type is replaced, not prolonged, so a second card starts counting from now. Buffs
// whose card isn't in the table are kept, as their effects can't be compared.
void startBuff(const World& world, LoginRe& data, const PropsVO& card) {
    List<Ref<Buff>> running = List<Ref<Buff>>::of();
    for (const Ref<Buff>& buff : data.bff.items()) {
        Ref<PropsVO> other = PropConfig::instance().props.getValue(toText(buff->dj));
        if (!other || other->effectType != card.effectType) running.push(buff);
    }
    Ref<Buff> buff = make<Buff>();
    buff->dj = card.id;
    buff->et = world.time() + minutesOf(card) * MINUTE;
    running.push(buff);
    data.bff = running;
}

// Membership time that is left isn't lost. With 10 minutes left, a card of 60 minutes moves the
// end to 70 minutes from now; if the membership has ended, the end is 60 minutes from now.
void extendMembership(const World& world, const Request& request, const CommodityVO& card) {
    LoginRe& data = *request.player->data;
    // Read before the end is overwritten, because the announcement below must still tell a renewal
    // from a beginning.
    const bool isMember = data.vid > world.time();
    const double from = isMember ? data.vid : world.time();
    data.vid = from + minutesOf(card) * MINUTE;
    // Raises the quality to at least 1 and keeps a higher one.
    data.vipquality = std::max(data.vipquality, 1);
    tellMembership(world, request.player);
    announce(world, *request.player, isMember ? BannerConstants::VIP_RENEW : BannerConstants::VIP_BEGIN);
}

// Spends one piece of a stack and applies the effects that fit its card. The tests don't exclude
// one another, so a card can both start a buff and extend the membership.
int32_t use(const World& world, const Request& request, int32_t slot) {
    constexpr int32_t noSuchThing = 3;
    Storehouse& house = storehouse(request);
    Ref<PropsInfo> stack = house.goods->djs.get(slot);
    Ref<PropsVO> card = stack ? PropConfig::instance().props.getValue(toText(stack->id)) : Ref<PropsVO>();
    // An empty slot and an id that the props table lacks end alike here, before anything is spent.
    if (!card) return noSuchThing;
    // A used-up stack must leave its slot empty, as lookups take a filled slot to mean that goods
    // are there. The card's table entry is held separately and stays usable below.
    if (--stack->num == 0) house.goods->djs.set(slot, {});
    const int32_t id = card->id;
    if (id == PropIDConstants::KC) addSlots(house);
    // The ids from KP_3 to KP_5 run parallel to the package numbers, so KP_3 + 1 opens package 4.
    if (id >= PropIDConstants::KP_3 && id <= PropIDConstants::KP_5)
        openPackage(world, house, id - PropIDConstants::KP_3 + 3, minutesOf(*card));
    if (card->effectType > 0) startBuff(world, *request.player->data, *card);
    if (PropIDConstants::isVipCard(id)) extendMembership(world, request, *card);
    return ProtocolConstants::SUCCESS;
}

void useDaoju(World& world, const Request& request) {
    answer<UseDaojuRe>(world, request, UseDaoju::serverletName,
                       [&] { return use(world, request, request.as<UseDaoju>()->slot); });
}

/// Opens a box, which gives everything that the table lists for it.
void openBox(World& world, const Request& request) {
    constexpr int32_t noBox = 1, full = 2, noKey = 4;
    Storehouse& house = storehouse(request);
    const int32_t slot = request.as<OpenBox>()->slot;
    Ref<PropsInfo> stack = house.goods->djs.get(slot);
    Ref<PropsVO> box = stack ? PropConfig::instance().props.getValue(toText(stack->id)) : Ref<PropsVO>();
    Ref<OpenBoxRe> reply = make<OpenBoxRe>();
    // Tested before the box is judged, so a preset refusal wins over the other codes.
    if (auto refusal = world.refusal(OpenBox::serverletName)) {
        reply->sts = *refusal;
        return request.reply(reply);
    }
    // Goods for which the table lists no contents don't count as a box.
    if (!box || box->subProps.empty()) {
        reply->sts = noBox;
        return request.reply(reply);
    }
    // A piece is a pair of id and count. Entries of another length are passed over.
    std::vector<Item> items;
    for (const auto& piece : box->subProps)
        if (piece.size() == 2) items.push_back({toInt32(piece[0]), toInt32(piece[1])});
    // Keys are needed only if the table names exactly two values for them, an id and a count.
    const bool locked = box->openkey.size() == 2;
    const int32_t key = locked ? toInt32(box->openkey.at(0)) : 0, keys = locked ? toInt32(box->openkey.at(1)) : 0;
    // Keys and room are both checked before anything changes. The room is therefore judged while
    // the box and its keys still take up their slots.
    if (locked && house.countOf(key) < keys) reply->sts = noKey;
    else if (!house.hasRoomFor(items)) reply->sts = full;
    else reply->sts = ProtocolConstants::SUCCESS;

    if (reply->sts == ProtocolConstants::SUCCESS) {
        if (--stack->num == 0) house.goods->djs.set(slot, {});
        const Delivery told = house.deliver(items, world.time());
        reply->wps = told.w, reply->wpSl = told.ws;
        reply->eps = told.e, reply->epSl = told.es;
        reply->djs = told.d, reply->djSl = told.ds;
        // The totals in the reply add up pieces with the same id, so two pieces of 50 are told as
        // 100, while credit() gets the pieces one by one.
        for (const Item& item : items) {
            if (item.id == CommodityVO::VD_ID) reply->vd += item.count;
            if (item.id == CommodityVO::GB_ID) reply->gb += item.count;
            credit(*request.player->data, item);
        }
        if (locked) house.take(key, keys); // taken last, as in clients: the new goods mustn't get the keys' slots
    }
    request.reply(reply);
}

void addRoom(World& world, const Request& request) {
    answer<AddInvPackSlotRe>(world, request, AddInvPackSlot::serverletName, [&] {
        constexpr int32_t noMoney = 1, badData = 5;
        const int32_t type = request.as<AddInvPackSlot>()->tp;
        // Type 0 buys more slots and types 3 to 5 open packages. The range also keeps the id
        // computed below between KP_3 and KP_5: type 4 gives KP_3 + 1.
        if (type != 0 && (type < 3 || type > 5)) return badData;
        const int32_t id = type == 0 ? PropIDConstants::KC : PropIDConstants::KP_3 + type - 3;
        Ref<CommodityVO> card = PropConfig::instance().getCommodity(id);
        if (!card) return badData;
        // Stands after the other checks, because success here takes the money and nothing may
        // refuse afterwards.
        if (!pay(*request.player->data, *card, 0, true)) return noMoney;
        if (type == 0) addSlots(storehouse(request));
        else openPackage(world, storehouse(request), type, minutesOf(*card));
        return ProtocolConstants::SUCCESS;
    });
}

// --- Repairing and destroying ------------------------------------------------------------------------------------

int32_t wholeness(const WeaponInfo& weapon) { return toInt32(PropConfig::instance().getWeapon(weapon.id)->durability); }
// The missing points are priced at FIX_COINS each. The result is made a whole number for each
// weapon on its own, so fixAll() charges the same as single repairs would.
int32_t repairCost(const WeaponInfo& weapon) {
    return toInt32((wholeness(weapon) - weapon.njd) * PropConfig::instance().FIX_COINS);
}

void fixWeapon(World& world, const Request& request) {
    answer<FixWeaponRe>(world, request, FixWeapon::serverletName, [&] {
        constexpr int32_t whole = 3, noGold = 4;
        Ref<WeaponInfo> weapon = storehouse(request).goods->wps.get(request.as<FixWeapon>()->slot);
        if (!weapon) return MISSING;
        if (weapon->njd >= wholeness(*weapon)) return whole;
        int32_t& gold = request.player->data->yxb;
        if (gold < repairCost(*weapon)) return noGold;
        // Must come before the weapon is made whole, because the cost follows from its present
        // state and would be 0 afterwards.
        gold -= repairCost(*weapon);
        weapon->njd = wholeness(*weapon);
        Missions::did(world, request.player, Deed::REPAIRED);
        return ProtocolConstants::SUCCESS;
    });
}

void fixAll(World& world, const Request& request) {
    // Repairs everything or nothing: the costs are summed first, and if the gold doesn't cover the
    // sum, no weapon is touched. Weapons that cost 30 and 50 need 80; with 60 the answer is
    // noGold, although either could be paid alone.
    constexpr int32_t repaired = 0, noNeed = 1, noGold = 2;
    const List<Ref<WeaponInfo>> weapons = storehouse(request).goods->wps;
    Ref<FxWpBhRe> reply = make<FxWpBhRe>();
    reply->slots = List<int32_t>::of();
    int32_t cost = 0;
    for (int32_t slot = 0; slot < weapons.size(); ++slot)
        if (Ref<WeaponInfo> weapon = weapons.at(slot); weapon && weapon->njd < wholeness(*weapon)) {
            cost += repairCost(*weapon);
            reply->slots.push(slot);
        }
    int32_t& gold = request.player->data->yxb;
    // With noGold the reply still lists the worn weapons' slots, so only the code tells whether
    // they were repaired.
    reply->sts = reply->slots.empty() ? noNeed : gold < cost ? noGold : repaired;
    if (reply->sts == repaired) {
        gold -= cost;
        for (int32_t slot : reply->slots.items()) weapons.at(slot)->njd = wholeness(*weapons.at(slot));
        // The mission counts the weapons repaired, not the request.
        Missions::did(world, request.player, Deed::REPAIRED, reply->slots.size());
    }
    request.reply(reply);
}

/// Empties a slot. False if no goods with this id are in it.
template <class T>
bool destroy(List<Ref<T>>& area, int32_t slot, int32_t id) {
    // The id must match as well, so that a request with an outdated slot can't remove whatever
    // lies there now.
    if (!area.get(slot) || area.at(slot)->id != id) return false;
    // The slot is emptied but stays in the list, so the slot numbers of all other goods remain
    // valid.
    area.set(slot, {});
    return true;
}

void destroyCommodity(World& world, const Request& request) {
    answer<DestroyCdRe>(world, request, DestroyCd::serverletName, [&] {
        Storehouse& house = storehouse(request);
        Ref<DestroyCd> wanted = request.as<DestroyCd>();
        Ref<CommodityVO> entry = PropConfig::instance().getCommodity(wanted->id);
        if (!entry) return MISSING;
        bool done;
        // The type in the table decides which area is searched; the request gives only an id and a
        // slot.
        if (CommodityVO::isWeapon(entry->type)) {
            done = destroy(house.goods->wps, wanted->slot, wanted->id);
            // A number left in a package would point to an empty slot, and packWeapon() and
            // isLastGun() read packed weapons without testing for that.
            if (done) house.unpack(wanted->slot);
        } else if (CommodityVO::isProps(entry->type) || CommodityVO::isMaterial(entry->type)) {
            done = destroy(house.stacksOf(wanted->id), wanted->slot, wanted->id);
        } else {
            done = destroy(house.goods->eps, wanted->slot, wanted->id);
        }
        return done ? ProtocolConstants::SUCCESS : MISSING;
    });
}

void destroyExpired(World& world, const Request& request) {
    Storehouse& house = storehouse(request);
    Ref<DelExPsR> reply = make<DelExPsR>();
    // Empties the slots of an area whose goods have run out and lists them for the reply. It is
    // used for weapons and equipment; stacks aren't searched.
    const auto clear = [&](auto& area, List<int32_t>& slots) {
        slots = List<int32_t>::of();
        for (int32_t slot = 0; slot < area.size(); ++slot)
            if (area.at(slot) && expired(area.at(slot)->et, world)) {
                area.set(slot, {});
                slots.push(slot);
            }
    };
    clear(house.goods->wps, reply->ws);
    clear(house.goods->eps, reply->es);
    // Packages hold only weapons, so the emptied equipment slots need no such step.
    for (int32_t slot : reply->ws.items()) house.unpack(slot);
    request.reply(reply);
}

// --- Cards -------------------------------------------------------------------------------------------------------

void changeNickName(World& world, const Request& request) {
    // Here 0 is a refusal and 1 is success, unlike in fixAll(), where 0 is success.
    constexpr int32_t changed = 1, taken = 0, failed = 2;
    Ref<ChNa> wanted = request.as<ChNa>();
    Storehouse& house = storehouse(request);
    Ref<PropsInfo> card = house.goods->djs.get(wanted->slot);
    Ref<ChNaRe> reply = make<ChNaRe>();
    reply->state = card && card->id == CommodityVO::CHANGE_NAME_CARD && !wanted->nickName.empty() ? changed : failed;
    // Tested last, so a taken name is reported even if the card is missing too. The card is spent
    // only if the name changes.
    if (world.isNamed(wanted->nickName)) reply->state = taken;
    if (reply->state == changed) {
        if (--card->num == 0) house.goods->djs.set(wanted->slot, {});
        request.player->data->n = wanted->nickName;
    }
    request.reply(reply);
}

} // namespace

// The handlers have internal linkage, so other sources can reach them only through this
// registration.
void addStorage(Answers& answers) {
    answers.add(servletOf<RequestInventory>(), requestInventory);
    answers.add(servletOf<WeaponToPk>(), weaponToPack);
    answers.add(servletOf<ReleaseWeapon>(), releaseWeapon);
    answers.add(servletOf<StEp>(), equip);
    answers.add(servletOf<UnEp>(), unloadEquipment);
    answers.add(servletOf<UseDaoju>(), useDaoju);
    answers.add(servletOf<OpenBox>(), openBox);
    answers.add(servletOf<AddInvPackSlot>(), addRoom);
    answers.add(servletOf<FixWeapon>(), fixWeapon);
    // Registered by the class of its reply, as the handler needs nothing from the request but the
    // player. The same holds for destroyExpired() below.
    answers.add(servletOf<FxWpBhRe>(), fixAll);
    answers.add(servletOf<DestroyCd>(), destroyCommodity);
    answers.add(servletOf<DelExPsR>(), destroyExpired);
    answers.add(servletOf<ChNa>(), changeNickName);
}

} // namespace qm::sample
