#pragma once
#include <cstdint>

namespace qm {

/// The competition in progress, and the states of its result screen.
struct RaceStateContants {
    static constexpr uint32_t RACE_STATE_RESULT = 0;
    static constexpr uint32_t RACE_STATE_SELECT = 1;
    static constexpr uint32_t RACE_STATE_WAIT = 2;

    static int32_t cID();
    static void setCID(int32_t id); // 0 is ignored: the last one stays
};

} // namespace qm
