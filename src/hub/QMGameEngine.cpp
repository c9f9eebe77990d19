/*
 * Answers questions about the hub's state, which each worker holds for itself: the server's time,
 * the chat interval and the functions waiting for an event. The time is not kept running but
 * worked out at each call from the last synchronisation. debugLine() sends a line both to the log
 * and to the worker's debug text.
 */
#include "hub/QMGameEngine.h"

#include "hub/QMDebugText.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/vo/ConfirmBody.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/core/Log.h"
#include "platform/core/PerWorker.h"
#include "platform/loop/Clock.h"
#include "platform/mvc/Mvc.h"
#include "platform/services/Calendar.h"

namespace qm {

QMGameEngine::Statics::Statics() : debugText(make<QMDebugText>()) {}
QMGameEngine::Statics::~Statics() = default;
QMGameEngine::Statics& QMGameEngine::s() { return perWorker<Statics>(); }

void debugLine(const std::string& line) {
    Log::debug(line);
    QMGameEngine::s().debugText->appendText(line);
}

// --- The clock ---------------------------------------------------------------------------------------------------

double QMGameEngine::getServerTime() {
    const Statics& hub = s();
    // Callers have to handle this 0; serverDate() falls back to the local wall clock.
    if (hub.serverTime == 0) return 0;
    // A battle goes by the time that it has stepped, so that a slow frame does not run ahead of it.
    double since = hub.adjustTimeSum >= 0 ? double(hub.adjustTimeSum) + hub.timeAccum
                                          : double(Clock::runtimeMs() - hub.lastReqTimeLocalTime);
    // Synchronised at 1000000 when the runtime timer stood at 5000, a call at 5250 without bias
    // gives 1000250.
    return since + hub.timeBias + hub.serverTime;
}

namespace {
Calendar serverDate() {
    double time = QMGameEngine::getServerTime();
    return Calendar::local(time != 0 ? time : double(Clock::wallMs()));
}
} // namespace

std::string QMGameEngine::getDay() {
    Calendar date = serverDate();
    return toText(date.month) + "." + toText(date.day);
}

std::string QMGameEngine::getHour() { return getDay() + "." + toText(serverDate().hour); }

// Half of the round trip: 90 gives 45.
int32_t QMGameEngine::getPing(double rtt) { return toInt32(rtt * 0.5); }

int32_t QMGameEngine::getChatLimitTime() {
    constexpr int32_t usual = 3000, beginner = 8000, never = INT32_MAX;
    if (!s().chaPlayer) return usual;
    int32_t level = s().chaPlayer->level;
    // Levels 3 to 10 wait 8 seconds, higher ones 3. Below level 3 the interval is about 24 days,
    // which amounts to no second message.
    return level < 3 ? never : level <= 10 ? beginner : usual;
}

// --- Page operations: there is no page, so the player is only told -----------------------------------------------

void QMGameEngine::quitAndAlert(const std::string& text) {
    Facade::current().sendNotification(Names::SHOW_CONFIRM_POPUP, make<ConfirmBody>(text));
}

void QMGameEngine::closeAccount() {}
void QMGameEngine::gotoChargeWeb() {}
void QMGameEngine::openAmber() {}
void QMGameEngine::openAmberYear() {}

// --- Functions that wait -----------------------------------------------------------------------------------------

namespace {
// Registering an equal function twice leaves one entry, so it runs once per event.
void addOnce(std::vector<Function<void()>>& queue, const Function<void()>& f) {
    if (std::ranges::find(queue, f) == queue.end()) queue.push_back(f);
}
} // namespace

void QMGameEngine::registerGpuContextInitSucHandler(const Function<void()>& f) {
    addOnce(s().gpuContextInitSucFuncs, f);
}
void QMGameEngine::removeGpuContextInitSucHandler(const Function<void()>& f) {
    std::erase(s().gpuContextInitSucFuncs, f);
}
void QMGameEngine::regZNetInitSucHandler(const Function<void()>& f) { addOnce(s().znetInitFuncs, f); }

void QMGameEngine::runGpuContextInitSucFuncs() {
    auto& queue = s().gpuContextInitSucFuncs;
    // Runs over a copy because a function may register or remove others. The search skips one that
    // was removed meanwhile, and one added meanwhile waits for the next run. The queue is not
    // emptied, so its functions run again for the next context.
    for (const auto& f : std::vector(queue))
        if (std::ranges::find(queue, f) != queue.end()) f();
}

} // namespace qm
