#pragma once
#include "battle/logic/training/fsm/BaseState.h"

namespace qm {

/// Welcomes the player until the render side accepts his input: then the exercises begin.
class IntroductionState : public BaseState {
public:
    IntroductionState() : BaseState("2031") {}
    void enter() override;
    void leave() override;
    Ref<BaseState> nextState() override;
    void mouseDownHandler(); // begins the exercises if the render side accepts the player's input

private:
    bool CONDITION_start_train() const { return _passed > 0; }

    int32_t _passed = 0;
};

} // namespace qm
