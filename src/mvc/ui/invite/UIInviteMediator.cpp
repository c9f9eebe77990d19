/*
 * Keeps at most one of each popup, with the UI manager's fields telling which are open. The invite
 * popup comes with its own `InviteMediator`, created and removed along with it. The rename popup
 * is put straight on the stage and takes the input from the battle until it is closed.
 */
#include "mvc/ui/invite/UIInviteMediator.h"

#include "battle/protocol/QMThreadProxy.h"
#include "battle/render/manager/QMBattleIOManager.h"
#include "battle/render/QMRenderThread.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/ui/common/fitToStage.h"
#include "mvc/ui/invite/InviteMediator.h"
#include "mvc/ui/invite/InviteView2.h"
#include "mvc/ui/invite/RenameView.h"
#include "mvc/ui/LogicMediatorManager.h"
#include "mvc/ui/UIManager.h"
#include "platform/display/tree/Stage.h"

namespace qm {

std::vector<std::string> UIInviteMediator::listNotificationInterests() {
    return {Names::SHOW_INVITE_VIEW, Names::DISPOSE_INVITE_VIEW, Names::SHOW_RENAME_INBATTLE,
            Names::DISPOSE_RENAME_INBATTLE};
}

void UIInviteMediator::handleNotification(const Notification& notification) {
    const std::string& name = notification.name;
    if (name == Names::SHOW_INVITE_VIEW) showInvite();
    else if (name == Names::DISPOSE_INVITE_VIEW) disposeInvite();
    else if (name == Names::SHOW_RENAME_INBATTLE) showRename();
    else disposeRename();
}

// --- Inviting ----------------------------------------------------------------------------------------------------

void UIInviteMediator::showInvite() {
    // `view` refers to the manager's own field, so the assignment publishes the popup.
    // `InviteMediator` reads that field when it is registered and must therefore be created later.
    if (Ref<InviteView2>& view = uiManager().inviteView; !view) {
        view = make<InviteView2>();
        uiManager().addPopup(view);
        LogicMediatorManager::instance().createMediator<InviteMediator>(InviteMediator::NAME);
    }
    // Sent last, since `InviteMediator` has to exist to receive it. If the popup is already open,
    // this just loads the friends again.
    sendNotification(Names::INIT_INVITE_DATA);
}

void UIInviteMediator::disposeInvite() {
    if (!uiManager().inviteView) return;
    LogicMediatorManager::instance().removeMediator(InviteMediator::NAME);
    uiManager().closePopup(uiManager().inviteView);
}

// --- Another name, in a battle -----------------------------------------------------------------------------------

/// Gives the input to the rename popup, or back to the battle. While the player types, the battle ignores keys and
/// mouse.
static void leaveInput(bool toPopup) {
    const Ref<QMRenderThread>& battle = QMThreadProxy::instance().renderThread();
    if (battle && battle->ioManager) battle->ioManager->showRenameView(toPopup);
}

void UIInviteMediator::showRename() {
    UIManager& ui = uiManager();
    // A second request must not replace the popup in which the player is typing.
    if (ui.renameView || !ui.stage()) return;
    ui.renameView = make<RenameView>();
    ui.stage()->add(ui.renameView);
    centreOnStage(ui.renameView);
    ui.stage()->cursorVisible = true;
    leaveInput(true);
}

void UIInviteMediator::disposeRename() {
    // This copy keeps the view alive while the manager's field is cleared below.
    const Ref<RenameView> view = uiManager().renameView;
    if (!view || !view->stage()) return;
    view->leaveParent();
    view->destroy();
    uiManager().renameView = {};
    leaveInput(false);
    // The focus may still be on the removed popup's text field.
    uiManager().stage()->setFocus({});
}

} // namespace qm
