#pragma once
#include "sample/Periods.h"

namespace qm {
struct Achi;
struct BattleRecord;
struct PlayerBattleResult;
} // namespace qm

namespace qm::sample {

struct Fought;

/// What a player's battles leave behind, and how far he has come.
struct Career : Object {
    static Career& of(Player& player); // who isn't new has fought before

    List<Ref<BattleRecord>> battles = List<Ref<BattleRecord>>::of(); // the last ones, the newest first
    void record(int32_t kind, const PlayerBattleResult& result, bool won);

    // --- Achievements: what was reached stays reached ------------------------------------------------------------
    void fought(const Fought& battle);                                // counts what no other statistics hold
    List<Ref<Achi>> achievements(World& world, Player& player) const; // with their progress
    /// Adds up the points of those that he has reached, and tells him which are new.
    void count(World& world, const Ref<Player>& player);

    // --- Rankings ------------------------------------------------------------------------------------------------
    Periods periods;
    static Periods::Figures figures(const LoginRe& data); // in the order of the rankings' table
    /// Announces a new level, or one of the ladder, reached since the last call.
    void tellLevels(World& world, Player& player);
    LASTS(battles, reached_, counted_, defused_, exploded_, survived_, withFriend_, periods)

private:
    std::set<int32_t> reached_;
    bool counted_ = false;                                    // before
    int32_t defused_ = 0, exploded_ = 0;                      // bombs
    int32_t survived_ = 0;                                    // infections, as a human
    int32_t withFriend_ = 0;                                  // battles
    int32_t level_ = 0, ladderPoints_ = -1, ladderLevel_ = 0; // last announced
};

} // namespace qm::sample
