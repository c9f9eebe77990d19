#pragma once
#include "battle/logic/training/fsm/train/move/MoveTrainState.h"

namespace qm {

/// The player must walk to the far end of the first training area.
class MoveAlongLineState : public MoveTrainState {
public:
    MoveAlongLineState();
    void enter() override;
    void leave() override;
    Ref<BaseState> nextState() override;
};

} // namespace qm
