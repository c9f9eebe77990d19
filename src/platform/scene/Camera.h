#pragma once
#include "platform/scene/Node3D.h"

#include <memory>
#include <numbers>

/// A camera. Looks along its own +z axis, with +x to the right and +y down. As the world's z axis points up, a
/// `rotationX` of -π/2 makes it look horizontally.
class Camera : public Node3D {
public:
    Camera();
    ~Camera() override;

    double near = 1, far = 20000;
    double fov = std::numbers::pi / 2; // radians, across the view's diagonal
    bool orthographic = false;
    double viewWidth = 800, viewHeight = 600;    // pixels; world units when orthographic
    int lightLevel = 2, particleEffectLevel = 2; // quality settings, 0 (lowest) to 2
    bool constrained = false; // for weak GPUs: only ambient and directional light, as with `lightLevel` 0

    /// Turns the camera towards a point in its parent's coordinates, without tilting it sideways.
    void lookAt(double x, double y, double z);
    Transform worldToCamera() const { return toGlobal().inverse(); }
    /// Focal length in pixels: how far from the middle of the view a point with x = 1 and z = 1 appears.
    double focalLength() const;

    /// Whether the last `buildDrawUnits` used the present view size and `fov`.
    bool projectionCalculated() const;
    void resetProjection();
    /// Moves attached skins, such as held weapons, into place. Then collects the draw calls for what the camera sees.
    void buildDrawUnits();
    void clearRender(); // drops what the last `buildDrawUnits` has collected
    /// Writes what the last `buildDrawUnits` has collected, at the current position of `bytes`.
    void writeDrawData(ByteArray& bytes);

protected:
    Ref<Node3D> copy() const override;

private:
    struct Projection {
        double width = 0, height = 0, fov = 0;
        bool orthographic = false;
        bool operator==(const Projection&) const = default;
    };
    Projection projection() const { return {viewWidth, viewHeight, fov, orthographic}; }
    Projection calculated_;
    std::unique_ptr<DrawList> list_;
};
