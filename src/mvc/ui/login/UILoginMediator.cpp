/*
 * Opens and closes the login screen by notification. The view lives in the slot `loginView`, which
 * `LoginMediator` reads too, so `show` fills the slot before it creates that mediator.
 */
#include "mvc/ui/login/UILoginMediator.h"

#include "constants/SceneStateConstants.h"
#include "hub/QMGameEngine.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/ui/common/fitToStage.h"
#include "mvc/ui/LogicMediatorManager.h"
#include "mvc/ui/login/LoginMediator.h"
#include "mvc/ui/login/MorvaneLoginView.h"
#include "mvc/ui/UIManager.h"

namespace qm {

std::vector<std::string> UILoginMediator::listNotificationInterests() {
    return {Names::SHOW_LOGIN_VIEW, Names::DISPOSE_LOGIN_VIEW};
}

void UILoginMediator::handleNotification(const Notification& notification) {
    // With two names subscribed, anything else means closing. A third name would need its own
    // branch.
    if (notification.name == Names::SHOW_LOGIN_VIEW) show();
    else close();
}

void UILoginMediator::show() {
    debugLine("显示登录界面");
    Ref<Sprite>& slot = uiManager().loginView;
    if (!slot) slot = make<MorvaneLoginView>();
    SceneStateConstants::setState(SceneStateConstants::LOGIN_STATE);
    LogicMediatorManager::instance().createMediator<LoginMediator>(LoginMediator::NAME);
    fitToStage(slot);
    UIManager::s().UI_CONTAINER->add(slot);
}

void UILoginMediator::close() {
    LogicMediatorManager::instance().removeMediator(LoginMediator::NAME);
    // The slot is emptied before the view is destroyed, so a second close finds nothing to
    // destroy.
    if (Ref<ILogin> view = std::exchange(uiManager().loginView, {}).as<ILogin>()) view->destroy();
}

} // namespace qm
