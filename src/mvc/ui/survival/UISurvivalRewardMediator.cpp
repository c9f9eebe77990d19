#include "mvc/ui/survival/UISurvivalRewardMediator.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/manager/LogicMediatorManager.h"
#include "mvc/manager/survival/SurvivalRewardMediator.h"
#include "mvc/ui/UIManager.h"
#include "mvc/ui/survival/SurvivalRewardView2.h"

namespace qm {

using Names = ApplicationConstants;

std::vector<std::string> UISurvivalRewardMediator::listNotificationInterests() {
    return {Names::SHOW_SURVIVALREWARD_VIEW, Names::DISPOSE_SURVIVALREWARD_VIEW};
}

void UISurvivalRewardMediator::handleNotification(const Notification& notification) {
    if (notification.name == Names::SHOW_SURVIVALREWARD_VIEW) showView(notification.body);
    else disposeView();
}

void UISurvivalRewardMediator::showView(const Value& states) {
    UIManager& ui = uiManager();
    if (ui.survivalRewardView) return;
    ui.survivalRewardView = make<SurvivalRewardView2>(states);
    ui.addPopup(ui.survivalRewardView);
    LogicMediatorManager::instance().createMediator<SurvivalRewardMediator>(SurvivalRewardMediator::NAME);
}

void UISurvivalRewardMediator::disposeView() {
    const Ref<SurvivalRewardView2> view = std::exchange(uiManager().survivalRewardView, nullptr);
    if (!view) return;
    LogicMediatorManager::instance().removeMediator(SurvivalRewardMediator::NAME);
    uiManager().removePopup(view);
    view->destroy();
}

} // namespace qm
