#pragma once
#include "battle/logic/model/camera/QMBattleCamera.h"

namespace qm {

/// Looks at a point from `distance`, or from closer if the map is in the way. Used before the first life and after each
/// death.
class QMBattleHoverCamera : public QMBattleCamera {
public:
    static constexpr double RotateSmooth = 0.66; // share of the remaining angle by which it turns in each step
    static constexpr double distance = 250;
    static constexpr int32_t smoothTime = 250; // milliseconds in which it moves away to `distance`

    void resetRotation();
    void turnBy(double pitch, double yaw); // turns the view by player input, in degrees
    /// Limits upward pitch to 20 degrees, or the target could leave the view: the camera never sinks below it.
    void keepTargetInView();
    void resetDistance() { _curDistance = 0; }
    void showBangShake(double deltaX, double deltaZ); // applies to the next step only
    void update(double deltaTime) override;
    /// Whether the map has pushed the camera so close that a body at `followPoint` would fill the picture.
    bool isInBody() const { return _freeDistance < 60; }

    double targetRotationX = -90, targetRotationZ = 90; // degrees; X: pitch, -90 is horizontal; Z: yaw
    Vector3 followPoint{0, 0, 1000};

private:
    void turn();
    Vector3 freeOffset(const Vector3& offset) const;

    double _curDistance = 0, _freeDistance = 0; // wanted; as far as the map lets it go
    double _bangShakeDeltaX = 0, _bangShakeDeltaZ = 0;
};

} // namespace qm
