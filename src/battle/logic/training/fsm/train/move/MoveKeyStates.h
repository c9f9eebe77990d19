#pragma once
#include "battle/logic/training/fsm/train/move/MoveTrainState.h"

namespace qm {

/// The player must hold down one of the movement keys.
class MoveKeyState : public MoveTrainState {
public:
    void enter() override;
    void leave() override;
    Ref<BaseState> nextState() override;
    void keyUpHandler(int32_t keyCode) override;

protected:
    struct Lesson {
        const char* code;
        int32_t key, direction;
        const char *title, *content;
        Ref<BaseState> States::* next;
        // `step`: tutorial step counted in the statistics when the lesson starts; 0: none
        // `level`: level that ends with the lesson; 0: none
        int32_t step = 0, level = 0;
    };
    explicit MoveKeyState(const Lesson& lesson);

private:
    const Lesson _lesson;
};

struct MoveLeftState : MoveKeyState {
    MoveLeftState();
};
struct MoveRightState : MoveKeyState {
    MoveRightState();
};
struct MoveForwardState : MoveKeyState {
    MoveForwardState();
};
struct MoveBackState : MoveKeyState {
    MoveBackState();
};

} // namespace qm
