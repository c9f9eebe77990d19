#pragma once
#include "battle/logic/training/fsm/train/TrainState.h"

namespace qm {

/// Leads the player to the next exercise.
class MoveToAreaState : public WayState {
public:
    void enter() override;
    void leave() override;
};

} // namespace qm
