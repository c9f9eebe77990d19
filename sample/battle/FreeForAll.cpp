/*
 * Runs a battle in which each player is every other player's foe, and kills alone decide who has
 * won. Health packs live in `packs_`: `dropPack` adds them, and `takePack` or a timer removes
 * them. Whichever of the two erases the id first also tells the clients, so a pack can't heal
 * twice or be reported gone twice.
 */
#include "sample/battle/FreeForAll.h"

#include "config/MapConfig.h"
#include "mvc/vo/room/RoomMode.h"
#include "platform/core/Numbers.h"
#include "sample/battle/ResidentFighters.h"
#include "zgamenet/logicServerData/BattleObjects.h"
#include "zgamenet/logicServerData/Hall.h"

#include <algorithm>

namespace qm::sample {

/// A random place, far from all living players and out of their sight.
Vector3 FreeForAll::bornPlace(const Fighter& fighter) const {
    constexpr double far = 1200;
    constexpr int32_t tries = 60;
    // Remains the answer if each place tried below is in somebody's sight or offers no room.
    Vector3 best = Battle::bornPlace(fighter);
    double most = 0;
    // Room is capped at `far`, so the first unseen place with that much ends the search. If unseen
    // places offer 500, 300 and 1400, the first is kept, the second skipped, and the third counts
    // as 1200 and is final.
    for (int32_t i = 0; i < tries && most < far; ++i) {
        const Vector3 place = terrain().somewhere();
        const double room = std::min(far, roomAt(place, fighter));
        if (room <= most || isSeen(place, fighter)) continue;
        best = place, most = room;
    }
    return best;
}

/// Shows a new player the health packs on the ground.
void FreeForAll::begun(Fighter& fighter) {
    BloodSync lying;
    for (const auto& [id, place] : packs_) {
        const Ref<Blood> pack = make<Blood>();
        pack->id = id;
        pack->x = toInt32(place.x), pack->y = toInt32(place.y), pack->z = toInt32(place.z);
        lying.bloods.push(pack);
    }
    lying.len = lying.bloods.size();
    if (lying.len > 0) fighter.hear(lying.encode());
    Battle::begun(fighter);
}

/// Whether another living player could see `place`.
bool FreeForAll::isSeen(const Vector3& place, const Fighter& fighter) const {
    return std::ranges::any_of(fighters_, [&](const Ref<Fighter>& other) {
        return other.get() != &fighter && other->playing && other->hp > 0 && terrain().isFree(placeOf(*other), place);
    });
}

int32_t FreeForAll::best() const {
    int32_t most = 0;
    for (const Ref<Fighter>& fighter : fighters_) most = std::max(most, fighter->kills);
    return most;
}

bool FreeForAll::isWon() const { return settings_->wR == WinRule::KILLS && best() >= settings_->wT; }
// Without the test for 0, everybody would win a battle without kills, because `best` is 0 then.
// Players who share the highest number of kills all win.
bool FreeForAll::hasWon(const Fighter& fighter) const { return fighter.kills > 0 && fighter.kills == best(); }

void FreeForAll::killed(Fighter& dead, const Ref<Fighter>& killer) {
    Battle::killed(dead, killer);
    // Only residents leave their pack from here. For other players, `dropPack` must be called from
    // outside.
    if (dead.player->residentId) dropPack(dead.player, dead.place);
}

/// Leaves a health pack where a player has just died. It vanishes after a while.
void FreeForAll::dropPack(const Ref<Player>& player, const Vector3& place) {
    constexpr double lasts = 30; // seconds
    const Ref<Fighter> fighter = fighterOf(player);
    // A pack is accepted only while the player is dead, so the base class must have left his
    // health at 0 or below when `killed` gets here.
    if (!fighter || !fighter->playing || fighter->hp > 0) return;
    DiscardBloodRe news;
    news.id = newId();
    news.x = place.x, news.y = place.y, news.z = place.z;
    packs_[news.id] = place;
    tell(news.encode());
    // The timer isn't cancelled when somebody takes the pack. It then finds nothing to erase and
    // stays silent. The id is captured by value, because `news` is gone by then.
    after(lasts, [this, id = news.id] {
        if (packs_.erase(id) == 0) return;
        PickUpBloodRe gone; // names no player: clients just remove the pack
        gone.id = id;
        tell(gone.encode());
    });
}

void FreeForAll::takePack(const Ref<Player>& player, int32_t packId) {
    constexpr int32_t heals = 30;
    const Ref<Fighter> fighter = fighterOf(player);
    // The erasure must be the last test, or a dead player's request would use up the pack. If two
    // players ask for the same pack, the second erases nothing and gets no health.
    if (!fighter || fighter->hp <= 0 || packs_.erase(packId) == 0) return;
    // With a full health of 100, a player with 85 gets 100 and not 115.
    fighter->hp = std::min(fighter->fullHp, fighter->hp + heals);
    PickUpBloodRe news;
    news.bId = fighter->bid();
    news.id = packId;
    news.hp = fighter->hp;
    tell(news.encode());
}

/// Sends a wounded resident (one of the server's bots) to a health pack nearby.
std::optional<Errand> FreeForAll::errandOf(Fighter& fighter) {
    constexpr double near = 150;
    const auto isNear = [&](const auto& pack) { return (pack.second - fighter.place).length() < near; };
    // Finds the pack with the lowest id within reach, which needn't be the nearest one.
    const auto pack = std::ranges::find_if(packs_, isNear);
    if (fighter.hp >= fighter.fullHp || pack == packs_.end()) return {};
    // Keeps the id and not the iterator, because the pack may be gone before the bot is done.
    // `takePack` then ignores the call.
    return Errand{.place = pack->second,
                  .reach = near,
                  .done = [this, player = fighter.player, id = pack->first] { takePack(player, id); },
                  .isUrgent = true};
}

} // namespace qm::sample
