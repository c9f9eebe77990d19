#pragma once
#include "battle/logic/training/fsm/train/move/MoveTrainState.h"

namespace qm {

/// The player is to walk to the far end of the first ground.
class MoveAlongLineState : public MoveTrainState {
public:
    MoveAlongLineState();
    void enter() override;
    void leave() override;
    Ref<BaseState> nextState() override;
};

} // namespace qm
