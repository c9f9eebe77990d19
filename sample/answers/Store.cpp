/*
 * Sells goods, prolongs those that run out and hands out the free weapon of the tutorial.
 * Purchases pass through sell(), which runs the checks, takes the payment and books limited stock;
 * its callers then put the goods into the Storehouse and complete the reply. Renewals charge the
 * player directly, as they need neither room nor stock. The stock belongs to the World and is
 * shared by all players, while the pieces bought under a limit are counted in each player's login
 * data.
 */
#include "zgamenet/logicServerData/Store.h"

#include "config/LimitPropsConfig.h"
#include "config/PropConfig.h"
#include "constants/ProtocolConstants.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "sample/Answers.h"
#include "sample/Ladder.h"
#include "sample/Missions.h"
#include "sample/Storehouse.h"
#include "util/DateUtil.h"
#include "zgamenet/logicServerData/Goods.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Servlet.h"
#include "zgamenet/logicServerData/Warehouse.h"

namespace qm::sample {

namespace {

constexpr int32_t STOCK = 100; // pieces for sale of each item whose stock is limited

// An item gets STOCK pieces when it is first asked for, and later calls find the same entry. The
// result refers to the entry in the map, so the decrement in sell() lowers the shared stock, from
// 100 to 99 at the first sale.
int32_t& stockOf(World& world, int32_t id) { return world.stock.try_emplace(id, STOCK).first->second; }

/// Returns the entry that counts how many pieces the player has bought of an item whose stock is limited.
Ref<SL> boughtOf(LoginRe& data, int32_t id) {
    for (const Ref<SL>& entry : data.limits.items())
        if (entry->id == id) return entry;
    // A missing entry is added to the player's data at once, so that sell() can raise the count in
    // place.
    Ref<SL> entry = make<SL>();
    entry->id = id;
    data.limits.push(entry);
    return entry;
}

/// Checks and charges a purchase. The caller delivers the goods.
template <class Wanted>
int32_t sell(World& world, const Request& request, const Wanted& wanted) {
    LoginRe& data = *request.player->data;
    Ref<CommodityVO> goods = PropConfig::instance().getCommodity(wanted.id);
    const Ref<WeaponVO> weapon = goods.as<WeaponVO>();
    if (!goods || (weapon && !mayOwn(*request.player, *weapon))) return BuyRefusal::BAD_DATA;
    if (data.lv < goods->levelLimit) return BuyRefusal::LEVEL;
    if (!Storehouse::of(*request.player).hasRoomFor({{wanted.id}})) return BuyRefusal::FULL;
    // Type 0 asks for the regular price, which has its own currency and durations. Goods whose
    // currency for the chosen price is below 1 can't be bought that way.
    const bool regular = wanted.type == 0;
    if ((regular ? goods->originalCurrencyType() : goods->currencyType()) < 1) return BuyRefusal::BAD_DATA;
    // Stock and personal limits apply only to purchases that aren't at the regular price. Regular
    // ones leave the offer empty and skip both the checks and the counting.
    auto offer = regular ? Ref<CommodityLimitNumVO>() : LimitNumPropsConfig::getVO(wanted.id);
    if (offer && stockOf(world, wanted.id) <= 0) return BuyRefusal::SOLD_OUT;
    // With a limit of 2, counts of 0 and 1 pass and a count of 2 is refused.
    if (offer && boughtOf(data, wanted.id)->num >= offer->sln) return BuyRefusal::LIMIT_USED;
    // Success here takes the money, so every check that can refuse stands above and nothing below
    // can fail.
    if (!pay(data, *goods, wanted.idx, regular)) return BuyRefusal::NO_MONEY;
    if (offer) {
        --stockOf(world, wanted.id);
        ++boughtOf(data, wanted.id)->num;
    }
    return ProtocolConstants::SUCCESS;
}

// The index picks one of the durations on offer. A negative result stands for goods without an
// end, as renew() shows.
double daysOf(const CommodityVO& goods, int32_t index, bool regular) {
    return toNumber((regular ? goods.originalDuration() : goods.duration()).get(index));
}

/// Puts on a newly bought grenade bag if the player wears none.
void wearBag(Storehouse& house, BuyEpR& reply) {
    constexpr int32_t bag = 40;
    const auto& all = house.goods->eps;
    const Ref<EquipmentInfo> bought = all.get(reply.slot);
    const bool worn =
        std::ranges::any_of(all.items(), [](const auto& item) { return item && item->tp == bag && item->ie == 1; });
    // Sets the mark on the stored item and in the reply together, so that both tell the same.
    if (bought->tp == bag && !worn) reply.ie = bought->ie = 1;
}

/// Sells goods that last for a time: weapons, characters and what they wear.
template <class Wanted, class Reply>
void buyTimed(World& world, const Request& request) {
    Ref<Wanted> wanted = request.as<Wanted>();
    Ref<Reply> reply = make<Reply>();
    const auto refusal = world.refusal(servletOf<Wanted>());
    reply->sts = refusal ? *refusal : sell(world, request, *wanted);
    if (reply->sts == ProtocolConstants::SUCCESS) {
        // Uses the same index and price list that sell() charged for, so the player gets the time
        // that was paid for.
        const double days = daysOf(*PropConfig::instance().getCommodity(wanted->id), wanted->idx, wanted->type == 0);
        // One reading of the clock serves both the reply and the storehouse, so their times agree.
        reply->st = world.time();
        reply->slot = Storehouse::of(*request.player).put({wanted->id, 1, days}, reply->st);
        // The reply's class tells the two uses apart: equipment may be put on at once, while
        // weapons count for the mission.
        if constexpr (std::is_same_v<Reply, BuyEpR>) wearBag(Storehouse::of(*request.player), *reply);
        else Missions::did(world, request.player, Deed::BOUGHT);
    }
    request.reply(reply);
}

void buyDaoju(World& world, const Request& request) {
    Ref<BuyDaoju> wanted = request.as<BuyDaoju>();
    Ref<BuyDaojuRe> reply = make<BuyDaojuRe>();
    const auto refusal = world.refusal(BuyDaoju::serverletName);
    reply->sts = refusal ? *refusal : sell(world, request, *wanted);
    if (reply->sts == ProtocolConstants::SUCCESS) {
        Ref<PropsVO> goods = PropConfig::instance().getCommodity(wanted->id).as<PropsVO>();
        // The index that chose the price also chooses the number of pieces, so one payment can
        // bring several.
        const int32_t count = toInt32(goods->buyNumArr.get(wanted->idx));
        reply->slot = Storehouse::of(*request.player).putStack(wanted->id, count);
    }
    request.reply(reply);
}

template <class Wanted, class Reply, class Info>
void renew(World& world, const Request& request, const List<Ref<Info>>& area) {
    // Prolongs goods that are already in a slot of the area, always at the regular price.
    constexpr int32_t missing = 2, endless = 3, noMoney = 4;
    Ref<Wanted> wanted = request.as<Wanted>();
    Ref<Info> item = area.get(wanted->slot);
    Ref<Reply> reply = make<Reply>();
    if (!item) reply->sts = missing;
    else if (item->et == -1) reply->sts = endless;
    else {
        const CommodityVO& goods = *PropConfig::instance().getCommodity(item->id);
        reply->sts = pay(*request.player->data, goods, wanted->idx, true) ? ProtocolConstants::SUCCESS : noMoney;
        if (reply->sts == ProtocolConstants::SUCCESS) {
            const double days = daysOf(goods, wanted->idx, true);
            // The new time counts from now, not from the old end, so a renewal for 7 days ends 7
            // days from now. Negative days remove the end altogether.
            reply->st = item->st = world.time();
            item->et = days < 0 ? -1 : item->st + days * DateUtil::DAY;
        }
    }
    request.reply(reply);
}
void renewWeapon(World& world, const Request& request) {
    renew<ReneWeapon, ReneWeaponRe>(world, request, Storehouse::of(*request.player).goods->wps);
}
void renewEquipment(World& world, const Request& request) {
    renew<ReneEp, ReneEpR>(world, request, Storehouse::of(*request.player).goods->eps);
}

/// Gives a new player the free weapon that the beginners' tutorial offers, once. It lasts for a week.
void guideBuy(World& world, const Request& request) {
    constexpr int32_t given = 0, refused = 1;
    Ref<GdBy> wanted = request.as<GdBy>();
    Storehouse& house = Storehouse::of(*request.player);
    Ref<GdByR> reply = make<GdByR>();
    // A reference to the player's own mark: once it is set below, a second request is refused.
    bool& hadBefore = request.player->hadFreeWeapon;
    const bool fits = PropConfig::instance().getWeapon(wanted->wid) && house.hasRoomFor({{wanted->wid}});
    // A preset code goes before the handler's own checks, which need a known weapon, room for it
    // and a player who hasn't had one yet.
    reply->rt = world.refusal(GdBy::servletName).value_or(fits && !hadBefore ? given : refused);
    if (reply->rt == given) {
        hadBefore = true;
        reply->slot = house.put({wanted->wid, 1, 7}, world.time());
        reply->wp = house.goods->wps.at(reply->slot);
        request.player->data->g = wanted->g;
    }
    request.reply(reply);
}

void limitedGoods(World& world, const Request& request) {
    Ref<LmtPrpsIf> reply = make<LmtPrpsIf>();
    reply->lps = List<Ref<LmtProp>>::of();
    // All offers in the table are listed, including those sold out. Items that nobody has asked
    // for yet appear with the full STOCK.
    for (const Ref<CommodityLimitNumVO>& offer : LimitNumPropsConfig::rows()) {
        Ref<LmtProp> entry = make<LmtProp>();
        entry->id = offer->id;
        entry->rn = stockOf(world, offer->id);
        reply->lps.push(entry);
    }
    request.reply(reply);
}

void restOf(World& world, const Request& request) {
    Ref<GPRNRe> reply = make<GPRNRe>();
    reply->id = request.as<GPRN>()->id;
    // Reads the counter that sell() lowers, so the answer follows each sale at once.
    reply->num = stockOf(world, reply->id);
    request.reply(reply);
}

} // namespace

void addStore(Answers& answers) {
    answers.add(servletOf<BuyWeapon>(), buyTimed<BuyWeapon, BuyWeaponRe>);
    answers.add(servletOf<BuyEp>(), buyTimed<BuyEp, BuyEpR>);
    answers.add(servletOf<BuyDaoju>(), buyDaoju);
    answers.add(servletOf<ReneWeapon>(), renewWeapon);
    answers.add(servletOf<ReneEp>(), renewEquipment);
    answers.add(servletOf<GdBy>(), guideBuy);
    // Registered by the class of its reply, as the handler reads nothing from the request.
    answers.add(servletOf<LmtPrpsIf>(), limitedGoods);
    answers.add(servletOf<GPRN>(), restOf);
}

} // namespace qm::sample
