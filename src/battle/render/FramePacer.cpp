#include "battle/render/FramePacer.h"

#include "config/ToolConfig.h"
#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/display/tree/Stage.h"
#include "platform/loop/Clock.h"
#include "platform/services/LocalStorage.h"

namespace qm {

namespace {
constexpr double UNIT = 50;                             // ms; steps are measured in this unit
constexpr int32_t SLOWEST_RATE = 20, FASTEST_RATE = 60; // limits of the frame rate that is stored for later battles
} // namespace

void FramePacer::beginBattle(const Ref<ToolConfig>& settings) {
    settings_ = settings;
    uint32_t& usual = QMGameEngine::s().BATTLE_FRAMERATE;
    if (settings && settings->defaultFps >= SLOWEST_RATE && settings->defaultFps <= FASTEST_RATE)
        usual = static_cast<uint32_t>(settings->defaultFps);
    frameRate_ = static_cast<int32_t>(usual);
    stepClock_ = Clock::runtimeMs();
}

void FramePacer::restart() { frameStart_ = 0; }

// --- Steps -------------------------------------------------------------------------------------------------------

/// Normally a step gets the length of one frame at `frameRate_`, so that the battle runs evenly. `deltaPool_` adds up
/// how much longer the steps really took. Once it reaches `mostOwed`, steps that took longer than such a frame get
/// their real length, so that the battle doesn't fall further behind. No step is longer than `longest`.
double FramePacer::getDeltaTime() {
    constexpr double mostOwed = 200, owedAtFirst = 20;
    constexpr int32_t resetAfter = 300;
    constexpr double longest = 1.4; // in units of 50 ms
    const int64_t now = Clock::runtimeMs();
    const auto measured = static_cast<double>(now - stepClock_);
    stepClock_ = now;
    frameRate_ = frameRate_ <= 0 ? 60 : std::max(frameRate_, 15);
    const double nominal = 1000.0 / frameRate_;

    double step = nominal;
    const int64_t late = toInt64(measured) - toInt64(nominal); // whole ms
    if (late == 0 || (late > 0 && deltaPool_ >= mostOwed)) step = measured;
    else deltaPool_ += measured - nominal;

    if (stepsToReset_++ == resetAfter) {
        stepsToReset_ = 0;
        deltaPool_ = owedAtFirst;
    }
    return std::min(step / UNIT, longest);
}

// --- Frame rate --------------------------------------------------------------------------------------------------

bool FramePacer::frameMonitor() {
    constexpr int32_t window = 5000;
    const int64_t now = Clock::runtimeMs();
    if (frameStart_ == 0) {
        windowTime_ = windowFrames_ = smoothTime_ = smoothFrames_ = stableWindows_ = stableFrames_ = 0;
        frameStart_ = now;
        return false;
    }
    const int32_t elapsed = toInt32(static_cast<double>(now - frameStart_));
    frameStart_ = now;
    if (elapsed == 0) return false;
    if (windowTime_ < window) countFrame(elapsed);
    else endWindow();
    return true;
}

void FramePacer::countFrame(int32_t elapsed) {
    constexpr int32_t smooth = 10;
    ++windowFrames_;
    windowTime_ += elapsed;
    smoothTime_ += elapsed;
    if (++smoothFrames_ < smooth) return;
    frameRate_ = toInt32(0.5 + 1000.0 * smooth / smoothTime_);
    smoothFrames_ = smoothTime_ = 0;
    adaptStage(frameRate_);
}

void FramePacer::endWindow() {
    constexpr double muchOwed = 200;
    const Ref<Stage>& stage = QMGameEngine::s()._stage;
    if (stage && stage->pointerLocked) {
        stableFrames_ += windowFrames_;
        ++stableWindows_;
    } else {
        stableFrames_ = stableWindows_ = 0;
    }
    if (stableWindows_ == 10) learnDefaultRate();

    frameRate_ = windowFrames_ / 5;
    if (deltaPool_ > muchOwed) --frameRate_;
    else if (deltaPool_ < -muchOwed) ++frameRate_;
    QMGameEngine::s().BATTLE_FRAMERATE = static_cast<uint32_t>(std::max(frameRate_, 0));
    adaptStage(frameRate_);
    debugLine("----------_frameCnt=" + toText(windowFrames_));
    windowFrames_ = windowTime_ = 0;
}

/// Stores the frame rate measured in 50 seconds of play without a break: the next battle begins with it.
void FramePacer::learnDefaultRate() {
    constexpr int32_t seconds = 50, grid = 5;
    const int32_t rate = std::clamp(stableFrames_ / seconds / grid * grid, SLOWEST_RATE, FASTEST_RATE);
    if (settings_) settings_->defaultFps = rate;
    if (!PreLoader::s().sharedState) return;
    constexpr std::string_view slot = "32"; // key of the frame rate in the stored settings
    try {
        LocalStorage::open("toolCfg_" + QMGameEngine::s().chaPlayer->account)->set(slot, toText(rate));
    } catch (const IoError& fault) { debugLine(fault.what()); } // the rate isn't stored, but holds for this run
}

/// Raises or lowers the frame rate asked of the `Stage`, so that the measured `rate` approaches `STEPS_PER_SECOND`.
void FramePacer::adaptStage(int32_t rate) const {
    if (rate == STEPS_PER_SECOND) return;
    uint32_t& asked = QMGameEngine::s().FAKE_BATTLE_FRAMERATE;
    const double fitting = rate == 0 ? 0 : double(asked) * STEPS_PER_SECOND / rate;
    asked = toUint32(std::clamp(fitting, 40.0, 280.0));
    debugLine("battle passes a second: " + toText(rate));
}

} // namespace qm
