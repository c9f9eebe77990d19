#pragma once
#include "platform/scene/Node3D.h"

#include <memory>
#include <numbers>

/// Looks along its +z, with +x to the right and +y down; level with `rotationX` at -π/2.
class Camera : public Node3D {
public:
    Camera();
    ~Camera() override;

    double near = 1, far = 20000;
    double fov = std::numbers::pi / 2; // across the view's diagonal
    bool orthographic = false;
    double viewWidth = 800, viewHeight = 600;    // pixels; world units when orthographic
    int lightLevel = 2, particleEffectLevel = 2; // 0 to 2
    bool constrained = false; // the GPU takes little: as with `lightLevel` 0, ambient and directional light only

    /// Turns it towards a point within its parent, upright.
    void lookAt(double x, double y, double z);
    Transform worldToCamera() const { return toGlobal().inverse(); }
    /// From the middle of the view, in pixels, for a point at depth 1.
    double focalLength() const;

    /// False before the first build, and after a change of size or `fov` until the next one.
    bool projectionCalculated() const;
    void resetProjection();
    /// Gathers what is in sight of the tree that it stands in; chains of attached skins are settled before.
    void buildDrawUnits();
    void clearRender(); // drops what was prepared
    /// Writes what was built at the bytes' position.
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
