#pragma once
#include "battle/logic/model/camera/QMBattleCamera.h"

namespace qm {

/// Looks at a point from behind, as far as the map leaves room; before the first life and after each death.
class QMBattleHoverCamera : public QMBattleCamera {
public:
    static constexpr double RotateSmooth = 0.66; // of the angle that is left, each step
    static constexpr double distance = 250;
    static constexpr int32_t smoothTime = 250; // milliseconds until it is that far away

    void resetRotation();
    void turnBy(double pitch, double yaw); // by hand
    void keepTargetInView();               // no longer up to the killer
    void resetDistance() { _curDistance = 0; }
    void showBangShake(double deltaX, double deltaZ); // of the next step only
    void update(double deltaTime) override;

    double targetRotationX = -90, targetRotationZ = 90; // degrees; -90 is level
    Vector3 followPoint{0, 0, 1000};

private:
    void turn();
    Vector3 freeOffset(const Vector3& offset) const;

    double _curDistance = 0;
    double _bangShakeDeltaX = 0, _bangShakeDeltaZ = 0;
};

} // namespace qm
