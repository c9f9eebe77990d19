#pragma once
#include "platform/core/Ref.h"

#include <cstdint>

namespace qm {

class ToolConfig;

/// Keeps a battle at 27 steps of the logic worker a second: measures the frame rate of the `Stage`, asks for a higher
/// or lower one, and says how long each step is.
class FramePacer {
public:
    static constexpr int32_t STEPS_PER_SECOND = 27;

    void beginBattle(const Ref<ToolConfig>& settings);
    void restart(); // call it before a battle's first frame

    /// The length of the step that begins now, in units of 50 ms.
    double getDeltaTime();
    /// Measures and corrects the frame rate. Call it in each frame of the `Stage`. False if there is nothing to
    /// measure: in a battle's first frame, and when no time has passed since the last one.
    bool frameMonitor();

    int32_t frameRate() const { return frameRate_; } // as measured
    double deltaPool() const { return deltaPool_; }  // ms by which the steps lag behind real time

private:
    void countFrame(int32_t elapsed);
    void endWindow();
    void learnDefaultRate();
    void adaptStage(int32_t rate) const;

    Ref<ToolConfig> settings_;
    int32_t frameRate_ = 30;

    // --- Steps ---------------------------------------------------------------------------------------------------
    int64_t stepClock_ = 0;
    double deltaPool_ = 20;
    int32_t stepsToReset_ = 0;

    // --- Frame rate, measured over periods of five seconds and corrected every ten frames ------------------------
    int64_t frameStart_ = 0;
    int32_t windowTime_ = 0, windowFrames_ = 0, smoothTime_ = 0, smoothFrames_ = 0;
    /// How many five-second periods in a row ended with the pointer locked, and how many frames they had. A locked
    /// pointer means that the player is playing.
    int32_t stableWindows_ = -1, stableFrames_ = 0;
};

} // namespace qm
