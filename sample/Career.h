#pragma once
#include "sample/Periods.h"

namespace qm {
struct Achi;
struct BattleRecord;
struct PlayerBattleResult;
} // namespace qm

namespace qm::sample {

struct Fought;

/// A player's latest battles, achievements, and statistics for the rankings.
struct Career : Object {
    static Career& of(Player& player); // created on first use, with a made-up battle history unless the player is new

    List<Ref<BattleRecord>> battles = List<Ref<BattleRecord>>::of(); // the latest thirty, newest first
    void record(int32_t kind, const PlayerBattleResult& result, bool won);

    // --- Achievements; once reached they are kept ----------------------------------------------------------------
    void fought(const Fought& battle);                                // adds the battle to the counters below
    List<Ref<Achi>> achievements(World& world, Player& player) const; // all, with progress
    /// Adds up the player's achievement points, and tells him of newly reached achievements.
    void count(World& world, const Ref<Player>& player);

    // --- Rankings ------------------------------------------------------------------------------------------------
    Periods periods;
    static Periods::Figures figures(const LoginRe& data); // ranked statistics, in the order of the rankings' ids
    /// Announces to everybody a level or ladder level that the player has reached since the last call.
    void tellLevels(World& world, Player& player);
    LASTS(battles, reached_, counted_, defused_, exploded_, survived_, withFriend_, periods)

private:
    std::set<int32_t> reached_;
    bool counted_ = false;                                    // whether `count` has run; its first run sends no news
    int32_t defused_ = 0, exploded_ = 0;                      // bombs
    int32_t survived_ = 0;                                    // infection battles that he ended as a human
    int32_t withFriend_ = 0;                                  // battles on the side of a friend
    int32_t level_ = 0, ladderPoints_ = -1, ladderLevel_ = 0; // as of the last `tellLevels`
};

} // namespace qm::sample
