/*
 * Runs competitions from registration to the spending of what was won. A player pays a fee to be
 * put into a `Cup`, and a timer moves the cup on: from OPEN to CALLING, then to FIGHTING, while
 * `roundOver` puts it into BETWEEN until the next round is due. `registered` holds those who have
 * paid, `taking` those who have accepted and are still in. `Player::enrolled` records whose fee
 * can still be returned. `reward` adds to the points in `Prizes`, and `exchange` spends them.
 */
#include "sample/Races.h"

#include "config/PropConfig.h"
#include "config/race/RaceInfoConfig.h"
#include "config/race/RaceRewardConfig.h"
#include "mvc/vo/commodity/CommodityVO.h"
#include "platform/core/Numbers.h"
#include "platform/services/Calendar.h"
#include "sample/answers/Rooms.h"
#include "sample/battle/Battle.h"
#include "sample/battle/RaceBattle.h"
#include "sample/Ladder.h"
#include "sample/People.h"
#include "sample/Squads.h"
#include "sample/Storehouse.h"
#include "zgamenet/logicServerData/Competition.h"
#include "zgamenet/logicServerData/Goods.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Warehouse.h"

#include <algorithm>

namespace qm::sample {

static constexpr double SECOND = 1000;

Races& Races::of(World& world) {
    if (!world.races) world.races = make<Races>(world);
    return *world.races;
}

Races::Races(World& world)
    : world_(world), ticks_(EventLoop::current().every(1000, guarded(this, [this] { tick(); }))) {}
// The timer's callback uses this object, so the timer has to end with it.
Races::~Races() { EventLoop::current().cancel(ticks_); }

static bool has(const std::vector<Ref<Player>>& players, const Ref<Player>& player) {
    return std::ranges::find(players, player) != players.end();
}

/// Returns the server time at which the competition starts today. The tables contain the local time of day.
static double startOf(const RaceInfoVO& race, double now) {
    const Calendar today = Calendar::local(now);
    // Local midnight plus the table's offset. The result jumps to the next day's start at
    // midnight, even if a cup from the day before is still running.
    return Calendar::fromLocal(today.year, today.month, today.day) + race.bgTime();
}

// --- The list, and registration ----------------------------------------------------------------------------------

List<Ref<CmpDt>> Races::list(const Ref<Player>& player) const {
    List<Ref<CmpDt>> rows = List<Ref<CmpDt>>::of();
    for (const Ref<RaceInfoVO>& race : RaceInfoConfig::rows()) {
        const Ref<CmpDt> row = make<CmpDt>();
        row->cID = race->id;
        row->ia = world_.time() < startOf(*race, world_.time());
        if (const auto cup = cups_.find(race->id); cup != cups_.end()) {
            row->rn = static_cast<int32_t>(cup->second.registered.size());
            row->pn = static_cast<int32_t>(cup->second.taking.size());
            row->ir = has(cup->second.registered, player);
        }
        rows.push(row);
    }
    return rows;
}

int32_t Races::enrol(const Ref<Player>& player, int32_t id) {
    constexpr int32_t refused = 0, registered = 1, again = 2, full = 3, tooLate = 4;
    const Ref<RaceInfoVO> race = RaceInfoConfig::getVO(toText(id));
    if (!race) return refused;
    const double start = startOf(*race, world_.time());
    const auto known = cups_.find(id);
    // This comes before the test of the time, so a registered player gets `again` even after the
    // start.
    if (known != cups_.end() && has(known->second.registered, player)) return again;
    // After the start, the first condition keeps registration closed until midnight, even if the
    // cup has ended and been erased. The second one matters when a cup runs past midnight: the new
    // day's start is ahead again, but the old cup still occupies the entry.
    if (world_.time() >= start || (known != cups_.end() && known->second.stage != Cup::OPEN)) return tooLate;
    if (known != cups_.end() && std::ssize(known->second.registered) >= race->rssx) return full;

    const int32_t points = Standing::of(*player).points;
    // A reference, so that the subtraction below reaches the player's data. A nonzero `gb` is a
    // fee in `yxb`; otherwise, the fee is `gs` in `rmb`. `returnFee` has to choose in the same
    // way.
    int32_t& purse = race->gb != 0 ? player->data->yxb : player->data->rmb;
    const int32_t fee = race->gb != 0 ? race->gb : race->gs;
    // The two entries of `ttjfArray` are the lowest and highest ladder points admitted, both
    // inclusive.
    if (points < toInt32(race->ttjfArray().get(0)) || points > toInt32(race->ttjfArray().get(1)) || purse < fee)
        return refused;
    purse -= fee;
    player->enrolled.insert(id);
    Cup& cup = cups_[id];
    cup.next = start;
    cup.registered.push_back(player);
    return registered;
}

void Races::returnFee(Player& player, int32_t race) {
    const Ref<RaceInfoVO> row = RaceInfoConfig::getVO(toText(race));
    // `erase` runs first and returns 0 if there is no enrolment, so a second call for the same fee
    // pays nothing.
    if (player.enrolled.erase(race) == 0 || !row) return;
    if (row->gb != 0) player.data->yxb += row->gb;
    else player.data->rmb += row->gs;
}

// --- The course of a competition ---------------------------------------------------------------------------------

void Races::tick() {
    for (auto at = cups_.begin(); at != cups_.end();) {
        auto& [race, cup] = *at++; // the calls below may erase the entry
        // A cup that is FIGHTING has no time limit here: only `roundOver` takes it out of that
        // stage.
        if (cup.stage == Cup::FIGHTING || world_.time() < cup.next) continue;
        if (cup.stage == Cup::OPEN) call(cup);
        else if (cup.stage == Cup::CALLING) begin(race, cup);
        else beginRound(race, cup);
    }
}

void Races::call(Cup& cup) const {
    constexpr double patience = 45 * SECOND; // time to answer: longer than clients show the question
    // The stage has to change before the loop, because `ask` only puts questions about cups that
    // are CALLING.
    cup.stage = Cup::CALLING;
    cup.next = world_.time() + patience;
    for (const Ref<Player>& player : cup.registered) ask(player);
}

void Races::ask(const Ref<Player>& player) const {
    // Goes through all the cups, so a player who is registered in two that are CALLING gets both
    // questions each time, even if he has already answered one.
    for (const auto& [race, cup] : cups_) {
        if (cup.stage != Cup::CALLING || !has(cup.registered, player)) continue;
        const Ref<IPCmp> question = make<IPCmp>();
        question->cID = race;
        world_.push(player, question);
    }
}

void Races::answer(const Ref<Player>& player, int32_t race, bool takesPart) {
    const auto cup = cups_.find(race);
    if (cup == cups_.end() || cup->second.stage != Cup::CALLING || !has(cup->second.registered, player)) {
        // A refusal needs no reply here, nor does a repeated acceptance from somebody who is
        // already taking part. What remains is an acceptance that came too late.
        if (!takesPart || (cup != cups_.end() && has(cup->second.taking, player))) return;
        returnFee(*player, race);
        const Ref<CCmp> late = make<CCmp>(); // tells his client "cancelled": otherwise, it would wait for ever
        late->cID = race;
        return world_.push(player, late);
    }
    // Removing him first lets a player change his answer, and keeps him from being listed twice if
    // he accepts again.
    std::erase(cup->second.taking, player);
    if (!takesPart) return;
    cup->second.taking.push_back(player);
    Ladder::of(world_).cancel(player);
    leaveRoom(world_, player); // a battle may have begun while his answer was on its way
    leaveBattle(world_, player);
}

/// Leaves only these players in the competition; without any, it ends. The fees of those who are out count as spent.
/// Returns whether the competition goes on.
bool Races::keep(int32_t race, const std::vector<Ref<Player>>& players) {
    Cup& cup = cups_.at(race);
    // Has to run before `taking` is overwritten, since it looks for those who are in the old list
    // but not in the new one. If nobody goes on, the enrolments of all who registered are cleared.
    for (const Ref<Player>& player : players.empty() ? cup.registered : cup.taking)
        if (!has(players, player)) player->enrolled.erase(race);
    cup.taking = players;
    // This destroys the cup, so callers mustn't use their reference or iterator to it after
    // `false`.
    if (players.empty()) cups_.erase(race);
    return !players.empty();
}

bool Races::isAwaited(const Ref<Player>& player) const {
    return std::ranges::any_of(cups_, [&](const auto& entry) {
        const Cup& cup = entry.second;
        // `taking` is filled only from CALLING on, so this means CALLING or BETWEEN.
        return cup.stage != Cup::FIGHTING && has(cup.taking, player);
    });
}

static bool isAbout(const Ref<Player>& player) { return !player->links.empty() && !player->battle; }

void Races::begin(int32_t race, Cup& cup) {
    // Counts those who are connected and free at this moment, not all who accepted. With a minimum
    // of 4, five acceptances of which two have since disconnected lead to cancellation.
    if (std::ranges::count_if(cup.taking, isAbout) >= RaceInfoConfig::getVO(toText(race))->rsxx)
        return beginRound(race, cup);
    // Has to come before the erasure, because `cup` refers to the entry in `cups_`. Everybody who
    // registered gets the fee back, including those who declined.
    cancel(race, cup);
    cups_.erase(race);
}

void Races::cancel(int32_t race, const Cup& cup) const {
    const Ref<CCmp> news = make<CCmp>();
    news->cID = race;
    for (const Ref<Player>& player : cup.registered) {
        returnFee(*player, race);
        world_.push(player, news);
    }
}

void Races::beginRound(int32_t race, Cup& cup) {
    std::vector<Ref<Player>> players;
    std::ranges::copy_if(cup.taking, std::back_inserter(players), isAbout);
    // Whoever is absent or in another battle when a round begins is out for good. If that leaves
    // nobody, the cup is already gone here.
    if (!keep(race, players)) return;
    // Stops `tick` from starting the same round again a second later.
    cup.stage = Cup::FIGHTING;
    const Ref<RaceRound> round = make<RaceRound>(world_, *RaceInfoConfig::getVO(toText(race)), cup.round,
                                                 static_cast<int32_t>(cup.taking.size()));
    const Ref<Battle> battle = world_.battles[round->id] = make<RaceBattle>(world_, round);
    int32_t side = 1;
    for (const Ref<Player>& player : players) {
        leaveRoom(world_, player); // he may have begun something else since he accepted
        Ladder::of(world_).leaveTeam(player);
        Squads::of(world_).leave(player);
        // Sides alternate in the order of acceptance: five players get 1, 2, 1, 2, 1.
        player->side = std::exchange(side, 3 - side);
        battle->invite(player);
    }
}

void Races::roundOver(int32_t race, const std::vector<Ref<Player>>& goOn) {
    constexpr double pause = 20 * SECOND; // between two rounds, as clients announce it
    const auto cup = cups_.find(race);
    // An empty `goOn` ends the competition, and the cup is erased. Otherwise the iterator is still
    // valid below.
    if (cup == cups_.end() || !keep(race, goOn)) return;
    cup->second.stage = Cup::BETWEEN;
    cup->second.next = world_.time() + pause;
    // Rounds count from 0; the next `RaceRound` receives the new number.
    ++cup->second.round;
}

// --- What players have won ---------------------------------------------------------------------------------------

Prizes& Prizes::of(Player& player) {
    if (player.prizes) return *player.prizes;
    Prizes& prizes = *(player.prizes = make<Prizes>());
    prizes.points = make<GPCIRe>();
    if (player.isOfOld) prizes.points->s = 260, prizes.points->md = 8, prizes.points->m = 3;
    return prizes;
}

Ref<GPCIRe> Races::recordOf(Player& player) {
    // This is the stored object itself, with name and experience brought up to date before it is
    // sent.
    const Ref<GPCIRe> points = Prizes::of(player).points;
    points->n = player.data->n;
    points->e = player.data->exp;
    return points;
}

static bool isCounted(const CommodityVO& goods) {
    return CommodityVO::isProps(goods.type) || CommodityVO::isMaterial(goods.type);
}

void Races::reward(const Ref<Player>& player, CmpRt& result) {
    constexpr int32_t perPlace = 5, podium = 3;
    const int32_t least = result.isFinal() ? 20 : 10;
    const Ref<RaceInfoVO> race = RaceInfoConfig::getVO(toText(result.cID));
    Prizes& prizes = Prizes::of(*player);
    // The last place earns just `least`, and each place above it 5 more. In a final with 8
    // participants, the first gets 20 + 5 * 7 = 55 and the eighth 20.
    result.vd = least + perPlace * (result.tn - result.cr);
    if (result.isFinal() && result.cr <= podium) {
        // Places count from 1, the table's lists from 0.
        result.gm = toInt32(race->ewxzArray().get(result.cr - 1));
        result.ms = toInt32(race->ewdsfArray().get(result.cr - 1));
        const double count = toNumber(race->djslArray().get(result.cr - 1)); // pieces, or days for goods that expire
        const int32_t prize = toInt32(race->djjlArray().get(result.cr - 1));
        if (const Ref<CommodityVO> goods = PropConfig::instance().getCommodity(prize)) {
            // The same number means pieces for goods that stack and duration for others: 30 gives
            // 30 pieces of a material, but one weapon for 30 days.
            const Item item = isCounted(*goods) ? Item{prize, toInt32(count)} : Item{prize, 1, count};
            if (!give(world_, player, {item})) sendByMail(world_, player, {item});
        }
        const int32_t best = prizes.places[result.cID];
        // `places` yields 0 for a competition without a podium place so far. Without the test,
        // `min` would keep that 0 for ever. Finishing third, first and then second stores 3, 1 and
        // 1.
        prizes.places[result.cID] = best == 0 ? result.cr : std::min(best, result.cr);
    }
    prizes.points->s += result.vd;
    prizes.points->md += result.gm;
    prizes.points->m += result.ms;
}

/// Whether a player may have the prize, by his best place in each competition. A prize may be limited to those who came
/// first, second or third in certain competitions.
static bool mayHave(const RaceRewardVO& prize, const std::map<int32_t, int32_t>& places) {
    const List<std::string>* const byPlace[] = {&prize.f(), &prize.s(), &prize.t()};
    bool isForAll = true;
    for (int32_t place = 1; const List<std::string>* races : byPlace) {
        for (const std::string& race : races->items()) {
            // An entry of 0 names no competition, so a list with nothing else doesn't restrict the
            // prize.
            if (toInt32(race) == 0) continue;
            isForAll = false;
            const auto best = places.find(toInt32(race));
            // The best place has to match the list exactly: a player whose best is 1 doesn't
            // qualify through a competition listed only for second place.
            if (best != places.end() && best->second == place) return true;
        }
        ++place;
    }
    return isForAll;
}

void Races::exchange(const Ref<Player>& player, int32_t id, ComExgRe& reply) {
    constexpr int32_t refused = 1, tooPoor = 2, full = 3, weapon = 0, equipment = 1, counted = 2;
    const Ref<RaceRewardVO> prize = RaceRewardConfig::getVO(toText(id));
    const Ref<CommodityVO> goods = prize ? PropConfig::instance().getCommodity(prize->propid) : Ref<CommodityVO>();
    const Prizes& won = Prizes::of(*player);
    GPCIRe& points = *won.points;
    const double now = world_.time();
    const auto isOver = [&] { return !prize->endtime.empty() && prize->endtimestamp() < now; };
    // `!goods` has to come first: it also covers an unknown id, for which `prize` is null and the
    // other conditions couldn't read it.
    if (!goods || prize->numlimit == -1 || isOver() || !mayHave(*prize, won.places)) {
        reply.sts = refused;
        return;
    }
    if (points.s < prize->score || points.md < prize->medal || points.m < prize->masterscore) {
        reply.sts = tooPoor;
        return;
    }
    const bool isWeapon = CommodityVO::isWeapon(goods->type);
    const bool inStacks = isCounted(*goods);
    // As in `reward`, one column holds the number of pieces for goods that stack, and the duration
    // of a single piece for others.
    const Item item{goods->id, inStacks ? toInt32(prize->rewardtime) : 1, inStacks ? -1 : prize->rewardtime};
    Storehouse& house = Storehouse::of(*player);
    // The last check before anything changes: a refused exchange costs no points. On success,
    // `reply.sts` keeps the value it came with.
    if (!house.hasRoomFor({item})) {
        reply.sts = full;
        return;
    }
    points.s -= prize->score;
    points.md -= prize->medal;
    points.m -= prize->masterscore;
    reply.flag = isWeapon ? weapon : inStacks ? counted : equipment;
    reply.st = now;
    reply.slot = house.put(item, now);
}

} // namespace qm::sample
