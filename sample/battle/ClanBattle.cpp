/*
 * Links a battle to the two squads that fight it. The constructor copies the names and the runs of
 * wins, so what `call` shows doesn't change with the squads later. While the battle runs, `left`
 * clears a leaver's mark in his squad and remembers his side, which `settle` needs if only bots
 * remain. `settle` then fixes the winner and reports the fight to both clans, and `ended` frees
 * the members for their next battle.
 */
#include "sample/battle/ClanBattle.h"

#include "platform/core/Numbers.h"
#include "sample/battle/Battle.h"
#include "sample/Squads.h"
#include "zgamenet/logicServerData/Battle.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Player.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/logicServerData/Squad.h"

#include <algorithm>

namespace qm::sample {

// Both squads need at least one member, because the first member's name is kept as the captain's.
ClanBattle::ClanBattle(World& world, const Ref<CreateRoom>& settings, const Ref<Squad>& first, const Ref<Squad>& second)
    : Occasion(world.newId(), BattleRecord::Team, settings),
      world_(world),
      sides_{{first, first->clan->name, first->members.front().player->data->n, first->run},
             {second, second->clan->name, second->members.front().player->data->n, second->run}} {}

void ClanBattle::call(const Ref<Player>& player, int32_t entry, bool again) {
    constexpr int32_t firstRelay = 0, home = 1;
    const Ref<JnBTBI> notice = make<JnBTBI>();
    notice->x = firstRelay;
    notice->a = entry;
    notice->d = again;
    notice->s1StId = notice->s2StId = home;
    notice->s1TN = sides_[0].clan, notice->s2TN = sides_[1].clan;
    notice->s1lc = sides_[0].run, notice->s2lc = sides_[1].run;
    world_.push(player, notice);
}

/// Tells the player's squad that he has left the battle. If he is offline, also removes him from the squad.
void ClanBattle::left(const Fighter& fighter) {
    // Comes before the early return, because `settle` needs the side even if the player has no
    // squad any more.
    lastLeft_ = fighter.side;
    const Ref<Player>& player = fighter.player;
    const Ref<Squad> squad = Squads::of(world_).squadOf(*player);
    if (!squad) return;
    squad->find(*player)->fights = false;
    const Ref<SQtBtl> news = make<SQtBtl>();
    news->a = make<UserID>();
    news->a->aid = player->account;
    Squads::of(world_).tell(*squad, news, player.get());
    if (player->links.empty()) Squads::of(world_).leave(player);
}

// An empty list counts as decided, too: `all_of` is then true and never reads `front()`.
bool ClanBattle::isDecided(const std::vector<Ref<Fighter>>& fighters) const {
    return std::ranges::all_of(fighters, [&](auto& one) { return one->side == fighters.front()->side; });
}

/// If only residents (the server's bots) are left, the side of the real player who left last has lost. If nobody is
/// playing at the end, the battle doesn't count for the clans.
void ClanBattle::settle(BattleOver& over, const std::vector<Ref<Fighter>>& fighters) {
    const bool isDeserted = std::ranges::all_of(fighters, [](auto& one) { return one->player->residentId != 0; });
    if (isDeserted) over.wwin = toText(3 - lastLeft_);
    else if (isDecided(fighters)) over.wwin = toText(fighters.front()->side);
    // Has to come before the loop, or a battle without results would still change the squads'
    // runs.
    if (over.pbrs.empty()) return;
    for (const int32_t side : {1, 2}) {
        // Sides count from 1 and indexes from 0: side 1 gets `sides_[0]` as its own and
        // `sides_[1]` as the other, side 2 the reverse.
        const Side &own = sides_[side - 1], &other = sides_[2 - side];
        Clans::Fight fight{own.squad->size, toInt32(over.wwin) == side, other.clan, own.captain, other.captain, {}};
        for (const Ref<Fighter>& fighter : fighters)
            if (fighter->side == side && fighter->playing) fight.squad.push_back(fighter->player);
        // A win turns a run of 3 into 4, anything else sets it to 0. If `wwin` names neither side,
        // both squads lose their run.
        own.squad->run = fight.won ? own.squad->run + 1 : 0;
        Clans::of(world_).fought(*own.squad->clan, fight);
    }
}

void ClanBattle::ended() {
    // Walks over a copy of the members, so that `getReady` and `leave` may change the squad's own
    // list meanwhile. That is also why each member is looked up again below.
    for (const Side& side : sides_)
        for (const Squad::Member& member : std::vector(side.squad->members)) {
            if (Squad::Member* own = side.squad->find(*member.player)) own->fights = false;
            // Residents are tested first, so that one without links is made ready again and not
            // removed like an offline player.
            if (member.player->residentId) Squads::of(world_).getReady(side.squad, member.player);
            else if (member.player->links.empty()) Squads::of(world_).leave(member.player);
        }
}

} // namespace qm::sample
