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
    const LanManager& texts = LanManager::instance();
    btnCreate->setLabel(texts.getLang("teamCreateBtn"));
    btnCreate->clickHandler = bind(this, &TeamCreateView::onCreate);
    txtTip->setText(texts.getLang("teamCreateTip1", texts.getText("lvl_" + toText(TeamConfig::createLv()))));
    const int32_t coins = TeamConfig::createGbCost();
    txtTip1->setText(texts.getLang("teamCreateTip4", coins > 0
                                                         ? toText(coins) + texts.getLang("youxibi")
                                                         : toText(TeamConfig::createGsCost()) + texts.getLang("rmb")));
}

void TeamCreateView::onCreate() {
    using Names = ApplicationConstants;
    const LanManager& texts = LanManager::instance();
    const PlayerVO& player = *QMGameEngine::s().chaPlayer;
    const std::string reason =
        player.level < TeamConfig::createLv()           ? texts.getLang("teamCreateError1")
        : player.realMoney < TeamConfig::createGsCost() ? texts.getLang("noMoney", texts.getLang("rmb"))
        : player.gold < TeamConfig::createGbCost()      ? texts.getLang("noGB", texts.getLang("youxibi"))
                                                        : "";
    ApplicationFacade& facade = ApplicationFacade::getInstance();
    if (reason.empty()) facade.sendNotification(Names::SHOW_CREATE_TEAM_VIEW);
    else facade.sendNotification(Names::SHOW_ALERT_VIEW, reason);
}

} // namespace qm
