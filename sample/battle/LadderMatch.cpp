/*
 * Keeps the score of a ladder battle. The average points of both parties are taken once, at
 * construction, and stake() turns their difference into what the winners gain and the losers lose.
 * At the end settle() books that change in each player's Standing and attaches a LadderResult to
 * his battle result. Whoever leaves early, or is away at the end, goes through flee() instead and
 * pays by the table of his ladder level.
 */
#include "sample/battle/LadderMatch.h"

#include "config/vip/VipAdvanceConfig.h"
#include "mvc/vo/ladder/LadderVO.h"
#include "platform/core/Numbers.h"
#include "sample/battle/Battle.h"
#include "sample/battle/Perks.h"
#include "sample/Ladder.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/BattleObjects.h"
#include "zgamenet/logicServerData/BattleStart.h"
#include "zgamenet/logicServerData/Hall.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Player.h"
#include "zgamenet/logicServerData/Root.h"

#include <algorithm>

namespace qm::sample {

// The party needs at least one player, since the sum is divided by its size. The division drops
// the fraction.
static int32_t averageOf(const LadderMatch::Party& party) {
    int32_t sum = 0;
    for (const Ref<Player>& player : party) sum += Standing::of(*player).points;
    return sum / static_cast<int32_t>(party.size());
}

// Sides are numbered 1 and 2, so element 0 of the averages is a filler that lets a side serve as
// the index.
LadderMatch::LadderMatch(World& world, const Ref<CreateRoom>& settings, const Party& first, const Party& second,
                         bool isTeam)
    : Occasion(world.newId(), BattleRecord::Lder, settings),
      world_(world),
      isTeam_(isTeam),
      average_{0, averageOf(first), averageOf(second)} {}

void LadderMatch::call(const Ref<Player>& player, int32_t entry, bool again) {
    Standing::of(*player).isAway = true;
    Ref<JoinLadderBattleInfo> notice = make<JoinLadderBattleInfo>();
    notice->a = entry;
    notice->d = again;
    world_.push(player, notice);
}

void LadderMatch::begin(LdBgnRe& start) const { start.mT = isTeam_ ? 1 : 0; }

void LadderMatch::describe(const Fighter& fighter, LdBgnReI& info) const {
    const Standing& standing = Standing::of(*fighter.player);
    info.rTs = standing.flights;
    info.mT = isTeam_ ? 1 : 0;
}

// --- Points and rewards ------------------------------------------------------------------------------------------

/// Victories over a stronger side bring more points.
int32_t LadderMatch::stake(int32_t winner) const {
    // The other side is 3 - winner, so winner has to be 1 or 2; settle() doesn't ask for a stake
    // when it is 0. With averages of 1000 for the winners and 1100 for the losers, ahead is 100,
    // which adds 4 to the usual 15. The clamp keeps the stake between 5 and 25.
    constexpr int32_t usual = 15, range = 10, pointsForOne = 25;
    const int32_t ahead = average_[3 - winner] - average_[winner];
    return usual + std::clamp(ahead / pointsForOne, -range, range);
}

// The bonus is 5% for each unit of the tier's ladderscore, rounded up: 15 points with a
// ladderscore of 2 give 1.5, so 17 in all.
int32_t LadderMatch::withBonus(int32_t points, const Player& player) const {
    constexpr double step = 0.05;
    const Ref<VipAdvanceVO> tier = Perks{player, world_.time()}.membership();
    return points + (tier ? toInt32(std::ceil(points * step * tier->ladderscore)) : 0);
}

/// Deducts the points for leaving, by the table that the battle's menu shows. Players who never entered the battle pay
/// nothing.
void LadderMatch::flee(const Fighter& fighter) const {
    constexpr double free = 10'000;                                 // ms after arrival in which leaving is free
    // Has to come before the return below, so that someone who is away without ever having entered
    // leaves his team too.
    if (fighter.away) Ladder::of(world_).leaveTeam(fighter.player); // as if he had left by the menu
    if (fighter.since == 0) return;
    Player& player = *fighter.player;
    Standing& standing = Standing::of(player);
    const auto level = static_cast<size_t>(Ladder::of(world_).levelOf(player));
    const auto& costs =
        Perks{player, world_.time()}.membership() ? LadderVO::QUIT_POINT_VIP : LadderVO::QUIT_POINT_NOVIP;
    // Within the free time the cost is 0, but the departure still counts as a flight below.
    const int32_t cost = world_.time() - fighter.since > free ? costs[level] : 0;
    // The deduction stops at the points he has: with 8 points and a cost of 20 he loses 8.
    standing.record(settings->mN, -std::min(cost, standing.points), false);
    ++standing.flights;
}

void LadderMatch::left(const Fighter& fighter) {
    flee(fighter);
    Standing::of(*fighter.player).ready = false;
}

// An empty list counts as decided, because the predicate is never called; settle() therefore
// checks for that before it reads the first fighter.
bool LadderMatch::isDecided(const std::vector<Ref<Fighter>>& fighters) const {
    return std::ranges::all_of(fighters, [&](auto& one) { return one->side == fighters.front()->side; });
}

bool LadderMatch::changesSides() {
    // The averages have to move with the parties, or stake() would compare them the wrong way
    // round.
    std::swap(average_[1], average_[2]);
    return true;
}

void LadderMatch::settle(BattleOver& over, const std::vector<Ref<Fighter>>& fighters) {
    // When one side alone is left it wins, whatever winner the result held before. Otherwise that
    // winner stands.
    if (!fighters.empty() && isDecided(fighters)) over.wwin = toText(fighters.front()->side);
    const int32_t winner = toInt32(over.wwin);
    // The vector is a copy, but its Refs point to the same results, so the LadderResult set below
    // reaches `over`.
    const std::vector<Ref<PlayerBattleResult>> results = over.pbrs.items();
    for (const Ref<Fighter>& fighter : fighters) {
        Standing& standing = Standing::of(*fighter->player);
        standing.ready = false;
        const auto found = std::ranges::find(results, fighter->bid(), &PlayerBattleResult::bid);
        // One who is away or has no result is treated as having left, even if his side won.
        if (fighter->away || found == results.end()) {
            flee(*fighter);
            continue;
        }
        const bool won = fighter->side == winner;
        // Without a winner nobody's points change. The VIP bonus goes on top of the stake and
        // isn't taken from the losers.
        const int32_t change = winner == 0 ? 0
                               : won       ? withBonus(stake(winner), *fighter->player)
                                           : -std::min(stake(winner), standing.points);
        Ref<LadderResult> result = (*found)->lrt = make<LadderResult>();
        result->preS = standing.points;
        result->gaiS = change;
        result->maxS = standing.best; // before this battle, so that the client can recognise a new record
        // The points and the best before the battle are read above this call, and the rank is
        // asked for after it, so that it reflects the new points.
        standing.record(settings->mN, change, won);
        standing.kills += fighter->kills;
        standing.deaths += fighter->deaths;
        standing.headshots += fighter->headshots;
        result->rank = Ladder::of(world_).rankOf(*fighter->player);
        result->ac = make<UserID>();
        result->ac->aid = fighter->player->account;
    }
}

} // namespace qm::sample
