#include "mvc/ui/survival/UISurvivalRewardMediator.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/manager/LogicMediatorManager.h"
#include "mvc/manager/survival/SurvivalRewardMediator.h"
#include "mvc/ui/survival/SurvivalRewardView2.h"
#include "mvc/ui/UIManager.h"

namespace qm {

UISurvivalRewardMediator::UISurvivalRewardMediator()
    : PopupMediator(NAME, {Names::SHOW_SURVIVALREWARD_VIEW, Names::DISPOSE_SURVIVALREWARD_VIEW},
                    &UIManager::survivalRewardView, SurvivalRewardMediator::NAME) {}

void UISurvivalRewardMediator::open(const Value& states) {
    UIManager& ui = uiManager();
    if (ui.survivalRewardView) return;
    ui.survivalRewardView = make<SurvivalRewardView2>(states);
    ui.addPopup(ui.survivalRewardView);
    LogicMediatorManager::instance().createMediator<SurvivalRewardMediator>(SurvivalRewardMediator::NAME);
}

} // namespace qm
