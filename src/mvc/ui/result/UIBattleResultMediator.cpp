/*
 * Opens and closes three kinds of result screen on notification: for rooms and clans, for the
 * ladder and for competitions. `UIManager` holds each view in a slot of its own; showing reuses
 * the view found there or makes one, and disposing empties the slot. The `ResultMediator` that
 * answers the buttons is created after the slot is filled and removed before it is emptied.
 */
#include "mvc/ui/result/UIBattleResultMediator.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/models/room/RoomProxy.h"
#include "mvc/ui/common/components/LobbyGround.h"
#include "mvc/ui/common/fitToStage.h"
#include "mvc/ui/LogicMediatorManager.h"
#include "mvc/ui/race/RaceBeginDialogInBattle.h"
#include "mvc/ui/race/RaceOverView.h"
#include "mvc/ui/result/BattleResultView.h"
#include "mvc/ui/result/BattleResultView2.h"
#include "mvc/ui/result/ResultMediator.h"
#include "mvc/ui/UIManager.h"
#include "platform/display/tree/Stage.h"

namespace qm {

std::vector<std::string> UIBattleResultMediator::listNotificationInterests() {
    return {Names::SHOW_RESULT_VIEW,           Names::DISPOSE_RESULT_VIEW,   Names::SHOW_LADDER_RESULT_VIEW,
            Names::DISPOSE_LADDER_RESULT_VIEW, Names::SHOW_RACE_RESULT_VIEW, Names::DISPOSE_RACE_RESULT_VIEW};
}

// The last branch takes whatever name isn't compared above it. This works as long as the list of
// interests holds just these six names; a seventh needs its own branch before the final `else`.
void UIBattleResultMediator::handleNotification(const Notification& notification) {
    const std::string& name = notification.name;
    if (name == Names::SHOW_RESULT_VIEW) showResult();
    else if (name == Names::DISPOSE_RESULT_VIEW) disposeResult();
    else if (name == Names::SHOW_LADDER_RESULT_VIEW) showLadderResult();
    else if (name == Names::DISPOSE_LADDER_RESULT_VIEW) disposeLadderResult();
    else if (name == Names::SHOW_RACE_RESULT_VIEW) showRaceResult();
    else disposeRaceResult();
}

/// Makes the mediator that answers the buttons of a result. `UIManager` must hold the view already.
static void answerButtons() { LogicMediatorManager::instance().createMediator<ResultMediator>(ResultMediator::NAME); }
static void stopAnswering() { LogicMediatorManager::instance().removeMediator(ResultMediator::NAME); }

/// Puts a result on top of the stage, but below a call to a competition that still waits for the player's answer.
static void lay(const Ref<DisplayObject>& result) {
    const UIManager& ui = UIManager::instance();
    ui.stage()->add(result);
    LobbyGround::layBelow(result);
    // The call counts as waiting while it has a parent. Adding it a second time moves it above the
    // result, which was added after it.
    const Ref<RaceBeginDialogInBattle>& call = ui.raceAcceptDialogInBattle;
    if (call && call->parent()) ui.stage()->add(call);
}

// --- Rooms and clans ---------------------------------------------------------------------------------------------

void UIBattleResultMediator::showResult() {
    roomProxy()->quitFromBattle = true;
    // A reference to the slot, not a copy: the assignment below stores the view in `UIManager`
    // before `answerButtons()` needs it there.
    Ref<BattleResultView>& view = uiManager().resultView;
    if (!view) view = make<BattleResultView>();
    answerButtons();
    lay(view);
    fitToStage(view, 948, 575);
}

void UIBattleResultMediator::disposeResult() {
    stopAnswering();
    dispose(std::exchange(uiManager().resultView, nullptr));
}

// --- The ladder --------------------------------------------------------------------------------------------------

void UIBattleResultMediator::showLadderResult() {
    Ref<BattleResultView2>& view = uiManager().ladderResultView;
    if (!view) view = make<BattleResultView2>();
    answerButtons();
    fitToStage(view, view->width(), view->height() / view->scaleY());
    lay(view);
}

void UIBattleResultMediator::disposeLadderResult() {
    stopAnswering();
    // Taken out by value: the slot is already empty while the view is torn down, and this
    // reference keeps the view alive until the method ends.
    const Ref<BattleResultView2> view = std::exchange(uiManager().ladderResultView, nullptr);
    if (!view) return;
    view->leaveParent();
    view->destroy();
}

// --- Competitions ------------------------------------------------------------------------------------------------

void UIBattleResultMediator::showRaceResult() {
    Ref<RaceOverView>& view = uiManager().raceResultView;
    if (!view) view = make<RaceOverView>();
    answerButtons();
    lay(view);
    centreOnStage(view);
}

void UIBattleResultMediator::disposeRaceResult() {
    stopAnswering();
    const Ref<RaceOverView> view = std::exchange(uiManager().raceResultView, nullptr);
    // With no view open there is nothing to tear down, but the mediator has been removed in either
    // case.
    if (!view) return;
    view->leaveParent();
    view->destroy();
}

} // namespace qm
