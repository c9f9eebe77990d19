#pragma once
#include <cstdint>
#include <map>
#include <string>
#include <vector>

class Xml;

namespace qm {

/// A level, with what follows from experience and level.
struct LevelInfo {
    int32_t key = 0;   // the level
    int32_t upExp = 0; // the total experience at which it ends

    static int32_t getLevelFromExp(int32_t exp);
    /// Ranks group the levels; "r_lb" and the like name their icons.
    static std::string getRank(int32_t level);
    static std::string getRankFromExp(int32_t exp) { return getRank(getLevelFromExp(exp)); }
    static std::string getRankName(int32_t level); // as shown to the player
};

/// The level table. Its row 0 ends where level 1 begins.
struct LevelConfig {
    struct Statics {
        std::map<int32_t, LevelInfo> config;
    };
    static Statics& s();
    static void fill(const Xml& file);

    static std::vector<LevelInfo> levels(); // ascending
    /// The total experience at which a level ends, and the next begins; 0 for an unknown one.
    static int32_t upExp(int32_t level);
};

} // namespace qm
