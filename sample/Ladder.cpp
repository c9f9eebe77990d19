/*
 * Keeps each player's points and match history, ranks players among residents, pairs searching
 * parties into matches and manages teams. A standing is created on first use, and the ranking is
 * rebuilt from the standings whenever it is asked for. A search is first compared with the waiting
 * ones; if none fits it is queued, and a timer may later pair it with idle residents. Teams and
 * searches refer to the same players, so whoever leaves a team must have its search cancelled
 * first. A player in the zone also gets a delayed invitation, which can leave him leading a team.
 */
#include "sample/Ladder.h"

#include "config/LadderConfig.h"
#include "config/LadderSeasonConfig.h"
#include "config/RoomConfig.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/ladder/LadderVO.h"
#include "mvc/vo/room/RoomMode.h"
#include "platform/services/Calendar.h"
#include "platform/services/Random.h"
#include "sample/battle/Battle.h"
#include "sample/battle/LadderMatch.h"
#include "sample/People.h"
#include "sample/Races.h"
#include "sample/Squads.h"
#include "zgamenet/logicServerData/Hall.h"
#include "zgamenet/logicServerData/Ladder.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Root.h"

#include <algorithm>

namespace qm::sample {

// --- A player's standing -----------------------------------------------------------------------------------------

void Standing::record(int32_t mode, int32_t change, bool won) {
    constexpr size_t remembered = 20;
    // Points stop at 0, but `recent` keeps the unclamped change: 10 points and a change of -15 are
    // stored as -15 with 0 points after it.
    points = std::max(0, points + change);
    best = std::max(best, points);
    // The first match in a mode creates its tally.
    ++modes[mode].fought;
    modes[mode].won += won;
    recent.push_back({mode, change, points});
    // The oldest entry is at the front, so the list drops it once there are 21.
    if (recent.size() > remembered) recent.erase(recent.begin());
}

Standing::Tally Standing::all() const {
    Tally sum;
    for (const auto& [mode, tally] : modes) sum.fought += tally.fought, sum.won += tally.won;
    return sum;
}

// Creates the standing on the first call and returns the same one afterwards. Functions that get a
// const player read `player.standing` directly instead and have to cope with null.
Standing& Standing::of(Player& player) {
    if (player.standing) return *player.standing;
    Standing& standing = *(player.standing = make<Standing>());
    // A resident's id is negative, so this gives 730 to 1900 points.
    if (player.residentId) standing.points = standing.best = 1900 + player.residentId % 10 * 130;
    if (!player.isOfOld) return standing;
    // Replayed through `record` below, these take the points from 1100 to 1180. There are 16 of
    // them, fewer than `record` remembers, so all stay in `recent`.
    constexpr int32_t changes[] = {18, -12, 21, 15, -9, -14, 17, 22, -11, 16, -13, 19, 14, -10, 12, -5};
    standing.points = 1100;
    standing.modes = {{RoomMode::TEAM, {34, 19}}, {RoomMode::BOMB, {12, 5}}, {RoomMode::SNIPER, {6, 4}}};
    standing.kills = 1240, standing.deaths = 1010, standing.headshots = 288;
    standing.flights = 2;
    // Multiples of 4 (-12, 16 and 12) count as BOMB, the other 13 as TEAM. They are added to the
    // tallies set above, so the final totals are higher than those figures.
    for (int32_t change : changes)
        standing.record(change % 4 == 0 ? RoomMode::BOMB : RoomMode::TEAM, change, change > 0);
    // Set without an entry in `kingPoints`, so `Ladder::season` uses its fallback points for this
    // player.
    standing.kingOf = {1};
    return standing;
}

// A weapon without a series is open to everyone. One with a series needs a player who was king in
// the weapon's season; a player without a standing has been king of none.
bool mayOwn(const Player& player, const WeaponVO& weapon) {
    return weapon.series.empty() ||
           (player.standing && std::ranges::count(player.standing->kingOf, weapon.getKingSeason()));
}

// --- Rankings ----------------------------------------------------------------------------------------------------

namespace {

constexpr const char* firstNames[] = {"北", "南", "青", "赤", "玄", "长", "落", "寒", "孤", "流", "惊", "破"};
constexpr const char* lastNames[] = {"山", "舟", "锋", "影", "川", "鹰", "雪", "星", "狼", "城"};
// 12 * 10 = 120, one resident for each pair of first and last name.
constexpr int32_t RESIDENTS = std::size(firstNames) * std::size(lastNames);

/// Returns the name of a resident who exists only in the ranking. Some names are very long, to show whether lists have
/// room for them.
std::string residentName(int32_t number) {
    // 7 shares no factor with 120, so the numbers 0 to 119 give 120 different names, and
    // neighbours in the ranking don't share a pattern. Number 1 becomes 7, the first first name
    // with the eighth last name. `rankIn` finds rows by name, so names must stay distinct.
    const int32_t mixed = number * 7 % RESIDENTS;
    return std::string(firstNames[mixed / std::ssize(lastNames)]) + lastNames[mixed % std::ssize(lastNames)] +
           (number % 9 == 4 ? "永远冲在队伍最前面的" : "");
}
/// Returns the points of a resident who exists only in the ranking: 3060 for the first, 910 for the last.
int32_t residentPoints(int32_t number) { return 3060 - 18 * number - number * 7 % 11; }

} // namespace

Ladder& Ladder::of(World& world) {
    if (!world.ladder) world.ladder = make<Ladder>(world);
    return *world.ladder;
}

// Builds and sorts the whole list on each call, so keep the result if several ranks are needed.
// Rows of residents who exist only here have null `data`.
std::vector<Ladder::Row> Ladder::ranking() const {
    std::vector<Row> rows;
    for (int32_t i = 0; i < RESIDENTS; ++i) rows.push_back({residentName(i), residentPoints(i)});
    for (const Ref<Player>& player : people(world_))
        rows.push_back({player->data->n, Standing::of(*player).points, player->data});
    // Stable, so on equal points the residents added first stay ahead of the people added after
    // them.
    std::ranges::stable_sort(rows, std::greater(), &Row::points);
    return rows;
}

// Expects a ranking sorted by falling points and a player with `data`. Ranks start at 1. With rows
// of 3060 and 3035 points, an unlisted player with 3040 gets rank 2; if no row matches, the result
// is one more than the number of rows.
int32_t Ladder::rankIn(const std::vector<Row>& ranking, const Player& player) {
    const int32_t points = player.standing ? player.standing->points : 0;
    const auto place = std::ranges::find_if( // the player's row; for residents without one, the first with fewer points
        ranking, [&](const Row& row) { return row.name == player.data->n || row.points < points; });
    return static_cast<int32_t>(place - ranking.begin()) + 1;
}

// With 125 rows, rank 25 gives (125 - 25) / 125 = 0.8, and the last row gives 0. The 120 fixed
// residents keep the divisor above zero.
double Ladder::shareBehind(const Player& player) const {
    const double all = static_cast<double>(ranking().size());
    return (all - rankOf(player)) / all;
}

// Turns at most `most` rows into a list of messages of type T. Rows must be sorted already,
// because the position in the list becomes the rank in `t`.
template <class T>
static List<Ref<T>> toRows(const auto& rows, size_t most) {
    List<Ref<T>> list = List<Ref<T>>::of();
    for (size_t i = 0; i < std::min(most, rows.size()); ++i) {
        Ref<T> row = make<T>();
        row->n = rows[i].name;
        row->p = rows[i].points;
        row->t = list.size() + 1;
        // Decided at compile time: row types without a `viplevel` field get name, points and rank
        // only.
        if constexpr (requires { row->viplevel; }) {
            row->isvip = i % 4 == 1;
            // Only rows 1, 5, 9 and so on have a level, from 1 to 7. Row 5 gets 1 + 5 % 7 = 6; row
            // 4 gets 0.
            row->viplevel = row->isvip * static_cast<int32_t>(1 + i % 7);
            if (rows[i].data) fillCrest(*row, *rows[i].data);
        }
        list.push(row);
    }
    return list;
}

List<Ref<GldTInf>> Ladder::best(size_t rows) const { return toRows<GldTInf>(ranking(), rows); }

// The level depends on rank as well as points, so it can change when others gain or lose points.
int32_t Ladder::levelOf(Player& player) const {
    const int32_t points = Standing::of(player).points;
    return LadderVO::getLevel(points, rankOf(player));
}

// Tries ids from 1 upwards until one has no season, so ids must have no gaps and follow the order
// of time. A time between two seasons gives the later one; a time after the last season's end
// gives 1.
int32_t Ladder::seasonAt(double time) {
    for (int32_t id = 1; const Ref<LadderSeasonVO> season = LadderSeasonConfig::getVO(id); ++id)
        if (time <= season->endtimestamp()) return id;
    return 1;
}

// Covers the seasons from that of `since` up to, but not including, the current one: from season 2
// to a current season 4, these are 2 and 3. Each is judged by the player's rank and points at the
// time of the call.
void Ladder::crown(Player& player, double since) const {
    Standing& standing = Standing::of(player);
    for (int32_t season = seasonAt(since); season < currentSeason(); ++season) {
        // Skipping seasons he already holds makes repeated calls harmless: no duplicates, and the
        // points first noted stay.
        if (rankOf(player) > KINGS || std::ranges::count(standing.kingOf, season)) continue;
        standing.kingOf.push_back(season);
        standing.kingPoints[season] = standing.points;
    }
}

/// Lists the same residents as the current ranking, in another order, and the players who are kings of that season.
List<Ref<GSnRkIf>> Ladder::season(int32_t number) const {
    constexpr int32_t step = 7; // coprime to the number of residents, so that each is listed once
    std::vector<Row> rows;
    // Only finished seasons have a list; the current one, later ones and numbers below 1 give an
    // empty list.
    if (number < 1 || number >= currentSeason()) return List<Ref<GSnRkIf>>::of();
    // Points fall with `i` while the names are shifted by season. In season 1 the top row has the
    // name of resident 31, the next that of 38.
    for (int32_t i = 0; i < RESIDENTS; ++i)
        rows.push_back({residentName((i * step + number * 31) % RESIDENTS), residentPoints(i)});
    for (const Ref<Player>& player : world_.players) {
        if (!player->data || !std::ranges::count(Standing::of(*player).kingOf, number)) continue;
        const auto known = player->standing->kingPoints.find(number);
        rows.push_back({player->data->n, known == player->standing->kingPoints.end() ? 2204 : known->second});
    }
    std::ranges::stable_sort(rows, std::greater(), &Row::points);
    return toRows<GSnRkIf>(rows, KINGS);
}

// --- The search --------------------------------------------------------------------------------------------------

void Ladder::enter(const Ref<Player>& player) {
    Standing& standing = Standing::of(*player);
    standing.inZone = true;
    standing.isAway = false;
    // A nonzero `offer` means that an invitation is pending or was already sent, so coming back to
    // the zone doesn't start a second timer. A delay of 0 or less turns invitations off.
    if (world_.teamOfferMs <= 0 || standing.offer) return;
    standing.offer =
        EventLoop::current().after(world_.teamOfferMs, guarded(this, [this, player] { offerTeam(player); }));
}

void Ladder::leave(const Ref<Player>& player) {
    Standing& standing = Standing::of(*player);
    standing.inZone = false;
    // While he stays connected, a pending invitation is kept and `offerTeam` goes on retrying
    // until he is back. The exchange zeroes the handle, without which `enter` would never start
    // another timer.
    if (player->links.size() < 2 && !player->battleLink) // he is logging out; `enter` prepares the next invitation
        EventLoop::current().cancel(std::exchange(standing.offer, 0));
    // Needed apart from `leaveTeam`, which also cancels: a player in a battle keeps his team but
    // must not keep searching.
    cancel(player);
    if (!player->battle) leaveTeam(player);
}

// The hour is in UTC; the opening hour is included, the closing hour is not.
bool Ladder::isOpen() const {
    const int32_t hour = Calendar::utc(world_.time()).hour;
    return hour >= OPENS && hour < CLOSES;
}

// -1 stands for any mode or map.
static bool allows(int32_t choice, int32_t id) { return choice == -1 || choice == id; }

/// Begins a match in a random mode and map that both sides allow; false if there is none.
bool Ladder::meet(const Search& one, const Search& other) {
    // Teams meet only teams, and players on their own only others on their own.
    if (one.isTeam != other.isTeam) return false;
    std::vector<std::pair<int32_t, int32_t>> common;
    // The modes come from the last reward of the highest level, whatever level the players have;
    // the default modes serve if it has no rewards.
    const Ref<LadderVO> top = LadderConfig::s().levels.getValueAtIndex(LadderConfig::s().levels.size() - 1);
    const std::vector<std::string>& modes =
        top && !top->rewards.empty() ? top->rewards.back().modes : LadderConfig::s().defaultModes;
    for (const Ref<ModeConfig>& mode : RoomConfig::instance().modes.getArray()) {
        if (!std::ranges::count(modes, toText(mode->id))) continue;
        for (const Ref<MapConfig>& map : mode->maps.getArray())
            if (map && allows(one.mode, mode->id) && allows(other.mode, mode->id) && allows(one.map, map->id) &&
                allows(other.map, map->id))
                common.emplace_back(mode->id, map->id);
    }
    if (common.empty()) return false;
    // Each pair of mode and map is equally likely, so a mode with three maps is drawn three times
    // as often as one with a single map. The random number must stay below 1, or the index would
    // pass the end.
    const auto [mode, map] = common[static_cast<size_t>(Random::random() * static_cast<double>(common.size()))];
    begin(one, other, mode, map);
    return true;
}

void Ladder::search(const Ref<Player>& player, int32_t mode, int32_t map) {
    // A player or team has one search at a time; a new one replaces the old.
    cancel(player);
    Team* team = teamOf(player);
    const Search wanted{team ? team->members : std::vector{player}, mode, map, team != nullptr, ++lastSearch_};
    for (auto other = searches_.begin(); other != searches_.end(); ++other) {
        // A copy, because `erase_if` below moves the elements of `searches_` while still comparing
        // with this party.
        const Search found = *other;
        if (!meet(found, wanted)) continue;
        std::erase_if(searches_, [&](const Search& search) { return search.party == found.party; });
        return;
    }
    // Queued only after the loop, so a search can't meet itself.
    searches_.push_back(wanted);
    if (!world_.opponents) return;
    // This timer is never cancelled. It carries the search's number, and `meetResidents` does
    // nothing if that search has ended by then, even if the same player is searching again.
    EventLoop::current().after(USUAL_WAIT * 1000,
                               guarded(this, [this, search = wanted.number] { meetResidents(search); }));
}

void Ladder::meetResidents(int32_t search) {
    const auto found = std::ranges::find(searches_, search, &Search::number);
    if (found == searches_.end()) return;
    const Search wanted = *found;
    // May be empty if no resident is idle. The search then stays queued and can still meet players
    // who search later.
    const std::vector<Ref<Player>> opponents = residentsFor(wanted);
    if (!opponents.empty() && meet(wanted, {opponents, -1, -1, wanted.isTeam}))
        std::erase_if(searches_, [search](const Search& one) { return one.number == search; });
}

// Picks the idle residents closest in points to the party's first member, at most as many as the
// party has. For 1100 points, a resident with 1120 gets a key from 20 to 120 and one with 1190
// from 90 to 190, so either may come first; one with 1250 starts at 150 and always comes after the
// first.
std::vector<Ref<Player>> Ladder::residentsFor(const Search& search) const {
    const int32_t points = Standing::of(*search.party.front()).points;
    constexpr double chance = 100;           // each difference gets up to this many random points, to vary the choice
    std::multimap<double, Ref<Player>> idle; // by the difference between their points and the searching player's
    for (const Ref<Clan>& clan : Clans::of(world_).all())
        for (const Ref<Player>& one : Squads::of(world_).idleOf(*clan))
            idle.emplace(std::abs(Standing::of(*one).points - points) + chance * Random::random(), one);
    std::vector<Ref<Player>> chosen;
    for (const auto& [difference, one] : idle)
        if (chosen.size() < search.party.size()) chosen.push_back(one);
    return chosen;
}

// Removes every search whose party includes the player, so one member ends it for the whole team.
// The others in the team are told, which works only while the team still exists.
bool Ladder::cancel(const Ref<Player>& player) {
    return std::erase_if(searches_, [&](const Search& search) {
               if (!std::ranges::count(search.party, player)) return false;
               if (const Team* team = teamOf(search.party.front())) tellTeam(*team, make<ClMtBc>(), player);
               return true;
           }) > 0;
}

void Ladder::begin(const Search& one, const Search& other, int32_t mode, int32_t map) {
    Ref<CreateRoom> settings = make<CreateRoom>();
    settings->mN = mode;
    settings->mid = map;
    // BOMB is decided by rounds with a target of 5, other modes by kills with a target of 50.
    settings->wR = mode == RoomMode::BOMB ? WinRule::ROUNDS : WinRule::KILLS;
    settings->wT = mode == RoomMode::BOMB ? 5 : 50;
    settings->tT = 600;
    const Ref<LadderMatch> match = make<LadderMatch>(world_, settings, one.party, other.party, one.isTeam);
    const Ref<Battle> battle = world_.battles[match->id] = newBattle(world_, match);
    // The first party becomes side 1, the second side 2. The side is set before the invitation, so
    // that `invite` already finds it on the player.
    int32_t side = 0;
    for (const Search* search : {&one, &other}) {
        ++side;
        for (const Ref<Player>& player : search->party) {
            player->side = side;
            battle->invite(player);
        }
    }
}

// --- Teams -------------------------------------------------------------------------------------------------------

bool Ladder::Team::isReady() const {
    // The leader, always first in `members`, isn't asked, so a team of one is ready. The list must
    // not be empty.
    return std::all_of(members.begin() + 1, members.end(), [](auto& one) { return Standing::of(*one).ready; });
}

// The pointer is good only until the team is erased, which `leaveTeam` may do.
Ladder::Team* Ladder::byId(int32_t team) {
    auto found = teams_.find(team);
    return found == teams_.end() ? nullptr : &found->second;
}

Ladder::Team* Ladder::teamOf(const Ref<Player>& player) { return byId(Standing::of(*player).team); }

// `search` copies the members in order, so a team's search is recognised by having the leader in
// front.
bool Ladder::isBusy(const Team& team) const {
    const Ref<Player>& leader = team.members.front();
    return std::ranges::any_of(team.members, [](auto& one) { return one->battle != 0; }) ||
           std::ranges::any_of(searches_, [&](auto& search) { return search.party.front() == leader; });
}

Ladder::Team& Ladder::found(const Ref<Player>& leader) {
    leaveTeam(leader);
    const int32_t id = Standing::of(*leader).team = world_.newId();
    return teams_[id] = {id, {leader}};
}

void Ladder::join(Team& team, const Ref<Player>& player) {
    leaveTeam(player);
    // Told before he is added, so the newcomer gets no message about himself.
    tellTeam(team, describe(team, *player));
    team.members.push_back(player);
    Standing::of(*player).team = team.id;
    Standing::of(*player).ready = false;
}

/// Takes a player out of his team. Ends the team's search for opponents, too, because it would still count him in.
void Ladder::leaveTeam(const Ref<Player>& player) {
    // Must come before `team` is cleared and he is taken out, or `cancel` couldn't find the team
    // to tell.
    cancel(player);
    Team* team = teamOf(player);
    Standing::of(*player).team = 0;
    if (!team) return;
    if (team->members.front() == player) team->mode = team->map = -1; // the next leader chooses anew
    std::erase(team->members, player);
    // Also true for an empty list. A team left with only unconnected members ends here, since
    // nobody could lead it.
    const bool isOver = std::ranges::all_of(team->members, [](auto& one) { return one->links.empty(); });
    if (isOver) {
        for (const Ref<Player>& member : team->members) Standing::of(*member).team = 0;
        teams_.erase(team->id);
        // `team` points to an erased entry from here on.
        return;
    }
    Ref<LdLmBc> news = make<LdLmBc>();
    news->a = make<UserID>(), news->ha = make<UserID>();
    news->a->aid = player->account;
    // The new leader is whoever is now first, the member who has been in the team longest.
    news->ha->aid = team->members.front()->account;
    tellTeam(*team, news);
}

void Ladder::tellTeam(const Team& team, const Value& message, const Ref<Player>& except) const {
    for (const Ref<Player>& member : team.members)
        if (member != except) world_.push(member, message);
}

Ref<LdBcIf> Ladder::describe(const Team& team, const Player& member) const {
    constexpr int32_t rifle = 305;
    const LoginRe& data = *member.data;
    Ref<LdBcIf> info = make<LdBcIf>();
    info->aid = make<UserID>();
    info->aid->aid = member.account;
    // The most recent connection counts; a member without one gets an empty address.
    info->p2pId = member.links.empty() ? "" : member.links.back()->zAddress;
    info->bID = member.battleId();
    info->ih = team.members.front().get() == &member;
    // A leader is shown as ready whatever his own flag says, in line with `isReady`.
    info->st = info->ih || (member.standing && member.standing->ready);
    info->n = data.n;
    info->lp = member.standing ? member.standing->points : 0;
    info->lt = rankOf(member);
    info->rid = data.amid;
    info->wid = rifle;
    fillCrest(*info, data);
    return info;
}

void Ladder::invite(const Ref<Player>& player, Team& team, const std::string& name) const {
    team.invited.insert(player->account);
    Ref<InvTmtBc> invitation = make<InvTmtBc>();
    invitation->tid = team.id;
    invitation->nk = name;
    world_.push(player, invitation);
}

/// Lets a resident (one of the server's own players) invite the player into a team. The resident soon leaves it, so
/// that the player leads a team of his own: clients have no screen to create one.
void Ladder::offerTeam(const Ref<Player>& player) {
    // `stays`: ms until the resident leaves the team; `patience`: ms until the next try if the player can't be invited
    constexpr int64_t stays = 30'000, patience = 1'000;
    Standing& standing = Standing::of(*player);
    if (!isOpen() || !standing.inZone || standing.isAway || standing.team || player->battle ||
        Races::of(world_).isAwaited(player)) {
        // Keeping the new timer in `offer` lets `leave` cancel it and stops `enter` from starting
        // another.
        standing.offer = EventLoop::current().after(patience, guarded(this, [this, player] { offerTeam(player); }));
        return;
    }
    // The same resident serves everyone, so players invited while he still has a team are invited
    // into that one.
    const Ref<Player> neighbour = people(world_).back();
    Team* own = teamOf(neighbour);
    invite(player, own ? *own : found(neighbour), neighbour->data->n);
    // Only the latest offer's timer takes effect. With invitations at 0 s and 20 s, the timer at
    // 30 s finds a newer number and does nothing; the one at 50 s makes him leave. If nobody
    // joined, his team ends then.
    EventLoop::current().after(stays, guarded(this, [this, neighbour, offer = ++offers_] {
                                   if (offer == offers_) leaveTeam(neighbour);
                               }));
}

} // namespace qm::sample
