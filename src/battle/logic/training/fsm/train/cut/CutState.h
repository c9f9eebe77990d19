#pragma once
#include "battle/logic/training/fsm/train/TrainState.h"

namespace qm {

/// The player must hit targets with the knife.
class CutState : public TrainState {
public:
    CutState();
    void enter() override;
    void leave() override;
    void work() override;
    Ref<BaseState> nextState() override;
    void keyUpHandler(int32_t keyCode) override;

private:
    bool CONDITION_CompleteCut() const;
};

} // namespace qm
