#pragma once
#include "sample/World.h"

namespace qm {
struct BattleOver;
struct LdBgnRe;
struct LdBgnReI;
} // namespace qm

namespace qm::sample {

struct Fighter;

/// What a battle is part of: a room, the ladder and so on. Calls the players to the battle, and takes its result.
class Occasion : public Object {
public:
    Occasion(int32_t id, int32_t kind, const Ref<CreateRoom>& settings) : id(id), kind(kind), settings(settings) {}

    const int32_t id;   // id of the battle
    const int32_t kind; // ladder, competition and so on: a constant of `BattleRecord`
    const Ref<CreateRoom> settings;
    int32_t rebirth = 3; // seconds until the dead respawn

    /// Asks the player's client to connect to the battle and to identify itself there by the code `entry`. `again`: the
    /// player returns after a disconnection.
    virtual void call(const Ref<Player>& player, int32_t entry, bool again) = 0;
    virtual void begin(LdBgnRe&) const {}                     // completes the start message
    virtual void describe(const Fighter&, LdBgnReI&) const {} // completes a player's description
    virtual void left(const Fighter&) {}                      // a player has left before the end
    virtual bool changesSides() { return false; }             // called before a swap of sides; false prevents it
    virtual void settle(BattleOver&, const std::vector<Ref<Fighter>>&) {} // completes the result
    virtual void ended() {}
    virtual bool keepsPlaces() const { return false; } // whether disconnected players may return
    virtual bool isDecided(const std::vector<Ref<Fighter>>&) const { return false; } // whether only one side is left
};

} // namespace qm::sample
