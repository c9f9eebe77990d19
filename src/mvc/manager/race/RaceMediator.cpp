/*
 * Carries the player's answer to a competition call from the accept dialogs to RaceProxy. The
 * notification that a dialog is shown makes it listen; accept or cancel then leads to
 * participateCompetition with 1 or 0, and the dialog is disposed of. When the player accepts
 * during a ladder battle, the 1 waits for OTHER_BATTLE_EXIT_SUCCESSED.
 */
#include "mvc/manager/race/RaceMediator.h"

#include "config/LanManager.h"
#include "mvc/events/RaceEvent.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/manager/race/RaceProxy.h"
#include "mvc/ui/UIManager.h"
#include "mvc/ui/race/RaceBeginDialog.h"
#include "mvc/ui/race/RaceBeginDialogInBattle.h"
#include "mvc/ui/race/raceName.h"
#include "zgamenet/ZNetManager.h"
#include "zgamenet/logicServerData/Competition.h"
#include "zgamenet/logicServerData/RaceStateContants.h"

namespace qm {

using Names = ApplicationConstants;

std::vector<std::string> RaceMediator::listNotificationInterests() {
    return {Names::ON_RACE_ACCEPT_DIALOG_SHOW, Names::RACE_CANCELED, Names::OTHER_BATTLE_EXIT_SUCCESSED};
}

void RaceMediator::handleNotification(const Notification& notification) {
    const std::string& name = notification.name;
    if (name == Names::ON_RACE_ACCEPT_DIALOG_SHOW) {
        listenToDialogs();
    } else if (name == Names::OTHER_BATTLE_EXIT_SUCCESSED) {
        raceProxy()->participateCompetition(RaceStateContants::cID(), 1);
    } else {
        // Only RACE_CANCELED is left of the three interests, so the body is read as a CCmp without
        // a test; a name added to the list needs its own branch above.
        const std::string race = raceName(notification.body.as<CCmp>()->cID);
        sendNotification(Names::SHOW_TIP_VIEW, LanManager::instance().getLang("race_canceled_tip", race));
    }
}

// --- The call ----------------------------------------------------------------------------------------------------

void RaceMediator::listenToDialogs() {
    const UIManager& ui = uiManager();
    for (const Ref<BaseObject>& dialog :
         {Ref<BaseObject>(ui.raceAcceptDialog), Ref<BaseObject>(ui.raceAcceptDialogInBattle)}) {
        // Either slot may be empty; the listeners go on whichever dialogs exist when the
        // notification comes.
        if (!dialog) continue;
        dialog->addEventListener(RaceEvent::ACCEPT_RACE, bind(this, &RaceMediator::onAccept));
        dialog->addEventListener(RaceEvent::CANCEL_RACE, bind(this, &RaceMediator::onCancel));
    }
}

/// A battle on a server is left first: the answer follows when the player is out.
void RaceMediator::onAccept() {
    const Ref<RaceMediator> self(this); // it may go with the screen that closes
    if (ZNetManager::instance().inLadderBattle()) {
        raceProxy()->inBattleGoRace();
    } else {
        raceProxy()->raceWaitState();
        raceProxy()->participateCompetition(RaceStateContants::cID(), 1);
    }
    sendNotification(Names::DISPOSE_RACE_ACCEPT_DIALOG);
}

// Unlike acceptance, a refusal needs no look at the battle: 0 is passed on at once.
void RaceMediator::onCancel() {
    raceProxy()->participateCompetition(RaceStateContants::cID(), 0);
    sendNotification(Names::DISPOSE_RACE_ACCEPT_DIALOG);
}

} // namespace qm
