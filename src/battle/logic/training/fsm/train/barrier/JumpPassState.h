#pragma once
#include "battle/logic/training/fsm/train/TrainState.h"

namespace qm {

/// An exercise at the barrier.
class BarrierTrainState : public TrainState {
protected:
    BarrierTrainState(std::string code, Arrow arrow) : TrainState(std::move(code), {"barrier"}, std::move(arrow)) {}
};

/// The player must jump over the barrier.
class JumpPassState : public BarrierTrainState {
public:
    JumpPassState();
    void enter() override;
    void leave() override;
    Ref<BaseState> nextState() override;
    void keyUpHandler(int32_t keyCode) override;

private:
    bool CONDITION_PassTheArea() const;
};

} // namespace qm
