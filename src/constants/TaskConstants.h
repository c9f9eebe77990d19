#pragma once
#include <cstdint>

namespace qm {

/// The kinds of tasks.
struct TaskConstants {
    static constexpr int32_t TYPE_ZHUXIAN = 1, TYPE_FIGHT = 2, TYPE_ACT = 4, TYPE_ZXSC = 5, TYPE_RANK = 6,
                             TYPE_LADDER_SCORE = 7, TYPE_LADDER = 8;
};

struct TaskStatus {
    static constexpr int32_t DOING = 1, FINISHED = 2, GETED = 3; // GETED: the reward too
};

/// The kinds of leaderboards: spans of time, and what is ranked.
struct TopTypeConstants {
    static constexpr int32_t ALL = 1, MONTH = 2, WEEK = 3, DAY = 4;
    static constexpr int32_t EXP = 5, ACHI = 6, RECORD = 7, KILL = 8, GOLD = 9, INTEGRAL = 10;
};

} // namespace qm
