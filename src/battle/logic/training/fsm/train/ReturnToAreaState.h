#pragma once
#include "battle/logic/training/fsm/train/TrainState.h"

namespace qm {

/// The player has run away from an exercise: an alarm sounds until he is back.
class ReturnToAreaState : public WayState {
public:
    void enter() override;
    void leave() override;
};

} // namespace qm
