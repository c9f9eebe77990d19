#pragma once
#include "battle/logic/training/fsm/train/TrainState.h"

namespace qm {

/// An exercise with a gun.
class ShootTrainState : public TrainState {
public:
    void enter() override;
    void leave() override;
    Ref<BaseState> nextState() override;

protected:
    explicit ShootTrainState(std::string code);
};

/// The player must shoot targets without squatting.
class NormalShootState : public ShootTrainState {
public:
    NormalShootState() : ShootTrainState("2040") {}
    void enter() override;
    void leave() override;
    void work() override;
    Ref<BaseState> nextState() override;

private:
    bool CONDITION_CompleteNormalShoot() const;
};

} // namespace qm
