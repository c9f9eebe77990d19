/*
 * Answers what clients ask about a player's figures, looks, titles, buffs, achievements and places
 * in the rankings. A handler copies values out of the player's LoginRe, Career, Storehouse or clan
 * into a new reply and sends it with `request.reply`. The rankings pair a value with a player or
 * clan, sort by that value and number the rows as they are added. `gainIn` may start new periods
 * on the way, so asking for a ranking can also change the records kept with careers and clans.
 */
#include "constants/CommodityTypeConstants.h"
#include "sample/Answers.h"
#include "sample/Career.h"
#include "sample/Clans.h"
#include "sample/People.h"
#include "sample/Storehouse.h"
#include "zgamenet/logicServerData/Achi.h"
#include "zgamenet/logicServerData/Activity.h"
#include "zgamenet/logicServerData/Buff.h"
#include "zgamenet/logicServerData/Friend.h"
#include "zgamenet/logicServerData/Goods.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Player.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Servlet.h"
#include "zgamenet/logicServerData/Team.h"
#include "zgamenet/logicServerData/Warehouse.h"

#include <algorithm>

// Profiles of players, achievements and rankings.
namespace qm::sample {

namespace {

// A template, because the replies about oneself and about others are separate classes that share
// these field names.
template <class Reply>
void fillCareer(Reply& reply, const LoginRe& data) {
    reply.bc = data.bc, reply.wc = data.wc, reply.lc = data.lc, reply.fc = data.fc;
    reply.kc = data.kc, reply.dc = data.dc, reply.hc = data.hc, reply.nc = data.nc, reply.gc = data.gc;
}

void ownInfo(World&, const Request& request) {
    const LoginRe& data = *request.player->data;
    Ref<GetPlayerInfoRe> reply = make<GetPlayerInfoRe>();
    fillCareer(*reply, data);
    reply->yxb = data.yxb;
    reply->rmb = data.rmb;
    reply->jf = data.jf;
    reply->ap = data.ap;
    fillCrest(*reply, data); // otherwise the client would hide the player's platform membership
    request.reply(reply);
}

/// Fills in the weapon, character, backpack and headgear that the player uses.
void fillLook(GetOtherPlayerInfoRe& reply, Player& player) {
    using Kinds = CommodityTypeConstants;
    constexpr int32_t character = 16;
    const RequestInventoryRe& goods = *Storehouse::of(player).goods;
    const List<int32_t> packed = goods.ps.get(0);
    // The first entry of pack 0 is the key into `wps`. A pack of 12 and 4 looks up 12, and an
    // empty pack falls back to 0. If nothing is found, `wid` keeps its default.
    const Ref<WeaponInfo> weapon = goods.wps.get(packed.empty() ? 0 : packed.at(0));
    if (weapon) reply.wid = weapon->id;
    for (const Ref<EquipmentInfo>& item : goods.eps.items()) {
        // Only items with `ie` 1 count as used. If several of one kind are marked, the last one
        // wins.
        if (!item || item->ie != 1) continue;
        if (item->tp == character) reply.rid = item->id;
        if (item->tp == Kinds::BACKPACK) reply.bagId = item->id;
        if (item->tp == Kinds::HEAD) reply.headId = item->id;
    }
}

// An account that `person` doesn't find is answered with `unknown` and otherwise default fields.
// `suc` is written only in that case.
void otherInfo(World& world, const Request& request) {
    constexpr int32_t unknown = 1;
    Ref<GetOtherPlayerInfoRe> reply = make<GetOtherPlayerInfoRe>();
    if (Ref<Player> other = person(world, request.as<GetOhterPlayerInfo>()->pid->aid)) {
        const LoginRe& data = *other->data;
        fillCareer(*reply, data);
        reply->n = data.n;
        reply->zd = data.zd;
        reply->ch = data.ct;
        reply->lv = data.lv;
        reply->exp = data.exp;
        reply->vip = data.vip;
        // Has to come before `fillLook`, which replaces it if a character item is in use.
        reply->rid = data.amid;
        fillLook(*reply, *other);
    } else {
        reply->suc = unknown;
    }
    request.reply(reply);
}

void recentBattles(World& world, const Request& request) {
    const Ref<Player> other = person(world, request.as<GRBR>()->aid->aid);
    Ref<GRBRre> reply = make<GRBRre>();
    // An unknown player gets an empty list instead of an error.
    reply->infos = other ? Career::of(*other).battles : List<Ref<BattleRecord>>::of();
    request.reply(reply);
}

void setTitle(World& world, const Request& request) {
    Social::of(world, *request.player); // gives a new player his titles
    LoginRe& data = *request.player->data;
    const std::string& title = request.as<StTl>()->t;
    Ref<StTlR> reply = make<StTlR>();
    // Becomes 1 for a title the player doesn't own. An empty title passes, which clears the title
    // in use.
    reply->st = !title.empty() && !data.ts.contains(title);
    if (reply->st == 0) data.ct = title;
    request.reply(reply);
}

void removeBuff(World&, const Request& request) {
    List<Ref<Buff>>& buffs = request.player->data->bff;
    for (const Ref<Buff>& buff : buffs.items())
        if (buff->dj == request.as<RemoveBuff>()->from) buffs.remove(buff);
    // The reply carries no result, so a request that matches no buff is answered the same way.
    request.reply(make<RemoveBuffRe>());
}

void achievements(World& world, const Request& request) {
    Career& career = Career::of(*request.player);
    // Counting comes before the points and the list are read, so that the reply contains whatever
    // it updates.
    career.count(world, request.player);
    Ref<GetAchiRe> reply = make<GetAchiRe>();
    reply->p = request.player->data->ap;
    reply->achi = career.achievements(world, *request.player);
    request.reply(reply);
}

// --- Rankings ----------------------------------------------------------------------------------------------------

/// Growth of a statistic within a period. Residents (the server's own players) get an invented gain on top, so that
/// they rank differently in each period.
int32_t gainIn(const World& world, int32_t period, Periods& periods, const Periods::Figures& now, size_t figure,
               int32_t resident) {
    // Has to precede `gain`, which measures against the figures that the period started with.
    periods.begin(world, [&] { return now; });
    const int32_t gain = periods.gain(period, figure, now[figure]);
    constexpr int32_t days[] = {0, 0, 30, 7, 1}; // by period id; 2 to 4: a month, a week and a day
    // The array bound matters, because `top` may pass a statistic's id as the period. If the gain
    // equals the total, nothing was earned before the period, and the bonus would be 0 anyway.
    if (!resident || gain == now[figure] || period < 0 || period >= std::ssize(days)) return gain;
    // Yields 1 to 11, the same on each call for one resident and period. Resident 3 gets (21 + 20)
    // % 11 + 1 = 9 for the day and (21 + 10) % 11 + 1 = 10 for the month.
    const int32_t luck = (resident % 100 * 7 + period * 5) % 11 + 1;
    // The bonus is a share of what was earned before the period. With a total of 5000 and a gain
    // of 1000, resident 3 gets 4000 * 1 * 9 / 2000 = 18 more for the day and 4000 * 30 * 10 / 2000
    // = 600 more for the month. The share stays below 17 percent, so the result doesn't exceed the
    // total. Calculating in double avoids an integer overflow.
    return gain + toInt32(double(now[figure] - gain) * days[period] * luck / 2000);
}

template <class T>
using Places = std::vector<std::pair<int32_t, Ref<T>>>; // players or clans, each with the value that ranks it

void top(World& world, const Request& request) {
    constexpr int32_t first = 5; // ids from 5 on are statistics, lower ids are periods
    const auto wanted = request.as<Tops>();
    Places<Player> places;
    for (const Ref<Player>& player : people(world)) {
        const Periods::Figures now = Career::figures(*player->data);
        // The statistic may be in either field, and its id is the higher one: `bt` 3 with `ct` 6
        // means figure 1 within a week. If both are periods, the negative difference wraps to a
        // huge index, and the check below falls back to figure 0.
        const auto figure = static_cast<size_t>(std::max(wanted->bt, wanted->ct) - first);
        places.emplace_back(gainIn(world, wanted->bt, Career::of(*player).periods, now,
                                   figure < now.size() ? figure : 0, std::abs(player->residentId)),
                            player);
    }
    // Compares only the values. Being stable, it leaves players with equal values in the order of
    // `people`.
    std::ranges::stable_sort(places, std::greater(), &Places<Player>::value_type::first);

    Ref<TopsRe> reply = make<TopsRe>();
    for (const auto& [value, player] : places) {
        Ref<TopInfo> row = make<TopInfo>();
        row->id = infoOf(*player)->aid;
        // Read before the row is pushed, so places start at 1. Equal values still get different
        // places.
        row->t = reply->tops.size() + 1;
        row->n = player->data->n;
        row->lv = player->data->lv;
        row->td = toText(value);
        // Places 1 to 6 get 3, 1, 2, 3, 1, 2, where 3 is what `teamTop` calls `unchanged`.
        row->cs = 1 + (row->t + 1) % 3; // the second has passed the third, the fifth the sixth
        fillCrest(*row, *player->data);
        reply->tops.push(row);
    }
    request.reply(reply);
}

void teamTop(World& world, const Request& request) {
    constexpr int32_t unchanged = 3;
    const auto wanted = request.as<TTops>();
    Places<Clan> places;
    // Only clans of residents pass their id and so get the invented gain; 0 turns it off for the
    // others. Type 1 ranks by the first figure of `wins`, other types by the second.
    for (const Ref<Clan>& clan : Clans::of(world).ranked(wanted->type))
        places.emplace_back(gainIn(world, wanted->bt, clan->periods, clan->wins(), wanted->type == 1 ? 0 : 1,
                                   clan->ofResidents ? clan->id : 0),
                            clan);
    // Sorts again, because `ranked` doesn't know the gain within the period. Ties keep its order.
    std::ranges::stable_sort(places, std::greater(), &Places<Clan>::value_type::first);

    Ref<TTopsRe> reply = make<TTopsRe>();
    for (const auto& [value, clan] : places) {
        Ref<TTopInfo> row = make<TTopInfo>();
        row->t = reply->tops.size() + 1;
        row->n = clan->name;
        row->v = value;
        row->cs = unchanged;
        reply->tops.push(row);
    }
    request.reply(reply);
}

void topPay(World& world, const Request& request) {
    std::vector<Ref<Player>> all = people(world);
    // Ranks by the `rmb` the player has now. It sorts a local list, so the world's own order stays
    // as it is.
    std::ranges::stable_sort(all, std::greater(), [](auto& player) { return player->data->rmb; });
    Ref<TpP> reply = make<TpP>();
    for (const Ref<Player>& player : all) {
        Ref<PPy> row = make<PPy>();
        row->n = player->data->n;
        row->pn = player->data->rmb;
        row->index = reply->pys.size() + 1;
        reply->pys.push(row);
    }
    request.reply(reply);
}

} // namespace

// `ownInfo` and `achievements` read nothing from the message, so they are registered by a plain
// name instead of a request class.
void addProfiles(Answers& answers) {
    answers.add("GetPlayerInfo", ownInfo);
    answers.add(servletOf<GetOhterPlayerInfo>(), otherInfo);
    answers.add(servletOf<GRBR>(), recentBattles);
    answers.add(servletOf<StTl>(), setTitle);
    answers.add(servletOf<RemoveBuff>(), removeBuff);
    answers.add("GetAchievementInfo", achievements);
    answers.add(servletOf<Tops>(), top);
    answers.add(servletOf<TTops>(), teamTop);
    answers.add(servletOf<TpP>(), topPay);
}

} // namespace qm::sample
