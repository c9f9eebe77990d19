/*
 * Puts an invitation to a ladder team before the player as a yes-or-no question. Yes asks the
 * model to join and opens the team's match screen when the answer comes; no only closes the popup.
 */
#include "mvc/ui/ladder/UILadderReInviteMediator.h"

#include "config/LanManager.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/ladder/LadderProxy.h"
#include "mvc/models/Notices.h"
#include "mvc/models/ScreenSide.h"
#include "mvc/ui/alert/AlertView.h"
#include "zgamenet/logicServerData/Ladder.h"

namespace qm {

UILadderReInviteMediator::UILadderReInviteMediator()
    : PopupMediator(NAME, {Names::SHOW_LADDER_REINVITE_VIEW, Names::DISPOSE_LADDER_REINVITE_VIEW},
                    &UILadderReInviteMediator::ladderReInviteView) {}

void UILadderReInviteMediator::open(const Value& body) {
    // While the channel selection is open, no question is put to the player.
    if (uiManager().channelSelectView) return close();
    if (ladderReInviteView) return;
    ladderReInviteView =
        make<AlertView>(escapeMarkup(body.toText()) + text("ladder_team_inviteinfo"),
                        bind(this, &UILadderReInviteMediator::onYes), "", bind(this, &UILadderReInviteMediator::onNo));
    add(ladderReInviteView);
}

void UILadderReInviteMediator::onYes() {
    showBusy();
    // Must come before `close()`: when the popup ends, `ended()` sets the model's `tid` to 0, and
    // no team is passed here as an argument.
    ladderProxy()->joinTeam([](const Ref<ETmBRe>&) { sendNotification(Names::SHOW_LADDER_TM_VIEW); });
    close();
}
void UILadderReInviteMediator::onNo() { close(); }

void UILadderReInviteMediator::ended() {
    ladderProxy()->tid = 0;
    ApplicationFacade::getInstance().removeMediator(NAME);
}

void makeReInviteMediator() { ApplicationFacade::getInstance().registerMediator(make<UILadderReInviteMediator>()); }

} // namespace qm
