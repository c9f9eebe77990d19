/*
 * Opens and closes the window with the boxes of a survival battle, as two notifications ask.
 * Opening stores the view in the shared `UIManager`, places it on the stage and then creates the
 * mediator that serves it; closing starts with that mediator.
 */
#include "mvc/ui/survival/UISurvivalBoxMediator.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/ui/common/fitToStage.h"
#include "mvc/ui/common/places.h"
#include "mvc/ui/LogicMediatorManager.h"
#include "mvc/ui/survival/SurvivalBoxMediator.h"
#include "mvc/ui/survival/SurvivalBoxView.h"
#include "mvc/ui/UIManager.h"
#include "mvc/vo/BattleResultVo.h"
#include "platform/display/tree/Stage.h"

namespace qm {

std::vector<std::string> UISurvivalBoxMediator::listNotificationInterests() {
    return {Names::SHOW_SURVIVALBOX_VIEW, Names::DISPOSE_SURVIVALBOX_VIEW};
}

void UISurvivalBoxMediator::handleNotification(const Notification& notification) {
    if (notification.name == Names::SHOW_SURVIVALBOX_VIEW) showView(notification.body);
    else disposeView();
}

void UISurvivalBoxMediator::showView(const Value& body) {
    UIManager& ui = uiManager();
    // A second request while the window is open is ignored, and its battle result with it.
    if (ui.survivalBox) return;
    const Ref<SurvivalBoxView> view = ui.survivalBox = make<SurvivalBoxView>(body.as<BattleResultVo>());
    centreOnStage(view, places::SCALE); // enlarged, because its skin is drawn for a lobby of 1280 x 720
    ui.stage()->add(view);
    LogicMediatorManager::instance().createMediator<SurvivalBoxMediator>(SurvivalBoxMediator::NAME);
}

void UISurvivalBoxMediator::disposeView() {
    LogicMediatorManager::instance().removeMediator(SurvivalBoxMediator::NAME);
    // The shared reference is cleared before the disposal starts, so code that runs during it
    // already finds no window.
    dispose(std::exchange(uiManager().survivalBox, nullptr));
}

} // namespace qm
