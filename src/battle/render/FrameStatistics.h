#pragma once
#include <cstdint>

namespace qm {

/// How well battles run on this machine, counted for the usage statistics.
class FrameStatistics {
public:
    void beginBattle();
    /// Counts a frame of the `Stage`. `waited`: the logic worker was too far behind to get another step.
    void passed(bool waited, int32_t fps);
    void stepped(double deltaTime, int32_t battleType, int32_t viewLevel);

    /// What slows the pictures down: above 0 the logic worker, below 0 the drawing.
    int32_t renderFlag() const { return balance_; }

private:
    void reportBottleneck();
    double passClock_ = 0, slowTime_ = 0; // ms
    int32_t balance_ = 0;
    int32_t stepTime_ = 0, steps_ = 0; // since the last report
};

} // namespace qm
