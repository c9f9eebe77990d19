#pragma once
#include "battle/logic/training/fsm/train/TrainState.h"

#include <array>

namespace qm {

/// An exercise in the first training area. A player who reaches the area's far end goes on to the barrier at once.
/// Measures how long the movement keys are held.
class MoveTrainState : public TrainState {
public:
    static constexpr int32_t PRESS_LENGTH = 50; // ms

    void enter() override;
    void leave() override;
    void work() override;
    Ref<BaseState> nextState() override;
    void moveKeyDownHandler(int32_t keyCode) { setPressed(keyCode, true); }
    void moveKeyUpHandler(int32_t keyCode) { setPressed(keyCode, false); }

protected:
    MoveTrainState(std::string code, Arrow arrow);
    bool isFinished() const;
    bool isHeld(int32_t keyCode) const;

private:
    struct Key {
        int32_t code;
        bool pressed = false;
        int64_t interval = 0; // ms
    };
    void setPressed(int32_t keyCode, bool pressed);

    std::array<Key, 4> _keys{{{'W'}, {'S'}, {'A'}, {'D'}}};
    int64_t _last_time;
};

} // namespace qm
