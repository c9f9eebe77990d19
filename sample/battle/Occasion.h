#pragma once
#include "sample/World.h"

namespace qm {
struct BattleOver;
struct LdBgnRe;
struct LdBgnReI;
} // namespace qm

namespace qm::sample {

struct Fighter;

/// What a battle is fought for: a room, the ladder and so on.
class Occasion : public Object {
public:
    Occasion(int32_t id, int32_t kind, const Ref<CreateRoom>& settings) : id(id), kind(kind), settings(settings) {}

    const int32_t id;   // the battle's
    const int32_t kind; // of `BattleRecord`
    const Ref<CreateRoom> settings;
    int32_t rebirth = 3; // seconds that the dead wait

    /// The player's client is to come to the battle's relay by this entry. `again`: he has been there already.
    virtual void call(const Ref<Player>& player, int32_t entry, bool again) = 0;
    virtual void begin(LdBgnRe&) const {}                                 // what his client hears there
    virtual void describe(const Fighter&, LdBgnReI&) const {}             // to the others, too
    virtual void left(const Fighter&) {}                                  // before its end
    virtual bool changesSides() { return false; }                         // once in a battle of rounds, now
    virtual void settle(BattleOver&, const std::vector<Ref<Fighter>>&) {} // the results
    virtual void ended() {}
    virtual bool keepsPlaces() const { return false; }                               // of those whose links break
    virtual bool isDecided(const std::vector<Ref<Fighter>>&) const { return false; } // by those who left
};

} // namespace qm::sample
