#pragma once
#include "platform/scene/Mesh.h"

#include <limits>

/// A rectangle with one material per side. Its normal is +z, and the picture's top lies at +y. One-sided planes count
/// as decals on a wall or the ground: if transparent, they are drawn before other transparent surfaces.
class Plane : public Mesh {
public:
    Plane(double width, double height, bool twoSided = false);
    void setMaterials(const Ref<Material>& front, const Ref<Material>& back); // `back` shows only if two-sided

protected:
    Ref<Node3D> copy() const override;
};

/// A picture that faces the camera.
class Sprite3D : public Node3D {
public:
    Sprite3D(double width, double height, Ref<Material> material);

    double width, height;                // world units
    double originX = 0.5, originY = 0.5; // the point of the picture that lies on the node; 0, 0 is its top left
    double shift = 0;                    // offset to the right, in the unit of `width`
    double depthOffset = 0; // drawn this much nearer to the camera, in front of what would hide it, but not larger
    double rotation = 0;    // radians, counterclockwise on the screen
    bool alwaysOnTop = false;
    bool perspectiveScale = true; // false: its size is in pixels, at any distance
    Ref<Material> material;

    // The material's texture may be an atlas of equal cells, numbered row by row. `frame` wraps around.
    int columns = 1, rows = 1, frame = 0;

    double distance() const { return distance_; } // from the camera in the last frame; infinite before the first

protected:
    Ref<Node3D> copy() const override;
    void draw(DrawList& list, const Transform& toWorld) override;

private:
    double distance_ = std::numeric_limits<double>::infinity();
};
