#pragma once
#include <cstdint>

namespace qm {

/// When king weapons, which only the best of a ladder season may buy, are sold: for some days after that season.
struct KingWindow {
    enum State { OVER, BEFORE, OPEN };
    State state = OVER;
    int32_t days = 0; // until the sale opens or, once it is open, closes

    /// The state for the player's season at the server time that was last received.
    static KingWindow now();
};

} // namespace qm
