/*
 * Fills the podium's panel with the player's name, place and gains. The name comes from the
 * logged-in player, the rest from the result. Both the button and the countdown's end close it
 * through the base class.
 */
#include "mvc/ui/race/RaceOverStateTopThree.h"

#include "config/LanManager.h"
#include "hub/QMGameEngine.h"
#include "mvc/ui/race/timeLeft.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/TextButton.h"
#include "zgamenet/logicServerData/Competition.h"

namespace qm {

RECORD_TABLE(RaceOverStateTopThree)

void RaceOverStateTopThree::built() {
    RaceOverState::built();
    txtGainTitle->setMarkup(bold(lang("race_nhddjl")));
    btnLeave->setLabel(lang("race_btnlabellk"));
    btnLeave->clickHandler = bind(this, &RaceOverStateTopThree::close);
}

void RaceOverStateTopThree::show(const CmpRt& result) {
    txtName->setMarkup(bold(QMGameEngine::s().chaPlayer->name));
    txtRank->setMarkup(bold(lang("race_topthree_tip", result.cr)));
    std::string gains;
    // Gains of 0 are left out, unlike in `RaceOverStateResult`: with `vd` 5, `gm` 0 and `ms` 2 the
    // text has two lines.
    if (result.vd != 0) gains += gain("race_ry", result.vd);
    if (result.gm != 0) gains += "\n" + gain("race_jp", result.gm);
    if (result.ms != 0) gains += "\n" + gain("race_dsf", result.ms);
    txtGainValue->setMarkup(bold(gains));
}

std::optional<std::string> RaceOverStateTopThree::timeText(int64_t elapsed) const { return timeLeft(elapsed); }

} // namespace qm
