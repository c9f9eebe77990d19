#pragma once
#include <array>

namespace qm {

class QMBattleInfoManager;

/// Watches whether the other players are still heard, and opens the links to the broadcast relays anew when they aren't.
class BroadcastWatchdog {
public:
    void handleBroadcastSMs(const QMBattleInfoManager& battle); // once a pass

private:
    void countSilence(int silence);
    std::array<bool, 3> counted_{}; // one, two and three seconds of this silence
};

} // namespace qm
