/*
 * Shows an invitation together with the `ReInviteMediator` that handles its answer, and removes
 * both again. The view's field in the UI manager tells whether one is open.
 */
#include "mvc/ui/invite/UIReceiveInviteMediator.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/ui/invite/ReceiveInviteView2.h"
#include "mvc/ui/invite/ReInviteMediator.h"
#include "mvc/ui/LogicMediatorManager.h"
#include "mvc/ui/UIManager.h"
#include "zgamenet/logicServerData/Invite.h"

namespace qm {

std::vector<std::string> UIReceiveInviteMediator::listNotificationInterests() {
    return {Names::SHOW_RECEIVE_INVITE_VIEW, Names::DISPOSE_RECEIVE_INVITE_VIEW};
}

void UIReceiveInviteMediator::handleNotification(const Notification& notification) {
    if (notification.name == Names::SHOW_RECEIVE_INVITE_VIEW) show(notification.body);
    else dispose();
}

void UIReceiveInviteMediator::show(const Value& invitation) {
    Ref<ReceiveInviteView2>& view = uiManager().recevieInviteView;
    if (view) return;
    // Must be stored before the mediator is created, as that adds its listeners to the view found
    // in this field.
    view = make<ReceiveInviteView2>();
    LogicMediatorManager::instance().createMediator<ReInviteMediator>(ReInviteMediator::NAME);
    // Filled before it is added, so the popup never appears without its room.
    view->showDatas(*invitation.as<InviteRe>());
    uiManager().addPopup(view);
}

void UIReceiveInviteMediator::dispose() {
    if (!uiManager().recevieInviteView) return;
    LogicMediatorManager::instance().removeMediator(ReInviteMediator::NAME);
    uiManager().closePopup(uiManager().recevieInviteView);
}

} // namespace qm
