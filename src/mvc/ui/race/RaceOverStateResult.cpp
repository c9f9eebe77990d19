/*
 * Fills the panel with place, gains and a countdown. The fixed texts are set once in `built`,
 * those of the competition in `show`, which the base class calls when the result arrives. The
 * leave button and the end of the countdown both end in the base class's `close`.
 */
#include "mvc/ui/race/RaceOverStateResult.h"

#include "config/LanManager.h"
#include "mvc/ui/race/timeLeft.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Competition.h"

namespace qm {

RECORD_TABLE(RaceOverStateResult)

void RaceOverStateResult::built() {
    RaceOverState::built();
    txtTitle->setMarkup(bold(lang("race_bsjsgxhd")));
    txtGainTitle->setMarkup(bold(lang("race_nhddjl")));
    txtBestTitle->setMarkup(bold(lang("race_ndzhcjs")));
    txtBestTitle->setVisible(false);
    txtBestValue->setVisible(false);
    btnLeave->setLabel(lang("race_btnlabellk"));
    btnLeave->clickHandler = bind(this, &RaceOverStateResult::close);
}

void RaceOverStateResult::show(const CmpRt& result) {
    txtJjrs->setMarkup(bold(whoGoesOn(result)));
    txtRank->setMarkup(bold(placeOf(result)));
    txtBestValue->setMarkup(bold("--/--"));
    // Gains of 0 are listed too, as "+0", so there are three lines whatever the result is.
    txtGainValue->setMarkup(
        bold(gain("race_ry", result.vd) + "\n" + gain("race_jp", result.gm) + "\n" + gain("race_dsf", result.ms)));
}

std::optional<std::string> RaceOverStateResult::timeText(int64_t elapsed) const { return timeLeft(elapsed); }

} // namespace qm
