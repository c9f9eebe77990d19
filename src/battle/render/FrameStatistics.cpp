/*
 * Measures how long battles run at a low frame rate and whether the logic worker or the drawing is
 * to blame, and reports both to the usage statistics. `passed()` goes by the real clock for each
 * frame of the `Stage`, while `stepped()` adds up the step lengths it is given; the two share no
 * state. `beginBattle()` has to come before the first `passed()`, since it sets the clock from
 * which that frame is measured.
 */
#include "battle/render/FrameStatistics.h"

#include "battle/render/manager/QMBattleInfoManager.h"
#include "battle/render/QMRenderThread.h"
#include "hub/QMGameEngine.h"
#include "platform/loop/Clock.h"
#include "platform/services/Random.h"
#include "zgamenet/statistics/Code.h"
#include "zgamenet/statistics/RuntimeDataCollector.h"

namespace qm {

static constexpr double REPORT_AFTER = 300'000; // total time at a low frame rate that leads to a report, in ms

void FrameStatistics::beginBattle() {
    passClock_ = static_cast<double>(Clock::runtimeMs());
    // 300,000 - 60,000 = 240,000 ms are taken as already used up, so a little over 60 seconds of
    // slow frames lead to the first report.
    slowTime_ = REPORT_AFTER - 60'000; // the first report comes sooner
}

void FrameStatistics::passed(bool waited, int32_t fps) {
    constexpr int32_t slow = 50;
    const auto now = static_cast<double>(Clock::runtimeMs());
    // The clock moves on in fast frames too, before the return below. Otherwise the next slow
    // frame would be charged with their time.
    const double time = now - std::exchange(passClock_, now);
    if (fps > slow) return;
    slowTime_ += time;
    // The balance is even when one slow frame in six waited: 10 that waited and 50 that didn't
    // give 50 - 50 = 0.
    balance_ += waited ? 5 : -1;
    if (slowTime_ > REPORT_AFTER) reportBottleneck();
}

void FrameStatistics::reportBottleneck() {
    // An even balance is put down to the logic worker.
    const bool logic = balance_ >= 0;
    RuntimeDataCollector::count(logic ? Code::CPU_BOTTLENECT : Code::GPU_BOTTLENECT, QMGameEngine::getDay());
    debugLine((logic ? "Bottlenect: CPU Worker2." : "Bottlenect: GPU Worker1.") + toText(balance_));
    slowTime_ = 0;
    balance_ = 0;
}

void FrameStatistics::stepped(double deltaTime, int32_t battleType, int32_t viewLevel) {
    constexpr int32_t reportAfter = 120'000;
    stepTime_ += QMRenderThread::deltaMilisecond(deltaTime);
    ++steps_;
    if (stepTime_ <= reportAfter) return;

    // 3,300 steps in 121,000 ms give 27.27, which is reported as 27.
    const int32_t rate = toInt32(steps_ * 1000.0 / stepTime_);
    stepTime_ = steps_ = 0;
    const std::string key = QMGameEngine::s().innerSID + "." + QMGameEngine::getDay();
    const bool train = battleType == QMBattleInfoManager::BATTLE_TRAIN;
    // A random sample of the reports is enough.
    if (Random::random() > 0.7)
        RuntimeDataCollector::count(
            Code::inBucket(train ? Code::TRAIN_FRAME_RATE : Code::BATTLE_FRAME_RATE, {24, 29}, rate), key);
    // The view level is reported far more rarely, about once in a hundred times. It serves as an
    // index, hence the check of its range.
    if (Random::random() > 0.99 && viewLevel >= 0 && static_cast<size_t>(viewLevel) < Code::VIEW_LEVEL.size())
        RuntimeDataCollector::count(Code::VIEW_LEVEL[static_cast<size_t>(viewLevel)], key);
}

} // namespace qm
