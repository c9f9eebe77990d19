#pragma once
#include "platform/core/PerWorker.h"
#include "platform/scene/collider/SkinCollider.h"
#include "platform/scene/collider/TriangleTree.h"

#include <algorithm>
#include <span>
#include <unordered_set>

namespace collider {

/// A shape to test: a mesh, a body's skin in its current pose, or a body part.
struct Solid {
    const Mesh* mesh = nullptr;
    const SkinCollider* piece = nullptr;
    bool posed = false;

    bool ofBody() const { return posed || piece; }
    const std::string& name() const { return piece ? piece->name : mesh->name; }

    /// Calls `visit(Face)` for each face that may lie in `reach`. `toBall` transforms from world coordinates into those
    /// in which the moving ellipsoid is a unit sphere.
    template <class Visit>
    void visit(const Transform& toBall, const Reach& reach, Visit&& visit) const;
};

/// All shapes below some nodes, including hidden ones. The nodes must outlive this object.
class Solids {
public:
    using Bodies = std::unordered_set<WeakRef<Node3D>>;

    void gather(std::span<const Ref<Node3D>> nodes, const Bodies& bodies);
    auto begin() const { return all_.begin(); }
    auto end() const { return all_.end(); }

private:
    void add(const Ref<Node3D>& node, const Bodies& bodies);
    void dropWhatPiecesStandFor();

    std::vector<Solid> all_;
};

/// The triangles of a skin in its current pose.
class PosedSkin {
public:
    void pose(const Skin& skin, const Transform& toBall);
    template <class Visit>
    void visit(const Reach& reach, Visit&& visit) const {
        for (size_t i = 0; i + 2 < indices_.size(); i += 3) {
            if (std::max({indices_[i], indices_[i + 1], indices_[i + 2]}) >= vertices_.size()) continue;
            const Vector3 &a = vertices_[indices_[i]], &b = vertices_[indices_[i + 1]], &c = vertices_[indices_[i + 2]];
            Bounds box{a, a};
            box.add(b), box.add(c);
            if (reach.meets(box.centre(), (box.high - box.low) * 0.5)) visit(Face(a, b, c, mirrored_));
        }
    }

private:
    std::vector<Transform> joints_;
    std::vector<Vector3> vertices_;
    std::span<const uint32_t> indices_;
    bool mirrored_ = false;
};

template <class Visit>
void Solid::visit(const Transform& toBall, const Reach& reach, Visit&& visit) const {
    const Mesh& shape = piece ? *piece->piece() : *mesh;
    if (!shape.geometry) return;
    Transform place = toBall * (piece ? piece->place() : mesh->toGlobal());
    if (posed) {
        PosedSkin& skin = perWorker<PosedSkin>();
        skin.pose(static_cast<const Skin&>(shape), place);
        skin.visit(reach, visit);
    } else {
        TriangleTree::of(*shape.geometry).visit(place, reach, visit);
    }
}

} // namespace collider
