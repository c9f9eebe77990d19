/*
 * Shows the way to `target`, which must be set before `enter` reads its place.
 */
#include "battle/logic/training/fsm/train/MoveToAreaState.h"

namespace qm {

void MoveToAreaState::enter() {
    if (const int32_t step = target->place().stepOnTheWay) reportStep(step);
    showWay("train_task_move_to_");
}

void MoveToAreaState::leave() {
    WayState::leave();
    hideWay();
}

} // namespace qm
