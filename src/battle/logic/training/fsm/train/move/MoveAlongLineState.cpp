/*
 * Passes the player when he walks out of the first training area, where the base class would call
 * him back, and sends him on to the barrier.
 */
#include "battle/logic/training/fsm/train/move/MoveAlongLineState.h"

#include "battle/logic/training/QMTrainPointSet.h"
#include "battle/protocol/frame/UIModeRecords.h"

namespace qm {

MoveAlongLineState::MoveAlongLineState()
    : MoveTrainState("2036", {QMTrainArrow::STATE_POINT, QMTrainArrow::DIRECTION_TARGET,
                              QMTrainPointSet::ARROW_TARGET_ALONGLINE}) {}

void MoveAlongLineState::enter() {
    MoveTrainState::enter();
    showMainTip("train_task_follow_line_title", "train_task_follow_line_content_mobile");
    showCornerTip("train_main_bottom");
    reportStep(4);
}

/// Leaving the training area counts as reaching its far end, not as running away.
Ref<BaseState> MoveAlongLineState::nextState() {
    // The base class's own test for a player outside the area can't succeed from here, since he
    // was just found inside.
    if (isInArea()) return MoveTrainState::nextState();
    complete();
    return moveTo(s().STATE_JumpPassState);
}

void MoveAlongLineState::leave() {
    MoveTrainState::leave();
    command({TrainUIData::CMD_DISPOSEMAINTIP});
}

} // namespace qm
