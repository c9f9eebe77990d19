/*
 * Passes the player once his recorded position lies in the field between four fixed points, then
 * ends level 2 and leads him to the shooting exercise. The space key is just a hint: what is
 * tested is the place, not the key or the jump. The exercise has no area to stay in, so nothing
 * here calls the player back.
 */
#include "battle/logic/training/fsm/train/barrier/JumpPassState.h"

#include "battle/logic/battle/QMTrain.h"
#include "battle/logic/training/QMTrainPointSet.h"
#include "battle/logic/training/QMTrainRecord.h"
#include "battle/logic/util/GeometryUtil.h"
#include "battle/protocol/frame/UIModeRecords.h"

namespace qm {

using Points = QMTrainPointSet;

JumpPassState::JumpPassState()
    : BarrierTrainState("2037",
                        {QMTrainArrow::STATE_POINT, QMTrainArrow::DIRECTION_TARGET, Points::ARROW_TARGET_JUMP}) {}

void JumpPassState::enter() {
    BarrierTrainState::enter();
    showMainTip("train_task_jump_pass_barrier_title", "train_task_jump_pass_barrier_content_mobile");
    showCornerTip("train_main_bottom_mobile");
    showKey(' ');
    reportStep(5);
}

bool JumpPassState::CONDITION_PassTheArea() const {
    return GeometryUtil::isIn(training().trainRecord()->localPosition, Points::JUMP_AREA_A, Points::JUMP_AREA_B,
                              Points::JUMP_AREA_C, Points::JUMP_AREA_D);
}

Ref<BaseState> JumpPassState::nextState() {
    if (!CONDITION_PassTheArea()) return Ref(this);
    complete();
    training().showLevelFinish(2);
    return moveTo(s().STATE_NormalShootState);
}

void JumpPassState::keyUpHandler(int32_t keyCode) {
    BarrierTrainState::keyUpHandler(keyCode);
    // Shows the hint again after the base handler has disposed of the pressed key.
    showKey(' ');
}

void JumpPassState::leave() {
    BarrierTrainState::leave();
    command({TrainUIData::CMD_DISPOSEMAINTIP, TrainUIData::CMD_DISPOSEKEY});
}

} // namespace qm
