/*
 * Shows one of two rule texts in a single popup, chosen by the notification's name. Both kinds
 * share `view_`, which is why only one can be open.
 */
#include "mvc/ui/ladder/UILadderRuleMediator.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/ui/alert/RuleView.h"
#include "mvc/ui/UIManager.h"

namespace qm {

std::vector<std::string> UILadderRuleMediator::listNotificationInterests() {
    return {Names::SHOW_LD_RULE_VIEW, Names::SHOW_RANGE_RULE_VIEW, Names::DISPOSE_LD_RULE_VIEW,
            Names::DISPOSE_RANGE_RULE_VIEW, Names::DISPOSE_ALL_POPUP};
}

void UILadderRuleMediator::handleNotification(const Notification& notification) {
    if (notification.name == Names::SHOW_LD_RULE_VIEW) show(RuleView::LADDER_RULE);
    else if (notification.name == Names::SHOW_RANGE_RULE_VIEW) show(RuleView::RANGE_RULE);
    else dispose();
}

void UILadderRuleMediator::show(int type) {
    if (view_) return;
    view_ = make<RuleView>(type);
    uiManager().addPopup(view_);
}

void UILadderRuleMediator::dispose() { uiManager().closePopup(view_); }

} // namespace qm
