#pragma once
#include "battle/logic/training/fsm/train/TrainState.h"

namespace qm {

/// On the way to the next exercise.
class MoveToAreaState : public WayState {
public:
    void enter() override;
    void leave() override;
};

} // namespace qm
