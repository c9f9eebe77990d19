#pragma once
#include "battle/logic/training/fsm/BaseState.h"
#include "battle/logic/training/QMTrainArrow.h"

#include <span>

namespace qm {

/// A state after the introduction. Sets up the arrow, and shows the keys that are pressed.
class TrainState : public BaseState {
public:
    /// Where an exercise takes place.
    struct Place {
        std::string name;                   // part of the keys of the texts shown on the way there, such as "shoot"
        std::optional<Vector3> location;    // where the arrow leads the player
        std::span<const Vector3> area = {}; // where the player must stay; empty: anywhere
        int32_t stepOnTheWay = 0;           // tutorial step counted in the statistics on the way there; 0: none
    };

    void enter() override;
    void leave() override;
    bool isInArea() const override;
    virtual void keyDownHandler(int32_t keyCode);
    virtual void keyUpHandler(int32_t keyCode);
    const Place& place() const { return _place; }

protected:
    struct Arrow {
        int32_t state = QMTrainArrow::STATE_IDLE, direction = QMTrainArrow::DIRECTION_FORWARD;
        std::optional<Vector3> target;
    };
    TrainState(std::string code, Place place, Arrow arrow)
        : BaseState(std::move(code)), _arrow(std::move(arrow)), _place(std::move(place)) {}

    bool isAt(std::span<const Vector3> area) const;
    /// The state that leads the player back. This exercise then goes on.
    Ref<BaseState> returnToArea();
    /// The state that leads the player to `exercise`, which begins once he is there.
    static Ref<BaseState> moveTo(const Ref<BaseState>& exercise);

    Arrow _arrow;

private:
    void setUpArrow() const;

    const Place _place;
    bool _tab_showed = false;
};

/// Leads the player to the place of an exercise.
class WayState : public TrainState {
public:
    Ref<BaseState> nextState() override;
    Ref<TrainState> target;

protected:
    WayState() : TrainState("", {}, {}) {}
    void showWay(const std::string& text); // the texts' language keys begin with `text` and the exercise's name
    void hideWay();
};

} // namespace qm
