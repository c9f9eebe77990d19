#pragma once
#include "platform/core/Ref.h"

namespace qm {

/// Shakes the view after an explosion; the nearer the explosion, the more.
class QMBattleBangShakeEffect : public Object {
public:
    void active(double distance);  // `distance`: to the explosion; no shaking if too far away
    void update(double deltaTime); // to be called before the camera's update

    double bangShakePower() const { return power_; }
    double bangShakeTime() const { return time_; }
    static constexpr double bangShakePowerScale = 200, bangShakeDamp = 0.2, bangShakePeriod = 1.5,
                            bangShakeVanishThreshold = 0.05;

private:
    double power_ = 0, time_ = 0;
    double side_ = 0, height_ = 0; // the camera's displacement in this step
};

} // namespace qm
