/*
 * Turns a channel's number of players into a share of its capacity, a level and a text key.
 */
#pragma once
#include <algorithm>
#include <array>
#include <cstdint>

namespace qm {

/// How full a channel is.
struct Crowd {
    enum Level { empty, normal, crowded, full };
    // In the order of Level, whose value is the index.
    static constexpr std::array texts{"channel_empty", "channel_normal", "channel_crowd", "channel_full"};
    static constexpr double FULL = 241; // players

    double share; // 0 to 1
    Level level;

    static constexpr Crowd of(int32_t players) {
        const double share = std::clamp(players / FULL, 0.0, 1.0);
        // 170 players give 170 / 241 = 0.705, so crowded.
        return {share, share > 0.99 ? full : share > 0.7 ? crowded : share > 0.3 ? normal : empty};
    }
    const char* text() const { return texts[level]; }
};

} // namespace qm
