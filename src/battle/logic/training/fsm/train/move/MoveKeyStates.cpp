/*
 * Runs the lessons for left, right, forward and back with one class, which differ just in the data
 * of their `Lesson`. Their order lies in the `next` members. The base class measures the keys in
 * `work`, and `nextState` here asks whether the lesson's key was held long enough.
 */
#include "battle/logic/training/fsm/train/move/MoveKeyStates.h"

#include "battle/logic/battle/QMTrain.h"
#include "battle/logic/training/QMTrainPointSet.h"
#include "battle/protocol/frame/UIModeRecords.h"

namespace qm {

MoveLeftState::MoveLeftState()
    : MoveKeyState({"2032", 'A', QMTrainArrow::DIRECTION_LEFT, "train_task_move_left_title",
                    "train_task_move_left_content_mobile", &States::STATE_MoveRightState, 3}) {}
MoveRightState::MoveRightState()
    : MoveKeyState({"2033", 'D', QMTrainArrow::DIRECTION_RIGHT, "train_task_move_right_title",
                    "train_task_move_right_content", &States::STATE_MoveForwardState}) {}
MoveForwardState::MoveForwardState()
    : MoveKeyState({"2034", 'W', QMTrainArrow::DIRECTION_FORWARD, "train_task_move_forward_title",
                    "train_task_move_forward_content_mobile", &States::STATE_MoveBackState}) {}
// The last two values are `step` 0 and `level` 1: this lesson reports no step, but ends the first
// level.
MoveBackState::MoveBackState()
    : MoveKeyState({"2035", 'S', QMTrainArrow::DIRECTION_BACK, "train_task_move_back_title",
                    "train_task_move_back_content_mobile", &States::STATE_MoveAlongLineState, 0, 1}) {}

MoveKeyState::MoveKeyState(const Lesson& lesson)
    : MoveTrainState(lesson.code, {QMTrainArrow::STATE_NAVIGATE, lesson.direction, QMTrainPointSet::ARROW_TARGET_MOVE}),
      _lesson(lesson) {}

void MoveKeyState::enter() {
    MoveTrainState::enter();
    showMainTip(_lesson.title, _lesson.content);
    showCornerTip("train_main_bottom");
    showKey(_lesson.key);
    if (_lesson.step) reportStep(_lesson.step);
}

Ref<BaseState> MoveKeyState::nextState() {
    const Ref<BaseState> next = MoveTrainState::nextState();
    // Running away or reaching the far end goes before a held key, and the lesson then isn't
    // completed.
    if (next != Ref<BaseState>(this) || !isHeld(_lesson.key)) return next;
    complete();
    training().showLevelFinish(_lesson.level);
    // `next` points to a member of `States`, so the following state is looked up now and needn't
    // exist when the lesson is built.
    return s().*_lesson.next;
}

void MoveKeyState::keyUpHandler(int32_t keyCode) {
    MoveTrainState::keyUpHandler(keyCode);
    showKey(_lesson.key);
}

void MoveKeyState::leave() {
    MoveTrainState::leave();
    command({TrainUIData::CMD_DISPOSEMAINTIP, TrainUIData::CMD_DISPOSEKEY});
}

} // namespace qm
