/*
 * Gives a result panel its clock and the texts that such panels share. Taking the result fills the
 * panel through the subclass's `show`, notes the start time and begins listening to frames. Each
 * frame asks the subclass's `timeText` for the clock; the first null ends the listening and sends
 * the event that closes the view.
 */
#include "mvc/ui/race/RaceOverState.h"

#include "config/LanManager.h"
#include "config/race/RaceInfoConfig.h"
#include "mvc/events/RaceEvent.h"
#include "platform/core/Text.h"
#include "platform/display/tree/TextField.h"
#include "platform/loop/Clock.h"
#include "zgamenet/logicServerData/Competition.h"

namespace qm {

RECORD_TABLE(RaceOverState)

void RaceOverState::setUserData(const Value& result) {
    BaseObject::setUserData(result);
    show(*result.as<CmpRt>());
    begun_ = Clock::runtimeMs();
    addEventListener("enterFrame", bind(this, &RaceOverState::onFrame));
}

void RaceOverState::destroy() {
    // A panel can be destroyed while its clock still runs, so the frame listener has to go here
    // too.
    removeEventListener("enterFrame", bind(this, &RaceOverState::onFrame));
    BaseObject::destroy();
}

void RaceOverState::onFrame() {
    const std::optional<std::string> text = timeText(Clock::runtimeMs() - begun_);
    if (text) return txtTime->setMarkup(bold(*text));
    // Removed before closing, or each further frame would send the closing event again.
    removeEventListener("enterFrame", bind(this, &RaceOverState::onFrame));
    close();
}

void RaceOverState::close() { dispatchEvent(make<RaceEvent>(RaceEvent::CLOSE_RESULT_VIEW)); }

// --- Texts that the panels share ---------------------------------------------------------------------------------

std::string RaceOverState::bold(const std::string& text) { return "<b>" + escapeMarkup(text) + "</b>"; }

std::string RaceOverState::gain(std::string_view label, int32_t value) {
    return "[" + lang(label) + "+" + toText(value) + "]";
}

std::string RaceOverState::placeOf(const CmpRt& result) { return toText(result.cr) + "/" + toText(result.tn); }

std::string RaceOverState::whoGoesOn(const CmpRt& result) {
    if (result.isFinal()) return "";
    // `cc` counts rounds from 0 and is also the index into the competition's array: round 0 reads
    // entry 0, round 1 reads entry 1.
    const std::string round = lang(result.cc == 0 ? "race_chusai" : "race_fusai");
    return lang("race_over_tip1", round, RaceInfoConfig::getVO(result.cID)->jjrsArray().get(result.cc));
}

} // namespace qm
