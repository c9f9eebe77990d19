/*
 * Opens and closes the mission popup and the shooting range popup in response to notifications.
 * UIManager holds one slot for each popup, and a filled slot means that it is already open. Both
 * popups work with a TaskMediator, which is created on opening, after the slot is filled, and
 * removed on closing.
 */
#include "mvc/ui/task/UITaskMediator.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/ui/LogicMediatorManager.h"
#include "mvc/ui/task/TaskMediator.h"
#include "mvc/ui/task/TaskShootingView.h"
#include "mvc/ui/UIManager.h"
#include "uikit/component/TextTab.h"

namespace qm {

std::vector<std::string> UITaskMediator::listNotificationInterests() {
    return {Names::SHOW_TASK_VIEW, Names::DISPOSE_TASK_VIEW, Names::SHOW_SHOOTING_VIEW, Names::DISPOSE_SHOOTING_VIEW,
            Names::DISPOSE_ALL_POPUP};
}

void UITaskMediator::handleNotification(const Notification& notification) {
    const std::string& name = notification.name;
    // The final branch handles DISPOSE_ALL_POPUP by sending both specific notifications, which
    // come back here and reach the two dispose branches.
    if (name == Names::SHOW_TASK_VIEW) showTasks();
    else if (name == Names::SHOW_SHOOTING_VIEW) showRange();
    else if (name == Names::DISPOSE_TASK_VIEW) dispose(uiManager().taskView);
    else if (name == Names::DISPOSE_SHOOTING_VIEW) dispose(uiManager().shootingView);
    else sendNotifications({Names::DISPOSE_TASK_VIEW, Names::DISPOSE_SHOOTING_VIEW});
}

void UITaskMediator::showTasks() {
    // A reference to the manager's own slot, so the assignment below also registers the view
    // there.
    Ref<TaskShootingView>& view = uiManager().taskView;
    if (view) return;
    view = make<TaskShootingView>();
    LogicMediatorManager::instance().createMediator<TaskMediator>(TaskMediator::NAME);
    uiManager().addPopup(view);
    // Sent last, when the view, its mediator and the popup are all in place.
    sendNotification(Names::INIT_TASK_DATA);
}

void UITaskMediator::showRange() {
    Ref<TaskShootingView2>& view = uiManager().shootingView;
    if (view) return;
    view = make<TaskShootingView2>();
    LogicMediatorManager::instance().createMediator<TaskMediator>(TaskMediator::NAME);
    // Going to -1 first makes the step to 0 a real change of tab. The view ignores -1 and sends
    // its requests at 0, so the mediator is created before this.
    view->tab->setIndex(-1);
    view->tab->setIndex(0); // makes the view request its data
    uiManager().addPopup(view);
}

// A template because the two slots hold different view types. The mediator goes before its view is
// closed.
template <class View>
void UITaskMediator::dispose(Ref<View>& slot) {
    LogicMediatorManager::instance().removeMediator(TaskMediator::NAME);
    uiManager().closePopup(slot);
    sendNotification(Names::REFRESH_BTN);
}

} // namespace qm
