#pragma once
#include "platform/scene/Mesh.h"

#include <limits>

/// A rectangle with a material for each face; its normal is +z, the picture's top lies at +y. A one-sided one lies on a wall
/// or the ground: when it is seen through, other such things come over it.
class Plane : public Mesh {
public:
    Plane(double width, double height, bool twoSided = false);
    void setMaterials(const Ref<Material>& front, const Ref<Material>& back); // the back shows only when two-sided

protected:
    Ref<Node3D> copy() const override;
};

/// A picture that faces the camera.
class Sprite3D : public Node3D {
public:
    Sprite3D(double width, double height, Ref<Material> material);

    double width, height;                // world units
    double originX = 0.5, originY = 0.5; // the node's place in the picture, from its top left: 1 below stands it on it
    double shift = 0;                    // to the right
    double depthOffset = 0; // towards the camera, for what else would cover it; it looks as large as before
    double rotation = 0;    // in the picture's plane, counterclockwise
    bool alwaysOnTop = false;
    bool perspectiveScale = true; // off: a unit is a pixel of the view
    Ref<Material> material;

    // An atlas of equal cells, numbered row by row; the frame wraps.
    int columns = 1, rows = 1, frame = 0;

    double distance() const { return distance_; } // to the camera in the last build; infinite before the first

protected:
    Ref<Node3D> copy() const override;
    void draw(DrawList& list, const Transform& toWorld) override;

private:
    double distance_ = std::numeric_limits<double>::infinity();
};
