#pragma once
#include "battle/logic/training/fsm/train/TrainState.h"

namespace qm {

/// The end of the course: congratulates the player, who may leave when he likes.
class OverState : public TrainState {
public:
    OverState();
    void enter() override;
    void leave() override;
    void keyUpHandler(int32_t keyCode) override;

private:
    static void congratulate();
};

} // namespace qm
