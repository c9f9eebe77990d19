/*
 * Turns notifications into the opening and closing of competition views, which it keeps in
 * UIManager's slots. A call to a competition takes one of three ways: it is answered at once if
 * the player is already in a race, asked in a popup outside battle, or asked in a separate dialog
 * during battle. If the battle is still loading, that dialog waits in its slot until
 * RACE_LOADING_COMPLETED puts it on the stage. The screen and the dialogs share one RaceMediator,
 * created by whichever needs it first.
 */
#include "mvc/ui/race/UIRaceMediator.h"

#include "constants/SceneStateConstants.h"
#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "mvc/models/battle/startBattle.h"
#include "mvc/models/race/RaceProxy.h"
#include "mvc/ui/common/components/LobbyGround.h"
#include "mvc/ui/common/fitToStage.h"
#include "mvc/ui/common/places.h"
#include "mvc/ui/LogicMediatorManager.h"
#include "mvc/ui/main/ContainerView.h"
#include "mvc/ui/race/RaceBeginDialog.h"
#include "mvc/ui/race/RaceBeginDialogInBattle.h"
#include "mvc/ui/race/RaceBeginWaitView.h"
#include "mvc/ui/race/RaceMediator.h"
#include "mvc/ui/race/RaceView.h"
#include "mvc/ui/UIManager.h"
#include "platform/display/tree/Stage.h"
#include "zgamenet/logicServerData/Competition.h"
#include "zgamenet/logicServerData/RaceStateContants.h"

namespace qm {

using Scenes = SceneStateConstants;

// Each name listed here needs a branch in handleNotification(), since a name without one would
// fall into the last branch and show the battle dialog.
std::vector<std::string> UIRaceMediator::listNotificationInterests() {
    return {Names::SHOW_RACE_VIEW,           Names::DISPOSE_RACE_VIEW,
            Names::DISPOSE_ALL_POPUP,        Names::SHOW_RACE_ACCEPT_DIALOG,
            Names::START_RACE_GAME,          Names::DISPOSE_RACE_ACCEPT_DIALOG,
            Names::SHOW_RACE_WAITING_BATTLE, Names::DISPOSE_RACE_WAITING_BATTLE,
            Names::RACE_LOADING_COMPLETED};
}

void UIRaceMediator::handleNotification(const Notification& notification) {
    const std::string& name = notification.name;
    if (name == Names::SHOW_RACE_VIEW) {
        raceProxy()->accepted = 0;
        showRaceView();
    } else if (name == Names::DISPOSE_RACE_VIEW) {
        disposeRaceView();
    } else if (name == Names::DISPOSE_ALL_POPUP) {
        closePopups();
    } else if (name == Names::SHOW_RACE_ACCEPT_DIALOG) {
        call(notification.body.as<IPCmp>()->cID);
    } else if (name == Names::DISPOSE_RACE_ACCEPT_DIALOG) {
        closeDialogs();
    } else if (name == Names::START_RACE_GAME) {
        startBattle();
    } else if (name == Names::SHOW_RACE_WAITING_BATTLE) {
        showWait();
    } else if (name == Names::DISPOSE_RACE_WAITING_BATTLE) {
        closeWait();
    } else {
        showInBattle();
    }
}

// May be called repeatedly: a dialog can open while the screen already has the mediator, and a
// dialog held back by loading passes through awaitAnswer() twice.
static void makeLogic() {
    if (!ApplicationFacade::getInstance().hasMediator(RaceMediator::NAME))
        LogicMediatorManager::instance().createMediator<RaceMediator>(RaceMediator::NAME);
}

// --- The screen --------------------------------------------------------------------------------------------------

void UIRaceMediator::showRaceView() {
    UIManager& ui = uiManager();
    // This check comes before the scene state changes, so a request without a container leaves the
    // state as it was.
    if (!ui.containerView) return;
    Scenes::setState(Scenes::RACE_STATE);
    if (!ui.raceView) ui.raceView = make<RaceView>();
    makeLogic();
    ui.raceView->setPosition(places::FULL.x, places::FULL.y);
    ui.containerView->add(ui.raceView);
    sendNotification(Names::SHOW_RACE_VIEW_SUCCESSED);
}

void UIRaceMediator::disposeRaceView() {
    // The slot is emptied first, so a second request arriving during the teardown finds null and
    // returns. The mediator is removed before the view is destroyed.
    const Ref<RaceView> view = std::exchange(uiManager().raceView, nullptr);
    if (!view) return;
    LogicMediatorManager::instance().removeMediator(RaceMediator::NAME);
    view->leaveParent();
    view->destroy();
}

// --- The call to a competition -----------------------------------------------------------------------------------

void UIRaceMediator::call(int32_t race) {
    // No dialog appears in this case, and the competition's id is not stored in RaceStateContants.
    if (raceProxy()->isInRace()) return raceProxy()->participateCompetition(race, 0);
    RaceStateContants::setCID(race);
    UIManager& ui = uiManager();
    if (Scenes::state() != Scenes::BATTLE_STATE) {
        if (!ui.raceAcceptDialog) ui.raceAcceptDialog = make<RaceBeginDialog>();
        ui.raceAcceptDialog->setRaceId(race);
        ui.addPopup(ui.raceAcceptDialog);
        return awaitAnswer();
    }
    if (!ui.raceAcceptDialogInBattle) ui.raceAcceptDialogInBattle = make<RaceBeginDialogInBattle>();
    ui.raceAcceptDialogInBattle->setRaceId(race);
    if (ui.loadingView) awaitAnswer(); // the dialog is shown once the battle has loaded, if there is time left
    else showInBattle();
}

void UIRaceMediator::showInBattle() {
    UIManager& ui = uiManager();
    if (!ui.raceAcceptDialogInBattle) return;
    ui.stage()->add(ui.raceAcceptDialogInBattle);
    // The callback computes the place from the live stage size and scales the margins with the
    // dialog. At scale 1, a dialog measuring 300 by 200 on a stage of 1000 by 900 gets x = 1000 -
    // 300 - 45 = 655 and y = 900 - 200 - 270 = 430.
    ui.keepPlaced(ui.raceAcceptDialogInBattle, [](DisplayObject& dialog) { // higher up than the HUD's weapons
        const double scale = UIManager::instance().lobbyScale();
        dialog.setScale(scale);
        dialog.setPosition(UIManager::liveStageWidth() - dialog.width() - 45 * scale,
                           UIManager::liveStageHeight() - dialog.height() - 270 * scale);
    });
    awaitAnswer();
}

void UIRaceMediator::awaitAnswer() {
    makeLogic();
    sendNotification(Names::ON_RACE_ACCEPT_DIALOG_SHOW);
}

/// Closes the popups. If a battle begins while the call to a competition is open, a dialog for battles asks the same
/// question once the battle has loaded.
void UIRaceMediator::closePopups() {
    UIManager& ui = uiManager();
    if (ui.raceView) {
        ui.raceView->closeApplyView();
        ui.raceView->closeRewardView();
    }
    // Decided before anything closes, because goOn() needs the old dialog to take over from. The
    // new dialog only goes into its slot here; showInBattle() adds it to the stage later.
    const bool goesOn = ui.raceAcceptDialog && Scenes::state() == Scenes::BATTLE_STATE;
    if (goesOn) {
        ui.raceAcceptDialogInBattle = make<RaceBeginDialogInBattle>();
        ui.raceAcceptDialogInBattle->goOn(*ui.raceAcceptDialog);
    }
    ui.closePopup(ui.raceAcceptDialog);
    if (goesOn) awaitAnswer();
}

// Closes both forms of the question. Emptying the battle dialog's slot also cancels one still
// waiting for the battle to load, as showInBattle() then has nothing to show.
void UIRaceMediator::closeDialogs() {
    UIManager& ui = uiManager();
    ui.closePopup(ui.raceAcceptDialog);
    if (const Ref<RaceBeginDialogInBattle> dialog = std::exchange(ui.raceAcceptDialogInBattle, nullptr)) {
        dialog->destroy();
        dialog->leaveParent();
    }
}

// --- The wait for its battle -------------------------------------------------------------------------------------

/// Shows that the competition waits for the answers of its other players. This notice lies above the lobby, but below
/// popups that ask the player something.
void UIRaceMediator::showWait() {
    UIManager& ui = uiManager();
    if (!ui.raceWaitView) ui.raceWaitView = make<RaceBeginWaitView>();
    Stage& stage = *ui.stage();
    const Ref<Sprite>& questions = UIManager::s().ALERT_CONTAINER;
    // Taking the index of the questions' container pushes that container one place up: if it was
    // at 4, the notice gets 4 and the container 5. The index exists only while the container is a
    // direct child of the stage, hence the check.
    if (questions->parent() == ui.stage()) stage.addAt(ui.raceWaitView, stage.indexOf(questions));
    else stage.add(ui.raceWaitView);
    LobbyGround::layBelow(ui.raceWaitView);
    centreOnStage(ui.raceWaitView);
}

void UIRaceMediator::closeWait() {
    UIManager& ui = uiManager();
    // A notice that has no parent stays in its slot, where the next showWait() reuses it.
    if (!ui.raceWaitView || !ui.raceWaitView->parent()) return;
    const Ref<RaceBeginWaitView> view = std::exchange(ui.raceWaitView, nullptr);
    view->leaveParent();
    view->destroy();
}

} // namespace qm
