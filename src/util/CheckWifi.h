#pragma once

namespace qm {

/// Whether large downloads may start without asking the player. A desktop is never on a metered phone network.
struct CheckWifi {
    static bool checkWifi() { return true; }
};

} // namespace qm
