#include "platform/scene/Mesh.h"

#include "platform/scene/DrawList.h"
#include "platform/scene/Geometry.h"
#include "platform/scene/Material.h"

Mesh::Mesh(Ref<Geometry> shape, std::string name) : Node3D(std::move(name)), geometry(std::move(shape)) {
    if (geometry) surfaces.push_back({0, static_cast<uint32_t>(geometry->indices.size()), {}});
}

void Mesh::setMaterial(const Ref<Material>& material) {
    for (Surface& surface : surfaces) surface.material = material;
}

Ref<Node3D> Mesh::copy() const { return make<Mesh>(*this); }

std::optional<Bounds> Mesh::ownBounds() const {
    if (!geometry || geometry->vertexCount() == 0) return {};
    Bounds bounds{geometry->position(0), geometry->position(0)};
    for (uint32_t vertex = 1; vertex < geometry->vertexCount(); ++vertex) bounds.add(geometry->position(vertex));
    return bounds;
}

void Mesh::draw(DrawList& list, const Transform& toWorld) {
    if (!geometry) return;
    DrawList::Piece piece;
    piece.geometry = geometry.get();
    piece.place = toWorld;
    piece.centre = bounds() ? toWorld.point(bounds()->centre()) : toWorld.place();
    piece.ambient = ambient;
    for (const Surface& surface : surfaces) {
        if (!surface.material) continue;
        piece.firstIndex = surface.firstIndex, piece.indexCount = surface.indexCount;
        list.add(*surface.material, piece);
    }
}
