/*
 * Shows the welcome texts and waits for a mouse press that counts; the next call of `nextState`
 * then hands over to the first movement exercise.
 */
#include "battle/logic/training/fsm/intro/IntroductionState.h"

#include "battle/logic/battle/QMTrain.h"
#include "battle/protocol/frame/UIModeRecords.h"

namespace qm {

void IntroductionState::enter() {
    showMainTip("train_intro_title", "train_intro_content");
    showCornerTip("train_intro_bottom");
    reportStep(2);
}

void IntroductionState::leave() {
    BaseState::leave();
    command({TrainUIData::CMD_DISPOSEMAINTIP, TrainUIData::CMD_DISPOSECORNERTIP, TrainUIData::CMD_DISPOSEMOUSELEFT,
             TrainUIData::CMD_DISPOSEBACKGROUNDMASK});
}

Ref<BaseState> IntroductionState::nextState() {
    if (!CONDITION_start_train()) return Ref(this);
    complete();
    return s().STATE_MoveLeftState;
}

void IntroductionState::mouseDownHandler() {
    // A press while the flag is unset is dropped, so the player must press again.
    if (training().isFullScreenInteractive) ++_passed;
}

} // namespace qm
