#pragma once
#include "platform/core/Ref.h"
#include "platform/scene/Vector3.h"

#include <optional>

class Skin;

namespace qm {

/// The arrow that guides the player through the training course. It either floats ahead of him and shows a direction,
/// or hovers above a place and points at it.
class QMTrainArrow : public Object {
public:
    enum State : int32_t { STATE_IDLE = 0, STATE_NAVIGATE = 1, STATE_POINT = 2, STATE_FLYING = 3 };
    enum Direction : int32_t {
        DIRECTION_RIGHT = -1,
        DIRECTION_LEFT = -2,
        DIRECTION_FORWARD = -3,
        DIRECTION_BACK = -4,
        DIRECTION_TARGET = -5
    };

    explicit QMTrainArrow(Ref<Skin> model);
    ~QMTrainArrow() override;
    void update(double deltaTime); // in units of 50 ms

    const Ref<Skin> model;
    int32_t state = STATE_IDLE, turn = DIRECTION_FORWARD;
    std::optional<Vector3> target;
    // --- What it does once it has flown there --------------------------------------------------------------------
    int32_t flyTargetState = STATE_IDLE, flyTargetDirection = 0;
    std::optional<Vector3> flyTargetPosition;

private:
    static constexpr double _distance = 600, _height = 300, _flySpeed = 60, _swirlSpeed = 0.1;

    void navigate();
    double heading() const;
    void point();
    void fly(double deltaTime);
};

} // namespace qm
