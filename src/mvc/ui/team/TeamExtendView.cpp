/*
 * Offers the steps by which a clan can grow, shows the price of the chosen one and, on
 * confirmation, sends the choice to the clan screen. Both the drop list and the price come from
 * TeamConfig::expandArr, so an index in the list is an index in that array.
 */
#include "mvc/ui/team/TeamExtendView.h"

#include "config/LanManager.h"
#include "config/team/TeamConfig.h"
#include "mvc/events/TeamEvents.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/common/components/DropList2.h"
#include "mvc/ui/team/TeamView2.h"
#include "mvc/ui/UIManager.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/TextButton.h"

namespace qm {

RECORD_TABLE(TeamExtendView)

void TeamExtendView::built() {
    BaseObject::built();
    txtExtendT->setText(lang("extendTeamT"));
    txtCostT->setText(lang("costT"));
    btnExtend->setPrefixAndSuffix(lang("teamExtendNum"));
    btnExtend->setDataProvider(TeamConfig::expandArr());
    btnExtend->selectedHandler = bind(this, &TeamExtendView::showCost);
    btnOk->setLabel(lang("confirm"));
    btnOk->clickHandler = bind(this, &TeamExtendView::onOk);
    btnCancel->setLabel(lang("cancel0"));
    btnCancel->clickHandler = guarded(this, [] { sendNotification(Names::DISPOSE_TEAM_EXTEND_VIEW); });
    // Shows the price of the entry selected at the start, before the player has chosen one.
    showCost();
}

void TeamExtendView::showCost() {
    const int32_t members = toInt32(TeamConfig::expandArr().get(btnExtend->index()));
    txtCost->setText(toText(TeamConfig::expandCost(members)) + lang("rmb"));
}

void TeamExtendView::onOk() {
    const Ref<TeamView2> screen = UIManager::instance().teamView;
    if (!screen) return;
    const auto event = make<TeamEvents>(TeamEvents::EXPAND_TEAM_VOLUME);
    // Sends the index, not the number of places: TeamMediator looks it up in the same array.
    event->index = btnExtend->index();
    screen->dispatchEvent(event);
}

} // namespace qm
