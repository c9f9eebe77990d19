/*
 * Tells a player the level and the price for founding a clan, and checks both when the button is
 * clicked. The check reads the player's values at the time of the click; if it passes, a
 * notification asks for the popup that takes the name, otherwise an alert gives the reason.
 */
#include "mvc/ui/team/TeamCreateView.h"

#include "config/LanManager.h"
#include "config/team/TeamConfig.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/vo/player/PlayerVO.h"
#include "platform/core/Text.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/TextButton.h"

namespace qm {

RECORD_TABLE(TeamCreateView)

void TeamCreateView::built() {
    BaseObject::built();
    btnCreate->setLabel(lang("teamCreateBtn"));
    btnCreate->clickHandler = bind(this, &TeamCreateView::onCreate);
    txtTip->setText(lang("teamCreateTip1", text("lvl_" + toText(TeamConfig::createLv()))));
    const int32_t coins = TeamConfig::createGbCost();
    txtTip1->setText(lang("teamCreateTip4", coins > 0 ? toText(coins) + lang("youxibi")
                                                      : toText(TeamConfig::createGsCost()) + lang("rmb")));
}

void TeamCreateView::onCreate() {
    const PlayerVO& player = *QMGameEngine::s().chaPlayer;
    // The first failing check gives the reason, so at too low a level the money isn't looked at.
    // The text above names one price, but both costs are tested here; a cost of 0 lets a balance
    // of 0 pass.
    const std::string reason = player.level < TeamConfig::createLv()           ? lang("teamCreateError1")
                               : player.realMoney < TeamConfig::createGsCost() ? lang("noMoney", lang("rmb"))
                               : player.gold < TeamConfig::createGbCost()      ? lang("noGB", lang("youxibi"))
                                                                               : "";
    if (reason.empty()) sendNotification(Names::SHOW_CREATE_TEAM_VIEW);
    else sendNotification(Names::SHOW_ALERT_VIEW, reason);
}

} // namespace qm
