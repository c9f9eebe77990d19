/*
 * Spends bullets and collected parts on prizes, and sells golden bullets. The stock, the daily
 * allowance of gold, the position in the prize order and the cooling times are all kept in the
 * player's `Storehouse::Range`, which the handlers share. `useBullet` fixes the number of shots,
 * pays for them, and then draws each prize with `nextPrize`, delivers it with `award` and
 * announces it with `tellWorld`. `useParts` trades parts for a chosen item through the same
 * `award`. Whatever the storehouse can't hold goes out by mail.
 */
#include "config/PropConfig.h"
#include "config/ShootingConfig.h"
#include "mvc/vo/commodity/PropsVO.h"
#include "mvc/vo/shootRange/ShootAwardVO.h"
#include "sample/Answers.h"
#include "sample/People.h"
#include "sample/Storehouse.h"
#include "util/DateUtil.h"
#include "zgamenet/logicServerData/Chat.h"
#include "zgamenet/logicServerData/Goods.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Servlet.h"
#include "zgamenet/logicServerData/ShootingRange.h"

// The shooting range. Sixteen shots with normal bullets win each of the sixteen prizes once. Goods that are won are
// sent in a message of their own, because the reply only names the prizes.
namespace qm::sample {

namespace {

void rangeInfo(World&, const Request& request) {
    const Storehouse::Range& range = Storehouse::of(*request.player).range;
    Ref<RIRe> reply = make<RIRe>();
    reply->tnb = range.bullets;
    reply->tgb = range.gold;
    reply->dgbu = range.allowance;
    reply->wb = range.parts;
    reply->wcds = List<double>::of();
    // Serials start at 1, as in `useParts`, so the first entry of `wcds` belongs to serial 1.
    for (int32_t serial = 1; serial <= ShootingConfig::instance().changeItems.size(); ++serial)
        reply->wcds.push(range.coolingUntil(serial));
    request.reply(reply);
}

/// Delivers a prize. Returns false if the storehouse is full. Sends only goods to the client, which adds money, bullets
/// and the like by itself.
bool award(const World& world, const Request& request, const Item& won) {
    Storehouse& house = Storehouse::of(*request.player);
    // True means the prize was booked straight into the player's data. It then needs no room and
    // no message.
    if (credit(*request.player->data, won)) return true;
    // Has to be checked before `deliver`. On false nothing has been changed, and the caller must
    // send the prize another way.
    if (!house.hasRoomFor({won})) return false;
    const Delivery delivery = house.deliver({won}, world.time());
    // There is nothing to show the client, yet the prize counts as delivered.
    if (delivery.empty()) return true;
    Ref<InUp> goods = make<InUp>();
    delivery.fill(*goods);
    world.push(request.player, goods);
    return true;
}

void tellWorld(const World& world, const Player& winner, const ShootAwardVO& won) {
    constexpr int32_t remarkable = 3; // lowest grade of prizes that are announced to everybody
    if (won.dj < remarkable) return;
    Ref<WldMsg> news = make<WldMsg>();
    news->type = WldMsg::TYPE_SHOOTING;
    news->ac = make<UserID>();
    news->ac->aid = winner.account;
    news->n = winner.data->n;
    news->v = won.sn;
    // The winner is told as well. Players without data are skipped.
    for (const Ref<Player>& listener : world.players)
        if (listener->data) world.push(listener, news);
}

/// Returns the next prize in a fixed order. Golden bullets skip prizes of the lowest grade.
Ref<ShootAwardVO> nextPrize(Storehouse::Range& range, bool isGolden) {
    constexpr int32_t stride = 7; // coprime to the number of prizes, so that none repeats before all have come
    constexpr int32_t lowest = 1;
    const auto& wheel = ShootingConfig::instance().awards;
    Ref<ShootAwardVO> won;
    // `shots` also advances for skipped prizes and persists between requests. With sixteen prizes,
    // shots 0, 1, 2 and 3 give the indexes 0, 7, 14 and 5. The loop ends after one full round, so
    // a golden bullet still gets a prize if all are of the lowest grade. Only an empty wheel gives
    // null.
    for (int32_t i = 0; i < wheel.size() && (!won || (isGolden && won->dj == lowest)); ++i)
        won = wheel.getValueAtIndex(range.shots++ * stride % wheel.size());
    return won;
}

void useBullet(World& world, const Request& request) {
    constexpr int32_t fired = 0, refused = 1, noGold = 3;
    Storehouse::Range& range = Storehouse::of(*request.player).range;
    const bool all = request.as<UsB>()->isAll;
    // Gold beyond the allowance can't be fired: 10 in stock with an allowance of 3 gives 3.
    const int32_t gold = std::min(range.gold, range.allowance);
    const int32_t shots = all ? range.bullets + gold : std::min(range.bullets + gold, 1);
    // Normal bullets go first, so a single shot is golden only when none are left. Firing all of 5
    // normal and 3 usable golden bullets makes 8 shots, of which 3 are golden.
    const int32_t golden = all ? gold : shots - std::min(range.bullets, shots);
    Ref<UsBRe> reply = make<UsBRe>();
    reply->os = List<int32_t>::of();
    reply->ds = List<int32_t>::of();
    // If no shot is possible although there is gold, the allowance is used up, hence `noGold`. An
    // empty prize list is turned away here too, since the loop below relies on `nextPrize`
    // returning a prize.
    reply->sts = shots > 0 && ShootingConfig::instance().awards.size() > 0 ? fired : range.gold > 0 ? noGold : refused;
    if (reply->sts == fired) {
        range.gold -= golden;
        range.allowance -= golden;
        range.bullets -= shots - golden;
        std::vector<Item> left;
        for (int32_t i = 0; i < shots; ++i) {
            // The golden shots are the last ones: with 8 shots and 3 golden, those from index 5
            // on.
            const Ref<ShootAwardVO> won = nextPrize(range, i >= shots - golden);
            // A `cxts` of 0 is handed on as -1, other values unchanged.
            const Item item{won->id, won->sl, won->cxts == 0 ? -1. : won->cxts};
            const bool isDelivered = award(world, request, item);
            (isDelivered ? reply->os : reply->ds).push(won->sn);
            if (!isDelivered) left.push_back(item);
            tellWorld(world, *request.player, *won);
        }
        // Sent after the loop, so that one request causes at most one mail.
        if (!left.empty()) sendByMail(world, request.player, left);
    }
    request.reply(reply);
}

void useParts(World& world, const Request& request) {
    constexpr int32_t exchanged = 0, tooFew = 1, closed = 2, cooling = 3, full = 4;
    Storehouse& house = Storehouse::of(*request.player);
    const int32_t serial = request.as<UsWp>()->id;
    const double now = world.time();
    Ref<UsWpRe> reply = make<UsWpRe>();
    Ref<ShootChangeItemVO> item = ShootingConfig::instance().changeItems.getValueAtIndex(serial - 1);
    // The offer is open from `startTime` up to, but not including, `endTime`. A serial without an
    // item is reported as `closed` too.
    if (!item || now < item->startTime || now >= item->endTime) reply->sts = closed;
    else if (house.range.parts < item->ljs) reply->sts = tooFew;
    else if (now < house.range.coolingUntil(serial)) reply->sts = cooling;
    else {
        const Item won{item->id, 1, double(item->cxts)};
        // The parts are spent and the cooling starts before the delivery. That holds for `full` as
        // well, because the item is then mailed and not lost.
        house.range.parts -= item->ljs;
        house.range.cooling[serial] = now + item->cd * DateUtil::DAY;
        reply->sts = award(world, request, won) ? exchanged : full;
        if (reply->sts == full) sendByMail(world, request.player, {won});
    }
    request.reply(reply);
}

void buyBullets(World&, const Request& request) {
    constexpr int32_t bought = 0, noMoney = 1, unknown = 2;
    Ref<BuyB> wanted = request.as<BuyB>();
    Ref<PropsVO> goods = PropConfig::instance().getCommodity(wanted->id).as<PropsVO>();
    Ref<BuyBRe> reply = make<BuyBRe>();
    // Golden bullets are the only goods sold here, even if the id belongs to another prop.
    if (!goods || wanted->id != CommodityVO::GOLD_BULLET_ID) reply->sts = unknown;
    else reply->sts = pay(*request.player->data, *goods, wanted->n, false) ? bought : noMoney;
    // `n` selects an entry of `buyNumArr` and isn't the amount itself: if entry 1 holds 50, `n` =
    // 1 adds 50. Gold is added only once `pay` has succeeded.
    if (reply->sts == bought) Storehouse::of(*request.player).range.gold += toInt32(goods->buyNumArr.get(wanted->n));
    request.reply(reply);
}

void announcements(World&, const Request& request) {
    Ref<LtRe> reply = make<LtRe>();
    reply->l = List<Ref<LtI>>::of();
    for (const char* name : {"Mira", "Otto"}) {
        Ref<LtI> entry = make<LtI>();
        entry->t = 1;
        entry->n = name;
        // The size is read before the push, so the two entries get 9 and 10.
        entry->sn = reply->l.size() + 9;
        entry->ac = make<UserID>();
        entry->ac->aid = name;
        reply->l.push(entry);
    }
    request.reply(reply);
}

// Only reports the stock of normal bullets. Nothing is granted or spent.
void freeBullets(World&, const Request& request) {
    Ref<BuRe> reply = make<BuRe>();
    reply->bn = Storehouse::of(*request.player).range.bullets;
    request.reply(reply);
}

} // namespace

// `rangeInfo`, `announcements` and `freeBullets` read no fields of the message, so they are
// registered under the class of their reply.
void addRange(Answers& answers) {
    answers.add(servletOf<RIRe>(), rangeInfo);
    answers.add(servletOf<UsB>(), useBullet);
    answers.add(servletOf<UsWp>(), useParts);
    answers.add(servletOf<BuyB>(), buyBullets);
    answers.add(servletOf<LtRe>(), announcements);
    answers.add(servletOf<BuRe>(), freeBullets);
}

} // namespace qm::sample
