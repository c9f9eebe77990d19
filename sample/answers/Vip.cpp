/*
 * Sells, renews and upgrades the membership, quotes its prices and hands out a weekly gift, all on
 * the player's login data. A purchase works out its price first, with `NOT_OFFERED` for what can't
 * be bought, then lets `charge` take the money, and changes the membership only if that succeeds.
 * The quotes for renewals and upgrades use the same price functions as the purchases, so both name
 * the same amount. `vid` is the end of the membership, `tvid` the end of the trial, and `paidTier`
 * keeps the tier from before the trial.
 */
#include "zgamenet/logicServerData/Vip.h"

#include "config/vip/VipAdvanceConfig.h"
#include "config/vip/VipLevelConfig.h"
#include "constants/BannerConstants.h"
#include "constants/ProtocolConstants.h"
#include "sample/Answers.h"
#include "sample/People.h"
#include "sample/Storehouse.h"
#include "util/DateUtil.h"
#include "zgamenet/logicServerData/Goods.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Servlet.h"

// The membership: a tier, paid by the month, and a level, reached by points. The highest tier can be tried for a month.
namespace qm::sample {

namespace {

// `NOT_OFFERED` has to be negative, because `charge` refuses negative prices and so needs no test
// of its own for it.
constexpr int32_t FAILED = 1, NOT_OFFERED = -1;
constexpr int32_t TOP = 4;
constexpr double MONTH = 30 * DateUtil::DAY;

LoginRe& dataOf(const Request& request) { return *request.player->data; }
// The tier alone isn't enough: nothing here resets `vipquality` when the time in `vid` has passed.
bool isMember(const World& world, const LoginRe& data) { return data.vipquality > 0 && data.vid > world.time(); }

int32_t monthly(int32_t quality) {
    auto row = VipAdvanceConfig::getVO(quality);
    return row ? row->cost : NOT_OFFERED;
}
/// Price of one to twelve months of membership.
int32_t costOf(int32_t months, int32_t quality) {
    const int32_t cost = monthly(quality);
    // The number of months comes from the request. At 200 a month, 3 months cost 600, while 0 or
    // 13 months give `NOT_OFFERED`.
    return cost == NOT_OFFERED || months < 1 || months > 12 ? NOT_OFFERED : cost * months;
}
/// Price of an upgrade to a higher tier.
int32_t stepCost(const LoginRe& data, int32_t quality) {
    // The same tier or a lower one isn't offered, so an upgrade can't repeat or go down.
    const int32_t cost = quality > data.vipquality ? monthly(quality) : NOT_OFFERED;
    // The price is the difference between two monthly prices, whatever time is left: from 200 to
    // 500 costs 300. `std::max` counts a tier without a row as 0; otherwise its -1 would add 1 to
    // the price.
    return cost == NOT_OFFERED ? cost : cost - std::max(monthly(data.vipquality), 0);
}
/// Price of a renewal. During a trial of the highest tier, the player still pays the price of his own tier.
int32_t renewalCost(const Player& player, int32_t months) {
    return costOf(months, player.paidTier ? player.paidTier : player.data->vipquality);
}
/// Adds the points for paid months, and tells the client before the reply, because the reply doesn't contain them.
void addPoints(const World& world, const Request& request, int32_t months) {
    LoginRe& data = dataOf(request);
    // Negative points count as 0: from -1, two months lead to 600.
    data.vip = std::max(data.vip, 0) + 300 * months;
    tellMembership(world, request.player);
}
// Takes the whole price or nothing. Callers put it last in their conditions, because it already
// changes the balance and nothing may fail after it.
bool charge(LoginRe& data, int32_t cost) {
    if (cost < 0 || data.rmb < cost) return false;
    data.rmb -= cost;
    return true;
}

void info(World&, const Request& request) {
    const LoginRe& data = dataOf(request);
    Ref<VI> reply = make<VI>();
    reply->vipquality = data.vipquality;
    reply->vippoint = data.vip;
    reply->vipExpire = data.vid;
    reply->vipTopExpire = data.tvid;
    request.reply(reply);
}

template <class Reply>
void quote(const Request& request, int32_t cost) {
    // `NOT_OFFERED` is passed on unchanged, so the client sees -1 for something that can't be
    // bought.
    Ref<Reply> reply = make<Reply>();
    reply->cost = cost;
    request.reply(reply);
}
void renewCost(World&, const Request& request) {
    quote<VRCRe>(request, renewalCost(*request.player, request.as<VRC>()->month));
}
void upgradeCost(World&, const Request& request) {
    quote<VUCRe>(request, stepCost(dataOf(request), request.as<VUC>()->to));
}
void topCost(World&, const Request& request) { quote<VOCRe>(request, stepCost(dataOf(request), TOP)); }

void begin(World& world, const Request& request) {
    LoginRe& data = dataOf(request);
    const int32_t months = request.as<VB>()->m;
    Ref<VBRe> reply = make<VBRe>();
    // A membership starts at tier 1, and only for players who aren't members now. The others must
    // renew or upgrade.
    reply->r = !isMember(world, data) && charge(data, costOf(months, 1)) ? ProtocolConstants::SUCCESS : FAILED;
    if (reply->r == ProtocolConstants::SUCCESS) {
        data.vipquality = 1;
        data.vid = world.time() + months * MONTH;
        addPoints(world, request, months);
        announce(world, *request.player, BannerConstants::VIP_BEGIN);
    }
    request.reply(reply);
}

void renew(World& world, const Request& request) {
    LoginRe& data = dataOf(request);
    const int32_t months = request.as<VR>()->m;
    Ref<VRRe> reply = make<VRRe>();
    // There is no test for a current membership, so an expired one can be renewed too.
    reply->r = charge(data, renewalCost(*request.player, months)) ? ProtocolConstants::SUCCESS : FAILED;
    if (reply->r == ProtocolConstants::SUCCESS) {
        // Remaining time is kept: with 10 days left, one month leads to 40 days from now. An
        // expired membership counts from now, not from its old end.
        data.vid = std::max(world.time(), data.vid) + months * MONTH;
        addPoints(world, request, months);
        announce(world, *request.player, BannerConstants::VIP_RENEW);
    }
    // Filled in after a refusal too, when they show the unchanged dates.
    reply->vipexpire = data.vid;
    reply->viptopexpire = data.tvid;
    request.reply(reply);
}

void upgrade(World& world, const Request& request) {
    LoginRe& data = dataOf(request);
    const int32_t quality = request.as<VU>()->to;
    Ref<VURe> reply = make<VURe>();
    reply->r = isMember(world, data) && charge(data, stepCost(data, quality)) ? ProtocolConstants::SUCCESS : FAILED;
    if (reply->r == ProtocolConstants::SUCCESS) {
        // Only the tier changes. The end date stays, and no points are added.
        data.vipquality = quality;
        announce(world, *request.player, BannerConstants::VIP_UPGRADE, quality);
    }
    reply->quality = data.vipquality;
    reply->time = data.vid;
    request.reply(reply);
}

void toTop(World& world, const Request& request) {
    LoginRe& data = dataOf(request);
    Ref<VTQ> reply = make<VTQ>();
    reply->result = isMember(world, data) && charge(data, stepCost(data, TOP)) ? ProtocolConstants::SUCCESS : FAILED;
    if (reply->result == ProtocolConstants::SUCCESS) {
        // Stores the old tier and sets the new one in one step. `stepCost` refuses players who are
        // already at `TOP`, so `paidTier` can't become `TOP` here.
        request.player->paidTier = std::exchange(data.vipquality, TOP);
        data.tvid = world.time() + MONTH;
        data.vid = std::max(data.vid, data.tvid); // the trial needs a membership for all of its days
        tellMembership(world, request.player);
        announce(world, *request.player, BannerConstants::VIP_UPGRADE, TOP);
    }
    reply->vipexpire = data.tvid;
    request.reply(reply);
}

void nextLevel(World& world, const Request& request) {
    LoginRe& data = dataOf(request);
    // The row of the level that the present points reach. It holds both the price of the step and
    // the points to set.
    auto level = VipLevelConfig::getVO(VipLevelConfig::getVipLevel(data.vip));
    Ref<VLURe> reply = make<VLURe>();
    // `level` must be tested before `charge`, which reads `luCost` from it.
    reply->r = level && isMember(world, data) && charge(data, level->luCost) ? ProtocolConstants::SUCCESS : FAILED;
    if (reply->r == ProtocolConstants::SUCCESS) data.vip = level->ceil;
    request.reply(reply);
}

void gift(World& world, const Request& request) {
    constexpr int32_t received = 1, noMember = 2, full = 3;
    LoginRe& data = dataOf(request);
    Storehouse& house = Storehouse::of(*request.player);
    // A reference, so that the assignment below is stored in the player. It holds the Monday of
    // the week in which he last took a gift.
    double& taken = request.player->giftWeek;
    Ref<GVGRe> reply = make<GVGRe>();
    auto quality = VipAdvanceConfig::getVO(data.vipquality);
    if (!quality || !isMember(world, data)) reply->flag = noMember;
    else if (taken == monday(world)) reply->flag = received;
    else reply->flag = house.hasRoomFor({{quality->lb}}) ? ProtocolConstants::SUCCESS : full;
    if (reply->flag == ProtocolConstants::SUCCESS) {
        // The week is marked only together with the delivery, so a full storehouse doesn't cost
        // the player his gift.
        reply->slot = house.put({quality->lb}, world.time());
        taken = monday(world);
    }
    request.reply(reply);
}

} // namespace

void addVip(Answers& answers) {
    answers.add("GetVipInfo", info);
    answers.add(servletOf<VRC>(), renewCost);
    answers.add(servletOf<VUC>(), upgradeCost);
    answers.add("GetVipTopOpenCost", topCost);
    answers.add(servletOf<VB>(), begin);
    answers.add(servletOf<VR>(), renew);
    answers.add(servletOf<VU>(), upgrade);
    answers.add("VipToTopQuality", toTop);
    answers.add(servletOf<VLU>(), nextLevel);
    answers.add(servletOf<GVG>(), gift);
}

} // namespace qm::sample
