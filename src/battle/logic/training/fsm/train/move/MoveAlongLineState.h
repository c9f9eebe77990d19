#pragma once
#include "battle/logic/training/fsm/train/move/MoveTrainState.h"

namespace qm {

/// Down the ground to its far end.
class MoveAlongLineState : public MoveTrainState {
public:
    MoveAlongLineState();
    void enter() override;
    void leave() override;
    Ref<BaseState> nextState() override;
};

} // namespace qm
