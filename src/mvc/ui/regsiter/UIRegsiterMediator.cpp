/*
 * Shows and removes the registration screen together with its RegsiterMediator. Opening first
 * dismisses the loading and login views, then fills UIManager's slot, creates the mediator and
 * places the view. Closing removes the mediator first and then destroys the view.
 */
#include "mvc/ui/regsiter/UIRegsiterMediator.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/ui/common/fitToStage.h"
#include "mvc/ui/LogicMediatorManager.h"
#include "mvc/ui/regsiter/MorvaneRegisterView.h"
#include "mvc/ui/regsiter/RegsiterMediator.h"
#include "mvc/ui/UIManager.h"
#include "platform/display/tree/Sprite.h"

namespace qm {

std::vector<std::string> UIRegsiterMediator::listNotificationInterests() {
    return {Names::SHOW_REG_VIEW, Names::DISPOSE_REG_VIEW};
}

void UIRegsiterMediator::handleNotification(const Notification& notification) {
    if (notification.name == Names::SHOW_REG_VIEW) show();
    else close();
}

void UIRegsiterMediator::show() {
    sendNotification(Names::DISPOSE_LOAD_VIEW);
    sendNotification(Names::DISPOSE_LOGIN_VIEW);
    Ref<Sprite>& slot = uiManager().regView;
    // Must precede createMediator(), because RegsiterMediator::onRegister() looks for the view in
    // this slot to attach its listener.
    if (!slot) slot = make<MorvaneRegisterView>();
    LogicMediatorManager::instance().createMediator<RegsiterMediator>(RegsiterMediator::NAME);
    fitToStage(slot);
    UIManager::s().UI_CONTAINER->add(slot); // below popups, such as the question whether to leave
    slot.as<TypingPopup>()->startTyping();
}

void UIRegsiterMediator::close() {
    LogicMediatorManager::instance().removeMediator(RegsiterMediator::NAME);
    // The slot is emptied before the view is destroyed, so the next show() makes a new one. The
    // view's destroy() also takes it off the display tree.
    if (Ref<IRegister> view = std::exchange(uiManager().regView, {}).as<IRegister>()) view->destroy();
}

} // namespace qm
