/*
 * Times the four movement keys and watches where the player is in the first training area. The key
 * handlers just set a flag; `work` turns it into time, which `isHeld` reads.
 */
#include "battle/logic/training/fsm/train/move/MoveTrainState.h"

#include "battle/logic/training/QMTrainPointSet.h"
#include "battle/protocol/frame/UIModeRecords.h"
#include "platform/loop/Clock.h"

namespace qm {

MoveTrainState::MoveTrainState(std::string code, Arrow arrow)
    : TrainState(std::move(code), {"move", QMTrainPointSet::TRAIN_MOVE_LOCATION, QMTrainPointSet::TRAIN_MOVE_AREA},
                 std::move(arrow)),
      _last_time(Clock::runtimeMs()) {}

/// Forgets which keys were pressed: they may have been released during another exercise.
void MoveTrainState::enter() {
    for (Key& key : _keys) key.pressed = false, key.interval = 0;
    // Otherwise a key pressed before the first `work` would be credited with the time since this
    // state last ran.
    _last_time = Clock::runtimeMs();
    TrainState::enter();
    command({TrainUIData::CMD_SHOWMOUSEMOVE});
}

void MoveTrainState::leave() {
    TrainState::leave();
    command({TrainUIData::CMD_DISPOSEMOUSEMOVE});
}

bool MoveTrainState::isFinished() const { return isAt(QMTrainPointSet::TRAIN_MOVE_FINISH); }

Ref<BaseState> MoveTrainState::nextState() {
    if (!isInArea()) return returnToArea();
    if (isFinished()) return s().STATE_JumpPassState;
    return Ref(this);
}

// --- Keys --------------------------------------------------------------------------------------------------------

void MoveTrainState::setPressed(int32_t keyCode, bool pressed) {
    for (Key& key : _keys)
        if (key.code == keyCode) key.pressed = pressed;
}

void MoveTrainState::work() {
    const int64_t now = Clock::runtimeMs(), elapsed = now - std::exchange(_last_time, now);
    // Release sets the time back to 0, so short presses don't add up. With steps of 20 ms a held
    // key reaches 20, 40, then 60, and counts as held in the third step.
    for (Key& key : _keys) key.interval = key.pressed ? key.interval + elapsed : 0;
}

bool MoveTrainState::isHeld(int32_t keyCode) const {
    for (const Key& key : _keys)
        if (key.code == keyCode) return key.interval > PRESS_LENGTH;
    return false;
}

} // namespace qm
