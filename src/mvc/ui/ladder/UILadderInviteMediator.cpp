/*
 * Offers the listed friends in a popup and passes the chosen ones to the ladder model as
 * invitations. The notification's body carries the list, and both of the popup's events end in
 * `close()`.
 */
#include "mvc/ui/ladder/UILadderInviteMediator.h"

#include "mvc/events/LadderEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/ladder/LadderProxy.h"
#include "mvc/models/Notices.h"
#include "mvc/ui/ladder/LadderInviteView2.h"
#include "zgamenet/logicServerData/Ladder.h"

namespace qm {

UILadderInviteMediator::UILadderInviteMediator()
    : PopupMediator(NAME, {Names::SHOW_LADDER_INVITE_VIEW, Names::DISPOSE_LADDER_INVITE_VIEW},
                    &UIManager::ladderInviteView) {}

void UILadderInviteMediator::open(const Value& body) {
    // Comes before the early return, so that the busy sign goes away even if the popup is already
    // open.
    closeBusy();
    UIManager& ui = uiManager();
    if (ui.ladderInviteView) return;
    ui.ladderInviteView = make<LadderInviteView2>();
    ui.ladderInviteView->setDataProvider(body.as<InvTmtRe>()->tmts);
    ui.ladderInviteView->addEventListener(LadderEvent::INVITE_SURE, bind(this, &UILadderInviteMediator::onSure));
    ui.ladderInviteView->addEventListener(LadderEvent::INVITE_CANCEL, bind(this, &UILadderInviteMediator::onCancel));
    ui.addPopup(ui.ladderInviteView);
}

void UILadderInviteMediator::onSure(LadderEvent& event) {
    // The invitations go out first, because closing the popup also takes this mediator out of the
    // facade.
    ladderProxy()->invitePlayer(event.inviteIds);
    close();
}
void UILadderInviteMediator::onCancel() { close(); }

void UILadderInviteMediator::ended() { ApplicationFacade::getInstance().removeMediator(NAME); }

} // namespace qm
