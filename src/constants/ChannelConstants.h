#pragma once
#include <cstdint>
#include <string>

namespace qm {

/// How full a channel is by its players, and what it is called.
struct ChannelConstants {
    static constexpr int32_t FREE_FLOOR = 0, FREE_CEIL = 80;
    static constexpr int32_t NORMAL_FLOOR = 81, NORMAL_CEIL = 160;
    static constexpr int32_t CROWD_FLOOR = 161, CROWD_CEIL = 240;
    static constexpr int32_t FULL_FLOOR = 241, FULL_CEIL = 400;
    static constexpr int32_t FRESHER_LEVEL = 10; // a new player's

    static std::string getChannelName(int32_t index); // 1 is the new players'
};

} // namespace qm
