#pragma once
#include <array>

namespace qm {

class QMBattleInfoManager;

/// Watches whether the other players are still heard, and reopens the links to the broadcast relays when they aren't.
class BroadcastWatchdog {
public:
    void handleBroadcastSMs(const QMBattleInfoManager& battle); // call it in each stage frame

private:
    void countSilence(int silence);
    std::array<bool, 3> counted_{}; // whether this silence was counted at one, two and three seconds
};

} // namespace qm
