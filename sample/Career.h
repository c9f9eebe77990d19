#pragma once
#include "sample/World.h"

namespace qm {
struct Achi;
struct BattleRecord;
struct PlayerBattleResult;
} // namespace qm

namespace qm::sample {

/// What a player's battles leave behind.
struct Career : Object {
    static Career& of(Player& player); // who isn't new has fought before

    List<Ref<BattleRecord>> battles = List<Ref<BattleRecord>>::of(); // the last ones, the newest first
    void record(int32_t kind, const PlayerBattleResult& result, bool won);

    static List<Ref<Achi>> achievements(const LoginRe& data); // with how far he is
    /// Adds up the points of those that he has reached, and tells him which are new.
    void count(const World& world, const Ref<Player>& player);
    LASTS(battles, reached_, counted_)

private:
    std::set<int32_t> reached_;
    bool counted_ = false; // before
};

} // namespace qm::sample
