// Synchronises the clock of `QMGameEngine` with the server. `hub/QMGameEngine.cpp` reads the clock.
#include "battle/protocol/QMThreadProxy.h"
#include "battle/render/QMRenderThread.h"
#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "platform/loop/Clock.h"
#include "platform/services/Random.h"
#include "zgamenet/logicServerData/Login.h"
#include "zgamenet/logicServerData/Root.h"
#include "zgamenet/statistics/Code.h"
#include "zgamenet/statistics/RuntimeDataCollector.h"
#include "zgamenet/ZNetManager.h"

namespace qm {

namespace {

constexpr int32_t REQUEST_EVERY_MS = 10'000, FRESH_MS = 5000, LONGEST_RTT = 2000;

int32_t runtimeMs() { return toInt32(double(Clock::runtimeMs())); }
void forgetBattleTime() { QMThreadProxy::instance().renderThread()->resetAdjustTimeSum(); }
/// Called when the server's answer is outdated or took too long, and so can't set the clock. Instead, the battle time
/// since the last answer is added to the clock, and then counted from 0 again.
void carryBattleTimeOver() {
    QMGameEngine::Statics& clock = QMGameEngine::s();
    if (clock.adjustTimeSum >= 0) clock.timeAccum += clock.adjustTimeSum;
    forgetBattleTime();
}

void countRtt(int32_t rtt) {
    constexpr double leftOut = 0.97; // share of answers that are not counted: a sample is enough
    if (!QMGameEngine::s().isStageActive || Random::random() <= leftOut) return;
    RuntimeDataCollector::count(Code::inBucket(Code::RTT_BETWEEN_CLIENT_TO_SERVER, {100, 200, 300, 500, 1000}, rtt),
                                PreLoader::s().InnerSID + "." + QMGameEngine::getDay());
}

void synchronise(double serverTime) {
    QMGameEngine::Statics& clock = QMGameEngine::s();
    clock.serverTime = serverTime;
    clock.difBetweenCS = double(Clock::wallMs()) - serverTime;
    clock.lastReqTimeLocalTime = runtimeMs();
    clock.timeAccum = 0;
    forgetBattleTime();
    QMThreadProxy::instance().renderThread()->sendServerTimeToLogic(clock.lastReqTimeLocalTime, serverTime,
                                                                    clock.rttToServer);
}

} // namespace

void QMGameEngine::initTimer() {
    disposeTimer();
    s().clockTimer = make<Timer>(REQUEST_EVERY_MS);
    s().clockTimer->addEventListener(Timer::TIMER, [] { reqServerTime(); });
    s().clockTimer->start();
}

void QMGameEngine::disposeTimer() {
    if (s().clockTimer) s().clockTimer->stop();
    s().clockTimer = {};
}

bool QMGameEngine::reqServerTime() {
    const int32_t last = s().lastReqTimeLocalTime;
    if (last != 0 && runtimeMs() - last < FRESH_MS) return false;
    if (!ZNetManager::instance().checkCurZNetLogicConnection()) return false;
    ZNetManager::instance().notifyServer(ServerTime::serverletName);
    s().sendTime = runtimeMs();
    s().isSendRtt = true;
    return true;
}

void QMGameEngine::handleServerTime(const Value& message) {
    if (message.is<GMNl>() && message.as<GMNl>()->ial) closeAccount();
    if (!message.is<ServerTime>()) return;
    ZNetManager::s().ServerMsgStackInfo = "ServerTime";
    Statics& clock = s();
    clock.heardAt = runtimeMs();
    const bool asked = std::exchange(clock.isSendRtt, false);
    const double time = message.as<ServerTime>()->time;
    if (!(time > clock.serverTime)) return carryBattleTimeOver();

    // A time that the server sends unasked has no round trip to measure: the one measured before counts, if there is
    // any.
    const int32_t rtt = asked || clock.rttToServer < 0 ? runtimeMs() - clock.sendTime : clock.rttToServer;
    clock.rttToServer = rtt;
    debugLine("!!!!RTT between client and Server is : " + toText(rtt));
    countRtt(rtt);
    if (rtt > LONGEST_RTT) return carryBattleTimeOver();
    clock.lastRtt = rtt;
    synchronise(time + rtt * 0.5);
}

void QMGameEngine::setServerTime(double time) {
    debugLine("server time: " + toText(time));
    synchronise(time + (s().rttToServer > 0 ? s().rttToServer * 0.5 : 0));
}

} // namespace qm
