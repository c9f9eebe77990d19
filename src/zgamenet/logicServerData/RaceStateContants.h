#pragma once
#include "platform/core/PerWorker.h"

#include <cstdint>

namespace qm {

/// The competition in progress, and the states of its result screen. There is nothing to construct.
struct RaceStateContants {
    RaceStateContants();

    static constexpr uint32_t RACE_STATE_RESULT = 0;
    static constexpr uint32_t RACE_STATE_SELECT = 1;
    static constexpr uint32_t RACE_STATE_WAIT = 2;
    static constexpr bool Race_Open_State = true;

    struct Statics {
        int32_t cID = 0;
        double leftTime = 0; // free for whoever counts
    };
    static Statics& s() { return perWorker<Statics>(); }

    static int32_t cID() { return s().cID; }
    static void setCID(int32_t id); // 0 is ignored: the last one stays
};

} // namespace qm
