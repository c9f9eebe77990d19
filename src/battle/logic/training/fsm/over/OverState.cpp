/*
 * Ends the course: sets up the arrow, shows the Escape key at once and congratulates the player a
 * second later. It has no `nextState` of its own, so the machine stays here until `stop`.
 */
#include "battle/logic/training/fsm/over/OverState.h"

#include "battle/logic/battle/QMTrain.h"
#include "battle/logic/sound/QMBattleSoundController.h"
#include "battle/logic/sound/QMBattleSystemEffectSound.h"
#include "battle/logic/training/QMTrainPointSet.h"
#include "battle/protocol/frame/UIModeRecords.h"
#include "platform/loop/EventLoop.h"

namespace qm {

static constexpr int32_t ESCAPE = 27;

OverState::OverState()
    : TrainState("", {},
                 {QMTrainArrow::STATE_POINT, QMTrainArrow::DIRECTION_TARGET, QMTrainPointSet::ARROW_TARGET_OVER}) {}

void OverState::enter() {
    TrainState::enter();
    // The callback captures nothing and looks the battle up when it runs, as the battle may have
    // ended by then.
    EventLoop::current().after(1000, [] { congratulate(); });
    showKey(ESCAPE);
}

void OverState::congratulate() {
    const Ref<QMBattle>& battle = QMBattle::s()._instance;
    if (!battle || !battle->isRunning) return; // the player has already left
    showMainTip("train_task_complete_title", "train_task_complete_content_mobile");
    showCornerTip("train_task_complete_bottom");
    battle->soundController->btlSysEffectSound->playTrainOver();
    reportStep(12);
}

void OverState::keyUpHandler(int32_t keyCode) {
    TrainState::keyUpHandler(keyCode);
    // Comes after the base handler's command to dispose of the pressed key, so that the hint has
    // the last word.
    showKey(ESCAPE);
}

void OverState::leave() {
    TrainState::leave();
    command({TrainUIData::CMD_DISPOSEMAINTIP, TrainUIData::CMD_DISPOSECORNERTIP, TrainUIData::CMD_DISPOSEKEY});
}

} // namespace qm
