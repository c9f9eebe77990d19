/*
 * Turns a geometry and its list of surfaces into pieces for the `DrawList`. A mesh out of view is
 * dropped as a whole, before its surfaces are looked at.
 */
#include "platform/scene/Mesh.h"

#include "platform/scene/Geometry.h"
#include "platform/scene/Material.h"

Mesh::Mesh(Ref<Geometry> shape, std::string name) : Node3D(std::move(name)), geometry(std::move(shape)) {
    // The count is taken now, so indices appended to the geometry later aren't covered by a count
    // other than 0.
    if (geometry) surfaces.push_back({0, static_cast<uint32_t>(geometry->indices.size()), {}});
}

void Mesh::setMaterial(const Ref<Material>& material) {
    for (Surface& surface : surfaces) surface.material = material;
}

Ref<Node3D> Mesh::copy() const { return make<Mesh>(*this); }

std::optional<Bounds> Mesh::ownBounds() const { return geometry ? geometry->bounds() : std::optional<Bounds>(); }

void Mesh::draw(DrawList& list, const Transform& toWorld) {
    if (!geometry || !geometry->bounds()) return;
    // Bounds of the node take precedence over those of the geometry, both for the view test and
    // for sorting.
    const Bounds& shape = bounds() ? *bounds() : *geometry->bounds();
    if (!list.inSight(shape, toWorld)) return;
    addSurfaces(list, toWorld, shape);
}

void Mesh::addSurfaces(DrawList& list, const Transform& toWorld, const Bounds& shape, DrawList::Piece piece) const {
    piece.geometry = geometry.get();
    piece.place = toWorld;
    piece.centre = toWorld.point(shape.centre());
    // Half the diagonal: a box of 2 by 2 by 1 has a diagonal of 3 and so a reach of 1.5.
    piece.reach = (shape.high - shape.low).length() / 2;
    piece.ambient = ambient;
    piece.lying = lying_;
    for (const Surface& surface : surfaces) {
        if (!surface.material) continue;
        piece.firstIndex = surface.firstIndex, piece.indexCount = surface.indexCount;
        list.add(*surface.material, piece);
    }
}
