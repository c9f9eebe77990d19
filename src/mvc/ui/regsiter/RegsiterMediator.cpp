/*
 * Connects the registration screen with the proxy: a confirmed form shows the busy sign and hands
 * the account to validCheck(). If REG_REPEAT comes back, the sign is removed and the form shows
 * that the name is taken.
 */
#include "mvc/ui/regsiter/RegsiterMediator.h"

#include "config/LanManager.h"
#include "mvc/events/RegsiterEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/Notices.h"
#include "mvc/models/regsiter/RegsiterProxy.h"
#include "mvc/ui/regsiter/IRegister.h"
#include "mvc/ui/UIManager.h"
#include "platform/display/tree/Sprite.h"

namespace qm {

std::vector<std::string> RegsiterMediator::listNotificationInterests() { return {Names::REG_REPEAT}; }
// The name needs no test while REG_REPEAT is the only interest; a second one would need a branch
// here.
void RegsiterMediator::handleNotification(const Notification&) { validFail(); }

// The view must be in its slot before this mediator is registered, otherwise no listener is
// attached.
void RegsiterMediator::onRegister() {
    if (Ref<Sprite> view = uiManager().regView)
        view->addEventListener(RegsiterEvent::REG_OK_CLICK, bind(this, &RegsiterMediator::onOk));
}

void RegsiterMediator::onOk(RegsiterEvent& event) {
    showBusy();
    regProxy()->validCheck(event.account, event.pwd);
}

void RegsiterMediator::validFail() {
    closeBusy();
    if (Ref<IRegister> view = uiManager().regView.as<IRegister>()) view->showTip(text("r_acc_rep"));
}

} // namespace qm
