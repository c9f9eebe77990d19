/*
 * Shows the way back to `target` and plays the alarm from `enter` until `leave`, which also runs
 * if the machine stops on the way.
 */
#include "battle/logic/training/fsm/train/ReturnToAreaState.h"

#include "battle/logic/battle/QMTrain.h"
#include "battle/logic/sound/QMBattleSoundController.h"
#include "battle/logic/sound/QMBattleSystemEffectSound.h"

namespace qm {

void ReturnToAreaState::enter() {
    showWay("train_return_to_");
    training().soundController->btlSysEffectSound->playTrainAlert();
}

void ReturnToAreaState::leave() {
    WayState::leave();
    training().soundController->btlSysEffectSound->stopTrainAlert();
    hideWay();
}

} // namespace qm
