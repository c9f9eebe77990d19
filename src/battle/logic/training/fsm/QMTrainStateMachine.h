#pragma once
#include "battle/logic/training/fsm/BaseState.h"

namespace qm {

/// Leads through the training course, from its introduction on.
class QMTrainStateMachine : public Object {
public:
    QMTrainStateMachine();
    void work();
    void update(); // changes the state at most once
    void stop();

    Ref<BaseState> current_state; // null after `stop`
};

} // namespace qm
