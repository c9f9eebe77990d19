#pragma once
#include "platform/scene/Mesh.h"

#include <span>

/// A decal: triangles that lie on a wall. `PAINT` shows only where a `MASK` with the same `bounds()` covers the wall,
/// in whichever order the two were added. Where decals overlap, the first one in the tree is on top.
class StaticSprite : public Mesh {
public:
    enum Kind { MASK = 1, PAINT = 2 };
    /// Three numbers per vertex in `positions`, two in `uvs`.
    StaticSprite(std::span<const double> positions, std::span<const double> uvs, std::vector<uint32_t> indices,
                 const Ref<Material>& material, int kind);
    int kind;

protected:
    Ref<Node3D> copy() const override;
    void draw(DrawList& list, const Transform& toWorld) override;
};

/// A line through points, which makes invisible things visible for debugging.
class Wire3D : public Mesh {
public:
    Wire3D(std::span<const Vector3> points, uint32_t colour, double thickness = 1);
    void setColour(uint32_t colour);

protected:
    Ref<Node3D> copy() const override;
};

/// A closed box around the origin: `width` along x, `length` along y, `height` along z.
class Box3D : public Mesh {
public:
    Box3D(double width, double length, double height);

protected:
    Ref<Node3D> copy() const override;
};
