#pragma once
#include "battle/logic/training/fsm/train/TrainState.h"

namespace qm {

/// The player must make a grenade explode in the marked field.
class GrenadeState : public TrainState {
public:
    GrenadeState();
    void enter() override;
    void leave() override;
    void work() override;
    Ref<BaseState> nextState() override;
    void keyUpHandler(int32_t keyCode) override;

private:
    bool CONDITION_CompleteGrenade() const;
};

} // namespace qm
