#pragma once
#include "platform/core/PerWorker.h"

namespace qm {

/// What records that know nothing of the battle ask of it. The battle session of each worker keeps it up to date.
struct CurrentBattle {
    static constexpr int32_t UNKNOWN = -1;
    int32_t battleType = UNKNOWN; // in a room battle the mode's id

    static CurrentBattle& s() { return perWorker<CurrentBattle>(); }
};

} // namespace qm
