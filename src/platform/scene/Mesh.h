#pragma once
#include "platform/scene/DrawList.h"
#include "platform/scene/Node3D.h"

class Geometry;
class Material;

/// The triangles of a geometry that share a material.
struct Surface {
    uint32_t firstIndex = 0, indexCount = 0;
    Ref<Material> material; // null: not drawn
};

/// A geometry placed in the scene. Several meshes may share one geometry.
class Mesh : public Node3D {
public:
    explicit Mesh(Ref<Geometry> geometry = {}, std::string name = {});

    Ref<Geometry> geometry;
    std::vector<Surface> surfaces; // initially one with all triangles
    Surface& surface(int index) { return surfaces.at(static_cast<size_t>(index)); }
    void setMaterial(const Ref<Material>& material); // replaces the material of all surfaces

protected:
    Ref<Node3D> copy() const override;
    std::optional<Bounds> ownBounds() const override;
    void draw(DrawList& list, const Transform& toWorld) override;
    /// Adds all surfaces to the list, as copies of `piece` that differ only in triangles and material. `shape`: the
    /// bounds of all surfaces together.
    void addSurfaces(DrawList& list, const Transform& toWorld, const Bounds& shape, DrawList::Piece piece = {}) const;
    bool lying_ = false; // whether the mesh is a decal on a wall or the ground
};
