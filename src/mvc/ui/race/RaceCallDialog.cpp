/*
 * Runs the 40-second countdown of a call to a competition and sends the answer as an event.
 * `built()` notes the start, and each frame derives the time left from the clock, so a low frame
 * rate doesn't stretch it.
 */
#include "mvc/ui/race/RaceCallDialog.h"

#include "config/LanManager.h"
#include "mvc/events/RaceEvent.h"
#include "mvc/ui/race/raceName.h"
#include "platform/display/tree/TextField.h"
#include "platform/loop/Clock.h"
#include "uikit/component/Progress.h"

namespace qm {

RECORD_TABLE(RaceCallDialog)

void RaceCallDialog::built() {
    BaseObject::built();
    begun_ = Clock::runtimeMs();
    addEventListener("enterFrame", bind(this, &RaceCallDialog::onFrame));
}

void RaceCallDialog::destroy() {
    removeEventListener("enterFrame", bind(this, &RaceCallDialog::onFrame));
    BaseObject::destroy();
}

void RaceCallDialog::setRaceId(int32_t id) {
    raceId_ = id;
    txtTitle->setText(lang("race_begin_tip", raceName(id)));
}

// Call this after `built()`, which would otherwise overwrite the start time and give the player 40
// new seconds.
void RaceCallDialog::goOn(const RaceCallDialog& former) {
    setRaceId(former.raceId_);
    begun_ = former.begun_;
}

void RaceCallDialog::answer(bool takesPart) {
    dispatchEvent(make<RaceEvent>(takesPart ? RaceEvent::ACCEPT_RACE : RaceEvent::CANCEL_RACE, Value(), false));
}

void RaceCallDialog::onFrame() {
    constexpr int64_t length = 40'000; // ms
    const int64_t left = std::max<int64_t>(length - (Clock::runtimeMs() - begun_), 0);
    // Rounded up, so "00" appears only when the time is over: 39,001 ms give "40", 1 ms gives
    // "01".
    const std::string seconds = toText((left + 999) / 1000);
    timeBar->setPercent(static_cast<double>(left) / length);
    txtTime->setText(timeText(seconds.size() < 2 ? "0" + seconds : seconds));
    if (left > 0) return;
    // Stopped before answering, so that a later frame doesn't answer again.
    removeEventListener("enterFrame", bind(this, &RaceCallDialog::onFrame));
    answer(false);
}

} // namespace qm
