#pragma once
#include "platform/scene/DrawList.h"
#include "platform/scene/Node3D.h"

class Geometry;
class Material;

/// A share of a geometry's triangles.
struct Surface {
    uint32_t firstIndex = 0, indexCount = 0;
    Ref<Material> material; // without one it is not drawn
};

/// A geometry in the scene. Many meshes may share one.
class Mesh : public Node3D {
public:
    explicit Mesh(Ref<Geometry> geometry = {}, std::string name = {});

    Ref<Geometry> geometry;
    std::vector<Surface> surfaces; // at first one that covers all
    Surface& surface(int index) { return surfaces.at(static_cast<size_t>(index)); }
    void setMaterial(const Ref<Material>& material); // of all surfaces

protected:
    Ref<Node3D> copy() const override;
    std::optional<Bounds> ownBounds() const override;
    void draw(DrawList& list, const Transform& toWorld) override;
    /// Its surfaces with their materials, drawn alike but for that; `shape` is around all of them.
    void addSurfaces(DrawList& list, const Transform& toWorld, const Bounds& shape, DrawList::Piece piece = {}) const;
    bool lying_ = false; // made to lie on a wall or the ground
};
