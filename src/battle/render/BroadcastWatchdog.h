#pragma once
#include <array>

namespace qm {

class QMBattleInfoManager;

/// Watches whether the broadcast relays still send the other players' data, and reopens the links to them if they
/// don't.
class BroadcastWatchdog {
public:
    void handleBroadcastSMs(const QMBattleInfoManager& battle); // call it in each frame of the `Stage`

private:
    void countSilence(int silence);
    std::array<bool, 3> counted_{}; // whether this silence was counted at one, two and three seconds
};

} // namespace qm
