#pragma once
#include "platform/core/Ref.h"
#include "platform/scene/Vector3.h"

#include <numbers>

class Camera;

namespace qm {

class ToolConfig;

/// A view of the battle. Characters give their angles in degrees, the engine's camera takes radians.
class QMBattleCamera : public Object {
public:
    virtual void init(const Ref<ToolConfig>& config);
    void dispose();
    virtual void update(double /*deltaTime*/) {} // a step, in units of 50 ms
    const Ref<Camera>& camera() const { return _camera; }

    // --- How much is seen ----------------------------------------------------------------------------------------
    /// View levels 0 to 2, each wider than the one before; any other is 0.
    void resetResolution(int32_t viewLevel, double width, double height);
    void setQuality(int32_t quality); // 0 to 2
    void resetFov();                  // without the zoom
    void onReize();
    int32_t viewLevel() const { return _viewLevel; }
    double fov() const { return _fov; } // in degrees, of view level 0
    void setFov(double degrees);
    double sFov = 1;                          // zoom: a factor on the field of view
    double defaultFov = std::numbers::pi / 2; // of the view level, in radians

    /// Of length 1; not-a-number without a camera.
    void getDirection(Vector3& direction) const;

protected:
    Ref<Camera> _camera;

private:
    double fovOfLevel() const;
    void applyFov();

    double _fov = 90;
    int32_t _viewLevel = 0;
};

} // namespace qm
