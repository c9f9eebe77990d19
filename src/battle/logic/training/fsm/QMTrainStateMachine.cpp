/*
 * Runs one state at a time: a change calls `leave` on the old state before `enter` on the new one.
 */
#include "battle/logic/training/fsm/QMTrainStateMachine.h"

namespace qm {

QMTrainStateMachine::QMTrainStateMachine() : current_state(BaseState::s().STATE_IntroductionState) {
    current_state->enter();
}

void QMTrainStateMachine::work() {
    if (current_state) current_state->work();
}

void QMTrainStateMachine::update() {
    if (!current_state) return;
    const Ref<BaseState> next = current_state->nextState();
    if (next == current_state) return;
    current_state->leave();
    current_state = next;
    current_state->enter();
}

void QMTrainStateMachine::stop() {
    // `current_state` is already null when `leave` runs, and a second `stop` does nothing.
    if (const Ref<BaseState> last = std::exchange(current_state, nullptr)) last->leave();
}

} // namespace qm
