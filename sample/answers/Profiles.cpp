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

// Who a player is, and where he stands among all.
namespace qm::sample {

namespace {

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
    request.reply(reply);
}

/// What he has in hand and wears.
void fillLook(GetOtherPlayerInfoRe& reply, Player& player) {
    using Kinds = CommodityTypeConstants;
    constexpr int32_t character = 16;
    const RequestInventoryRe& goods = *Storehouse::of(player).goods;
    const List<int32_t> packed = goods.ps.get(0);
    const Ref<WeaponInfo> weapon = goods.wps.get(packed.empty() ? 0 : packed.at(0));
    if (weapon) reply.wid = weapon->id;
    for (const Ref<EquipmentInfo>& item : goods.eps.items()) {
        if (!item || item->ie != 1) continue;
        if (item->tp == character) reply.rid = item->id;
        if (item->tp == Kinds::BACKPACK) reply.bagId = item->id;
        if (item->tp == Kinds::HEAD) reply.headId = item->id;
    }
}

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
    reply->infos = other ? Career::of(*other).battles : List<Ref<BattleRecord>>::of();
    request.reply(reply);
}

void setTitle(World& world, const Request& request) {
    Social::of(world, *request.player); // owns titles from now on
    LoginRe& data = *request.player->data;
    const std::string& title = request.as<StTl>()->t;
    Ref<StTlR> reply = make<StTlR>();
    reply->st = !title.empty() && !data.ts.contains(title);
    if (reply->st == 0) data.ct = title;
    request.reply(reply);
}

void removeBuff(World&, const Request& request) {
    List<Ref<Buff>>& buffs = request.player->data->bff;
    for (const Ref<Buff>& buff : buffs.items())
        if (buff->dj == request.as<RemoveBuff>()->from) buffs.remove(buff);
    request.reply(make<RemoveBuffRe>());
}

void achievements(World& world, const Request& request) {
    Career::of(*request.player).count(world, request.player);
    Ref<GetAchiRe> reply = make<GetAchiRe>();
    reply->p = request.player->data->ap;
    reply->achi = Career::achievements(*request.player->data);
    request.reply(reply);
}

// --- Rankings ----------------------------------------------------------------------------------------------------

using Measure = int32_t LoginRe::*;

std::vector<Ref<Player>> ranked(World& world, Measure measure) {
    std::vector<Ref<Player>> all = people(world);
    std::stable_sort(all.begin(), all.end(),
                     [&](auto& a, auto& b) { return (*a->data).*measure > (*b->data).*measure; });
    return all;
}

/// Of the whole measure, what a player has done in a period: shares that put them in another order each time.
int32_t shareOf(int32_t total, int32_t period, size_t place) {
    constexpr int32_t all = 1, days[] = {0, 0, 30, 7, 1}; // by period
    if (period <= all || period >= std::ssize(days)) return total;
    const auto luck = static_cast<int32_t>(place * 7 + static_cast<size_t>(period) * 5) % 11 + 1;
    return toInt32(double(total) * days[period] * luck / 2000);
}

void top(World& world, const Request& request) {
    constexpr int32_t first = 5; // the id of the first measure
    constexpr Measure measures[] = {&LoginRe::exp, &LoginRe::ap,  &LoginRe::wc,
                                    &LoginRe::kc,  &LoginRe::yxb, &LoginRe::jf};
    const auto wanted = request.as<Tops>();
    const int32_t kind = std::max(wanted->bt, wanted->ct) - first;
    const Measure measure = kind >= 0 && kind < std::ssize(measures) ? measures[kind] : &LoginRe::exp;
    std::vector<std::pair<int32_t, Ref<Player>>> places;
    for (const Ref<Player>& player : ranked(world, measure))
        places.emplace_back(shareOf((*player->data).*measure, wanted->bt, places.size()), player);
    std::ranges::stable_sort(places, std::greater(), [](const auto& place) { return place.first; });

    Ref<TopsRe> reply = make<TopsRe>();
    for (const auto& [value, player] : places) {
        Ref<TopInfo> row = make<TopInfo>();
        row->id = infoOf(*player)->aid;
        row->t = reply->tops.size() + 1;
        row->n = player->data->n;
        row->lv = player->data->lv;
        row->td = toText(value);
        row->cs = 1 + row->t % 3;
        reply->tops.push(row);
    }
    request.reply(reply);
}

void teamTop(World& world, const Request& request) {
    constexpr int32_t unchanged = 3;
    const int32_t size = request.as<TTops>()->type;
    Ref<TTopsRe> reply = make<TTopsRe>();
    for (const Ref<Clan>& clan : Clans::of(world).ranked(size)) {
        Ref<TTopInfo> row = make<TTopInfo>();
        row->t = reply->tops.size() + 1;
        row->n = clan->name;
        row->v = clan->records[size == 1 ? 0 : 1].wins;
        row->cs = unchanged;
        reply->tops.push(row);
    }
    request.reply(reply);
}

void topPay(World& world, const Request& request) {
    Ref<TpP> reply = make<TpP>();
    for (const Ref<Player>& player : ranked(world, &LoginRe::rmb)) {
        Ref<PPy> row = make<PPy>();
        row->n = player->data->n;
        row->pn = player->data->rmb;
        row->index = reply->pys.size() + 1;
        reply->pys.push(row);
    }
    request.reply(reply);
}

} // namespace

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
