/*
 * Turns each `GMDW` message from the server into delayed reports back to it. The constructor
 * starts listening only in two editions; in others the model stays idle. `onMessage` compares the
 * server's time with two spans, and the stages and the event are handled independently, so one
 * message can schedule reports for both.
 */
#include "mvc/models/activity/TimerActivityProxy.h"

#include "hub/PreLoader.h"
#include "hub/QMGameEngine.h"
#include "mvc/models/ServerReply.h"
#include "platform/loop/EventLoop.h"
#include "platform/services/Calendar.h"
#include "util/DateUtil.h"
#include "zgamenet/logicServerData/Activity.h"

namespace qm {

namespace {

constexpr double MINUTE = 60'000;
constexpr int32_t EVENT_BEGINS = 0, STAGE_DONE = 1;

// Both ends are excluded.
struct Span {
    double from, to;
    bool holds(double moment) const { return from < moment && moment < to; }
};
Span activity() { return {Calendar::fromLocal(2013, 8, 29), Calendar::fromLocal(2013, 9, 30)}; }
Span event() { return {Calendar::fromLocal(2013, 8, 29, 14), Calendar::fromLocal(2013, 8, 29, 17)}; }

} // namespace

TimerActivityProxy::TimerActivityProxy() : BaseProxy(NAME) {
    const int32_t edition = PreLoader::s().PLATFORM;
    if (edition != 6 && edition != 1) {
        debugLine("时间活动----平台错误，未启动...");
        return;
    }
    debugLine("时间活动----平台正确，启动...");
    ZNetManager::instance().registerServerNotifyHandler(bind(this, &TimerActivityProxy::onMessage));
}

void TimerActivityProxy::onMessage(const Value& message) {
    Ref<GMDW> state = message.as<GMDW>();
    if (!state) return;
    // `st` is in seconds, the spans are in milliseconds.
    const double now = state->st * 1000.0;
    if (activity().holds(now)) countStages(*state);
    if (now < event().from) awaitEvent(now);
    else if (event().holds(now)) runEvent(*state);
}

// `d` tells which stages are left: at 0 both the 30 and the 60 minute reports are scheduled, at 1
// only the latter, from 2 on neither. With `d` 0 and `cot` 20, they follow in 10 and 40 minutes,
// plus the margin.
void TimerActivityProxy::countStages(const GMDW& state) {
    if (state.cotd == 0) reportAfter(_15min * MINUTE, STAGE_DONE);
    if (state.d < 2) reportAfter((_60min - state.cot) * MINUTE, STAGE_DONE);
    if (state.d < 1) reportAfter((_30min - state.cot) * MINUTE, STAGE_DONE);
}

void TimerActivityProxy::awaitEvent(double now) {
    const double wait = event().from - now;
    reportAfter(wait, EVENT_BEGINS);
    // `reportAfter` adds the margin once more, so this report comes an hour and 10 s after the one
    // above.
    reportAfter(wait + delayProtector + _1hour * MINUTE, STAGE_DONE);
}

void TimerActivityProxy::runEvent(const GMDW& state) {
    enum { notStarted, started };
    if (state.od == notStarted) {
        // The event is already running, so its beginning is reported without delay or margin.
        report(EVENT_BEGINS);
        reportAfter(_1hour * MINUTE, STAGE_DONE);
    } else if (state.od == started) {
        reportAfter((_1hour - state.oot) * MINUTE, STAGE_DONE);
    }
}

void TimerActivityProxy::reportAfter(double ms, int32_t flag) {
    // A stage that is overdue gives a negative wait: 30 minutes less a `cot` of 40 is -600,000 ms,
    // or -590,000 with the margin, which becomes 0.
    const double delay = std::max(ms + delayProtector, 0.0);
    debugLine("时间活动----" + DateUtil::formatTime(QMGameEngine::getServerTime(), 3) + " " + toText(delay / MINUTE) +
              "min");
    EventLoop::current().after(toInt64(delay), guarded(this, [this, flag] { report(flag); }));
}

void TimerActivityProxy::report(int32_t flag) {
    Ref<GMDW> report = make<GMDW>();
    report->flag = flag;
    ZNetManager::instance().notifyServer("MorvaneTimeServlet", report);
}

} // namespace qm
