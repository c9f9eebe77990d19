/*
 * Fills the panel with the place and the coming round, and counts the waiting time upwards until
 * the base class closes the panel.
 */
#include "mvc/ui/race/RaceOverStateSelect.h"

#include "config/LanManager.h"
#include "platform/display/tree/TextField.h"
#include "zgamenet/logicServerData/Competition.h"

namespace qm {

RECORD_TABLE(RaceOverStateSelect)

void RaceOverStateSelect::built() {
    RaceOverState::built();
    txtState->setMarkup(bold(lang("race_sqxzz")));
}

void RaceOverStateSelect::show(const CmpRt& result) {
    txtJjrs->setMarkup(bold(whoGoesOn(result)));
    txtRank->setMarkup(bold(placeOf(result)));
    txtTitle->setMarkup(bold(lang("race_dnjbsyjjs", result.cc + 1)));
}

std::optional<std::string> RaceOverStateSelect::timeText(int64_t elapsed) const {
    constexpr int64_t longest = 35; // seconds
    const int64_t seconds = elapsed / 1000;
    // Whole seconds are compared, so 35,999 ms still gives 35 and shows a text, while 36,000 ms
    // gives 36 and closes the panel.
    if (seconds > longest) return {};
    return lang("race_time_tip", "20", toText(seconds));
}

} // namespace qm
