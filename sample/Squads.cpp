/*
 * Manages the clans' squads: who is in them, whom they invite, how they find an opponent and how
 * their battle begins. A clan's squads are made when they are first asked for, and a player's
 * squad is found by searching the members, so `squads_` is the one record of membership. The order
 * of members matters, because the one in front leads. Joining or leaving ends a running search
 * before the members change. Delayed steps run on the event loop and check the state again when
 * due, since players may have moved on by then.
 */
#include "sample/Squads.h"

#include "config/RoomConfig.h"
#include "mvc/vo/commodity/WeaponVO.h"
#include "mvc/vo/room/RoomMode.h"
#include "platform/services/Random.h"
#include "sample/battle/Battle.h"
#include "sample/battle/ClanBattle.h"
#include "sample/Ladder.h"
#include "sample/People.h"
#include "sample/Storehouse.h"
#include "zgamenet/logicServerData/Friend.h"
#include "zgamenet/logicServerData/Goods.h"
#include "zgamenet/logicServerData/Hall.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Squad.h"
#include "zgamenet/logicServerData/Warehouse.h"

#include <algorithm>
#include <ranges>

namespace qm::sample {

static Ref<UserID> idOf(const Player& player) {
    const Ref<UserID> id = make<UserID>();
    id->aid = player.account;
    return id;
}

// --- One squad ---------------------------------------------------------------------------------------------------

bool Squad::fights() const { return std::ranges::any_of(members, &Member::fights); }

// Compares objects, not accounts. The result points into `members`, so it is valid only until a
// member is added or removed.
Squad::Member* Squad::find(const Player& player) {
    auto found = std::ranges::find(members, &player, [](auto& member) { return member.player.get(); });
    return found == members.end() ? nullptr : &*found;
}

/// The weapon that a player is shown with: the first one of his first weapon package that is no grenade. Residents
/// (the server's own players) carry a rifle.
static int32_t weaponOf(Player& player) {
    constexpr int32_t rifle = 305;
    if (player.residentId) return rifle;
    const RequestInventoryRe& goods = *Storehouse::of(player).goods;
    // Goes by the order of the slots. Slots without a weapon are passed over, and 0 results if
    // nothing but grenades is left.
    for (const int32_t slot : goods.ps.get(0).items())
        if (const Ref<WeaponInfo> weapon = goods.wps.get(slot); weapon && !WeaponVO::isThorwingWeapon(weapon->id))
            return weapon->id;
    return 0;
}

Ref<SdMBcIf> Squads::describe(const Squad& squad, const Squad::Member& member) const {
    constexpr int32_t fights = 2;
    Player& player = *member.player;
    const Ref<SdMBcIf> info = make<SdMBcIf>();
    info->aid = idOf(player);
    info->n = player.data->n;
    info->rid = player.data->amid;
    info->wid = weaponOf(player);
    info->iC = squad.isCaptain(player);
    // A member in battle is shown as 2 even if he is also marked ready; otherwise 1 means ready
    // and 0 not ready.
    info->st = member.fights ? fights : member.ready;
    info->ornms = player.residentId ? List<int32_t>::of() : Storehouse::of(player).adornments();
    return info;
}

Ref<JsdR> Squads::describe(const Squad& squad) const {
    const Ref<JsdR> info = make<JsdR>();
    // The kind of squad, 1 for three players or 2 for six, not the number of members.
    info->sid = squad.id;
    info->tp = squad.size;
    info->lc = squad.run;
    info->ms = List<Ref<SdMBcIf>>::of();
    for (const Squad::Member& member : squad.members) info->ms.push(describe(squad, member));
    return info;
}

// --- All squads --------------------------------------------------------------------------------------------------

Squads& Squads::of(World& world) {
    // Made at the first use and then kept in the world, so all callers share the same squads.
    if (!world.squads) world.squads = make<Squads>(world);
    return *world.squads;
}

std::vector<Ref<Squad>> Squads::all(const Ref<Clan>& clan, int32_t size) {
    std::vector<Ref<Squad>> found;
    // Looks for squads of either size, because `furnish` makes both sizes at once; testing only
    // the wanted size would tie its correctness to that detail.
    if (std::ranges::none_of(squads_, [&](auto& squad) { return squad->clan == clan; })) furnish(clan);
    for (const Ref<Squad>& squad : squads_)
        if (squad->clan == clan && squad->size == size) found.push_back(squad);
    return found;
}

Ref<Squad> Squads::byId(const Ref<Clan>& clan, int32_t id) {
    // Goes through `all`, so even a look-up by id makes the clan's squads if there are none yet.
    // Ids repeat from clan to clan, which is why the clan is needed.
    for (const int32_t size : {1, 2})
        for (const Ref<Squad>& squad : all(clan, size))
            if (squad->id == id) return squad;
    return {};
}

Ref<Squad> Squads::squadOf(const Player& player) const {
    auto found = std::ranges::find_if(squads_, [&](auto& squad) { return squad->find(player) != nullptr; });
    return found == squads_.end() ? Ref<Squad>() : *found;
}

int32_t Squads::players(int32_t size) const {
    // Counts residents too, over all clans. Clans whose squads haven't been made yet add nothing.
    int32_t count = 0;
    for (const Ref<Squad>& squad : squads_)
        if (squad->size == size) count += static_cast<int32_t>(squad->members.size());
    return count;
}

void Squads::tell(const Squad& squad, const Value& message, const Player* except) const {
    // With a null `except`, every member gets the message.
    for (const Squad::Member& member : squad.members)
        if (member.player.get() != except) world_.push(member.player, message);
}

/// Creates a clan's squads. Ids 1 to 6 are squads of three, ids 19 to 24 squads of six, as clients expect. If the clan
/// has many idle residents, some of them already form two of these squads.
void Squads::furnish(const Ref<Clan>& clan) {
    constexpr int32_t each = 6, ofSix = 18;
    constexpr size_t waiting = 1, fighting = 2, many = 8;
    for (const int32_t size : {1, 2})
        for (int32_t number = 1; number <= each; ++number) {
            const Ref<Squad> squad = squads_.emplace_back(make<Squad>());
            // The second kind starts after 18, so number 1 gets id 19 and number 6 gets id 24.
            squad->id = size == 2 ? ofSix + number : number;
            squad->size = size;
            squad->clan = clan;
        }
    std::vector<Ref<Player>> about;
    for (const Ref<ClanMember>& member : clan->members)
        if (canBeInvited(*member->player) && member->player->residentId) about.push_back(member->player);
    if (about.size() < many) return;
    // Index of the first of the twelve squads just added. If there were 12 before, it is 12, and
    // the squads filled below are at 13 and 14, with ids 2 and 3.
    const size_t first = squads_.size() - 2 * each;
    // Two residents who are ready leave one place open in a squad of three.
    for (size_t i = 0; i < 2; ++i) squads_[first + waiting]->members.push_back({about[i], true, false});
    // Three residents fill the next squad. They are marked as fighting only if the world provides
    // opponents.
    for (size_t i = 2; i < 5; ++i) squads_[first + fighting]->members.push_back({about[i], false, world_.opponents});
}

// --- Joining and leaving -----------------------------------------------------------------------------------------

/// The first real player to join leads the squad, even if residents (the server's own players) were there before.
void Squads::join(Squad& squad, const Ref<Player>& player) {
    // Comes first so that a player is never in two squads, and so that the test for a leader below
    // sees the members without him.
    leave(player);
    stopSearch(squad);
    squad.run = 0;
    // Also true for an empty squad. If residents A and B are waiting, a real player C goes in
    // front of them, giving C, A, B; the next real player goes to the end.
    const bool leads = std::ranges::all_of(squad.members, [](auto& member) { return member.player->residentId != 0; });
    const Squad::Member member{player, false, false};
    squad.members.insert(leads && !player->residentId ? squad.members.begin() : squad.members.end(), member);
    // Described after the insertion, so that the message already reflects his place in the squad.
    // The newcomer himself is left out.
    tell(squad, describe(squad, member), player.get());
}

void Squads::leave(const Ref<Player>& player) {
    const Ref<Squad> squad = squadOf(*player);
    if (!squad) return;
    remove(*squad, player);
    squad->run = 0;
    // `remove` also empties a squad in which only residents remain, and then there is no new
    // leader to name and nobody to tell.
    if (squad->members.empty()) return;
    const Ref<LvSdBc> news = make<LvSdBc>();
    news->a = idOf(*player);
    // Read after the removal, so this is the successor if the leader has left.
    news->ca = idOf(*squad->members.front().player);
    tell(*squad, news);
}

void Squads::dismiss(const Ref<Player>& player) {
    if (!squadOf(*player)) return;
    const Ref<BTKickB> news = make<BTKickB>();
    news->a = idOf(*player);
    // Sent to the player directly, because `leave` tells only those who stay.
    world_.push(player, news);
    leave(player);
}

/// Takes a player out of the squad. If he led it, the next real player succeeds him, because residents (the server's
/// own players) begin no battles. If only residents remain, they leave, too.
void Squads::remove(Squad& squad, const Ref<Player>& player) {
    // Ends the search while the player is still a member; he is skipped, and the others learn of
    // it before they hear that he left.
    stopSearch(squad, player.get());
    std::erase_if(squad.members, [&](auto& member) { return member.player == player; });
    // Finds the first real player. If he is in front already, the rotation below changes nothing;
    // otherwise he moves there and the others keep their order, so residents A and B with player C
    // become C, A, B.
    const auto next = std::ranges::find(squad.members, 0, [](auto& member) { return member.player->residentId; });
    if (next == squad.members.end()) squad.members.clear();
    else std::rotate(squad.members.begin(), next, next + 1);
}

void Squads::lose(const Ref<Player>& player) {
    std::erase(zone_, player);
    // A player who is still in a battle keeps his place in the squad.
    if (!player->battle) leave(player);
}

// --- Invitations -------------------------------------------------------------------------------------------------

void Squads::enterZone(const Ref<Player>& player) {
    if (!std::ranges::count(zone_, player)) zone_.push_back(player);
}

bool Squads::canBeInvited(const Player& player) const {
    if (squadOf(player) || player.battle || player.room) return false;
    // Residents need not enter the zone as real players must, but their `st` must not be 0.
    if (player.residentId) return infoOf(player)->st != 0;
    return std::ranges::any_of(zone_, [&](auto& one) { return one.get() == &player; });
}

static constexpr int64_t SOON = 2'000; // ms

void Squads::getReady(const Ref<Squad>& squad, const Ref<Player>& resident) {
    // The timer holds the squad and the resident, not the member, since a pointer into `members`
    // could be stale after 2 s. If he has left or is fighting by then, nothing happens.
    EventLoop::current().after(SOON, guarded(this, [this, squad, resident] {
                                   Squad::Member* member = squad->find(*resident);
                                   if (!member || member->fights) return;
                                   member->ready = true;
                                   const Ref<SdPrpBc> news = make<SdPrpBc>();
                                   news->a = idOf(*resident);
                                   news->pp = 1;
                                   tell(*squad, news);
                               }));
}

/// Sends a player the invitation. A resident (one of the server's own players) joins after 2 s, and gets ready another
/// 2 s later.
void Squads::invite(const Ref<Squad>& squad, const Ref<Player>& player, const std::string& by) {
    if (!canBeInvited(*player)) return;
    // A real player only gets the message here and isn't added to the squad; the steps further
    // down are for residents.
    if (!player->residentId) {
        const Ref<InvBTmtBc> invitation = make<InvBTmtBc>();
        invitation->sid = squad->id;
        invitation->nk = by;
        return world_.push(player, invitation);
    }
    EventLoop::current().after(SOON, guarded(this, [this, squad, player] {
                                   const bool isFull = std::ssize(squad->members) >= squad->places();
                                   // Much can change in 2 s. If two residents are invited to one
                                   // free place, the first fills it and the second must stay out.
                                   // An emptied squad would get a resident as leader, and joining
                                   // during a search would end it.
                                   if (squad->members.empty() || isFull || squad->fights() || squad->search ||
                                       !canBeInvited(*player) || !squad->clan->memberOf(player->account))
                                       return;
                                   join(*squad, player);
                                   getReady(squad, player);
                               }));
}

// --- The search --------------------------------------------------------------------------------------------------

static bool withBomb(const Squad& squad) { return squad.size == 2; }

static int32_t anyMap(const Squad& squad) {
    const int32_t mode = withBomb(squad) ? RoomMode::BOMB : RoomMode::TEAM;
    for (const Ref<ModeConfig>& row : RoomConfig::instance().modes.getArray()) {
        if (row->id != mode || row->maps.size() == 0) continue;
        // Picks a map at random: with 5 maps, a draw of 0.7 gives 3.5 and so index 3. The result
        // is 0 if no row of this mode has maps.
        const double place = Random::random() * static_cast<double>(row->maps.size());
        return row->maps.getValueAtIndex(toInt32(std::floor(place)))->id;
    }
    return 0;
}

void Squads::search(const Ref<Squad>& squad) {
    constexpr int64_t patience = 15'000, longest = 30'000; // ms
    // A squad of the same size from another clan that is already searching is taken at once, and
    // this squad then needs no search or timers of its own.
    for (const Ref<Squad>& other : squads_)
        if (other->search && other->size == squad->size && other->clan != squad->clan) return begin(other, squad);
    // Each search has its own number, by which its timers know it. If search 7 is stopped and
    // search 8 follows, the timers of 7 find another number and do nothing.
    const int32_t number = squad->search = ++searches_;
    EventLoop::current().after(longest, guarded(this, [this, squad, number] {
                                   if (squad->search == number) stopSearch(*squad, nullptr, true);
                               }));
    // Without opponents from the server, only another searching squad can end the search with a
    // battle.
    if (!world_.opponents) return;
    EventLoop::current().after(patience, guarded(this, [this, squad, number] {
                                   if (squad->search != number) return;
                                   // If no clan has enough idle residents, the search goes on
                                   // until its time is up.
                                   if (const Ref<Squad> others = opponents(*squad)) begin(squad, others);
                               }));
}

std::vector<Ref<Player>> Squads::idleOf(const Clan& clan) const {
    std::vector<Ref<Player>> idle;
    // Beyond being free for an invitation, a resident must have no team in his `Standing`.
    for (const Ref<ClanMember>& member : clan.members)
        if (Player& player = *member->player; player.residentId && canBeInvited(player) && !Standing::of(player).team)
            idle.push_back(member->player);
    return idle;
}

/// Returns a squad of another clan's idle residents, made for this battle only: no client lists it.
Ref<Squad> Squads::opponents(const Squad& squad) const {
    std::vector<Ref<Squad>> able;
    for (const Ref<Clan>& clan : Clans::of(world_).all()) {
        const std::vector<Ref<Player>> idle = idleOf(*clan);
        // The clan needs at least one idle resident for each member of the searching squad. For
        // two members, a clan with five idle residents supplies its first two.
        if (clan == squad.clan || idle.size() < squad.members.size()) continue;
        const Ref<Squad> others = able.emplace_back(make<Squad>());
        others->clan = clan;
        others->size = squad.size;
        for (size_t i = 0; i < squad.members.size(); ++i) others->members.push_back({idle[i]});
    }
    if (able.empty()) return {};
    // Each suitable clan is represented by one squad, so the draw is among clans, however many
    // residents they have.
    return able[static_cast<size_t>(Random::random() * static_cast<double>(able.size()))];
}

void Squads::stopSearch(Squad& squad, const Player* by, bool inVain) {
    // Clearing the number also disarms the timers of the search. Without a search nothing is sent,
    // so callers need not check first.
    if (!std::exchange(squad.search, 0)) return;
    const Ref<ClSdMtBc> news = make<ClSdMtBc>();
    news->a = inVain;
    tell(squad, news, by);
}

/// Begins a battle. Squads of three fight in team mode, where kills decide; squads of six fight in bomb mode. If one
/// squad has fewer members, idle residents of its clan fill it up.
void Squads::begin(const Ref<Squad>& one, const Ref<Squad>& other) {
    const bool bombs = withBomb(*one);
    const Ref<CreateRoom> settings = make<CreateRoom>();
    settings->mN = bombs ? RoomMode::BOMB : RoomMode::TEAM;
    settings->wR = bombs ? WinRule::ROUNDS : WinRule::KILLS;
    settings->wT = bombs ? 5 : 30;
    settings->tT = 600;
    // Either squad would do, since both are of the same size and only the size decides the mode.
    settings->mid = anyMap(*one);
    const Ref<ClanBattle> occasion = make<ClanBattle>(world_, settings, one, other);
    const Ref<Battle> battle = world_.battles[occasion->id] = newBattle(world_, occasion);
    // For equal numbers it doesn't matter which squad this is, because neither then lacks anyone.
    const Ref<Squad>& most = one->members.size() > other->members.size() ? one : other;
    for (int32_t side = 1; const Ref<Squad>& squad : {one, other}) {
        // Cleared directly instead of through `stopSearch`, so the members get no message that the
        // search ended, and the pending timers lapse.
        squad->search = 0;
        for (Squad::Member& member : squad->members) {
            member.ready = false;
            // If the world provides no opponents, residents in the squad sit the battle out.
            member.fights = world_.opponents || !member.player->residentId;
            if (!member.fights) continue;
            member.player->side = side;
            battle->invite(member.player);
        }
        // Never negative, because `most` has the larger number. With three members against one,
        // the larger squad lacks 0 and the smaller one 2.
        const auto missing = world_.opponents ? std::ssize(most->members) - std::ssize(squad->members) : 0;
        // Takes fewer if the clan has fewer idle residents. These helpers get a side and an
        // invitation to the battle, but don't become members of the squad.
        for (const Ref<Player>& mate : idleOf(*squad->clan) | std::views::take(missing)) {
            mate->side = side;
            battle->invite(mate);
        }
        ++side;
    }
}

} // namespace qm::sample
