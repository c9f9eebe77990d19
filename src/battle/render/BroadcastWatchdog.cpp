/*
 * Watches how long the battle's relays have been silent and, after 15 seconds in which something
 * should have been heard, closes their connections and opens them again. The time of the last
 * receipt lives in the session and is moved from here too, while `counted_` remembers which steps
 * of the present silence were reported.
 */
#include "battle/render/BroadcastWatchdog.h"

#include "battle/render/manager/QMBattleInfoManager.h"
#include "hub/QMGameEngine.h"
#include "platform/loop/Clock.h"
#include "platform/loop/Timer.h"
#include "zgamenet/statistics/Code.h"
#include "zgamenet/statistics/RuntimeDataCollector.h"
#include "zgamenet/zgame/ZGameSession.h"
#include "zgamenet/ZNetManager.h"

namespace qm {

void BroadcastWatchdog::handleBroadcastSMs(const QMBattleInfoManager& battle) {
    constexpr int32_t lost = 15'000;
    ZNetManager& net = ZNetManager::instance();
    const Ref<ZGameSession>& session = net.gameSession();
    if (battle.isOffline() || !session) return;

    const int32_t now = toInt32(double(Clock::runtimeMs()));
    const int32_t silence = now - session->lastReceiveBcTime;
    const bool expected = session->othersNum() > 0 && battle.getAliveNetPlayersNum() > 0 &&
                          (net.getTransZNetInitComplete() || !net.getTransZNetIniting());
    if (expected) countSilence(silence);
    if (silence < lost) return;
    // Moved even when nothing was expected, so that the next attempt comes at least 15 seconds
    // later and not on the next call.
    session->lastReceiveBcTime = now;
    if (!expected) return;
    net.closeBattleBroadcastSMs();
    net.reconnectBattleBroadcastSMs();
    if (const Ref<Timer>& expiry = session->joinBCExpireTimer()) expiry->reset();
}

/// Reports to the statistics that the relays have sent nothing for more than one, two or three seconds. Each of the
/// three is reported once in a silence.
void BroadcastWatchdog::countSilence(int silence) {
    constexpr int second = 1000;
    // Longest step first, one step a call: at 2500 ms the first call counts the two-second step,
    // the next the one-second step, and later ones nothing.
    for (size_t i = counted_.size(); i-- > 0;)
        if (silence > second * static_cast<int>(i + 1) && !counted_[i]) {
            RuntimeDataCollector::count(Code::TRANS_UNRECEIVE[i], QMGameEngine::getDay());
            counted_[i] = true;
            return;
        }
    if (silence < second) counted_ = {};
}

} // namespace qm
