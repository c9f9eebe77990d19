#pragma once
#include "platform/core/Ref.h"
#include "platform/scene/Vector3.h"

#include <numbers>

class Camera;

namespace qm {

class ToolConfig;

/// A view of the battle. Characters have their angles in degrees; the engine's camera uses radians.
class QMBattleCamera : public Object {
public:
    virtual void init(const Ref<ToolConfig>& config);
    void dispose();
    virtual void update(double /*deltaTime*/) {} // `deltaTime`: in units of 50 ms
    const Ref<Camera>& camera() const { return _camera; }

    // --- Field of view -------------------------------------------------------------------------------------------
    /// `viewLevel`: 0 to 2, each wider than the one before; other values count as 0.
    void resetResolution(int32_t viewLevel, double width, double height);
    void setQuality(int32_t quality); // 0 (lowest) to 2
    void resetFov();                  // ends the zoom
    void onReize();
    int32_t viewLevel() const { return _viewLevel; }
    double fov() const { return _fov; } // in degrees, before `viewLevel` widens it
    void setFov(double degrees);
    double sFov = 1;                          // zoom: factor of the field of view
    double defaultFov = std::numbers::pi / 2; // field of view without zoom, in radians; depends on `viewLevel`

    /// Stores the viewing direction as a unit vector; all values are NaN without a camera.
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
