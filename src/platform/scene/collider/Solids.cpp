/*
 * Collects the shapes to test from node trees and computes the triangles of posed skins. `gather`
 * walks the trees through `add`, then drops the meshes that bound body parts stand in for. Later,
 * `Solid::visit` calls `pose` for a posed skin, which fills a per-worker buffer that the next pose
 * overwrites.
 */
#include "platform/scene/collider/Solids.h"

#include "platform/scene/Geometry.h"

namespace collider {

// --- Shapes to test ----------------------------------------------------------------------------------------------

void Solids::gather(std::span<const Ref<Node3D>> nodes, const Bodies& bodies) {
    all_.clear();
    for (const Ref<Node3D>& node : nodes) add(node, bodies);
    dropWhatPiecesStandFor();
}

static bool isInOneOf(const Solids::Bodies& bodies, Ref<Node3D> node) {
    if (bodies.empty()) return false;
    while (node && !bodies.contains(node)) node = node->parent();
    return static_cast<bool>(node);
}

void Solids::add(const Ref<Node3D>& node, const Bodies& bodies) {
    Solid solid;
    if ((solid.mesh = dynamic_cast<const Mesh*>(&*node))) {
        bool skin = dynamic_cast<const Skin*>(solid.mesh);
        // Skins outside `bodies` are left out altogether, while other meshes are taken wherever
        // they are.
        solid.posed = skin && isInOneOf(bodies, node);
        if (solid.posed || !skin) all_.push_back(solid);
    } else if ((solid.piece = dynamic_cast<const SkinCollider*>(&*node)) && solid.piece->bound()) {
        all_.push_back(solid);
    }
    for (const Ref<Node3D>& child : node->children()) add(child, bodies);
}

// Starts at the parent, so a mesh that is itself the body doesn't count as below it.
static bool isBelow(const Node3D& node, const Ref<Node3D>& above) {
    Ref<Node3D> parent = node.parent();
    while (parent && parent != above) parent = parent->parent();
    return static_cast<bool>(parent);
}

/// Removes the skins and meshes of bodies that have separate parts for hit tests (`SkinCollider`).
void Solids::dropWhatPiecesStandFor() {
    // With the parts in front, the loop can walk them while it erases only behind them. The order
    // of gathering is lost.
    auto others = std::partition(all_.begin(), all_.end(), [](const Solid& solid) { return solid.piece; });
    for (auto piece = all_.begin(); piece != others && others != all_.end(); ++piece) {
        Ref<Node3D> body = piece->piece->body();
        if (!body) continue;
        auto inBody = [&](const Solid& solid) { return isBelow(*solid.mesh, body); };
        all_.erase(std::remove_if(others, all_.end(), inBody), all_.end());
    }
}

// --- Posed skins -------------------------------------------------------------------------------------------------

void PosedSkin::pose(const Skin& skin, const Transform& toBall) {
    skin.posed(joints_);
    for (Transform& joint : joints_) joint = toBall * joint;
    mirrored_ = mirrors(toBall);
    // Only a view: the geometry's indices must stay in place until `visit` is done.
    indices_ = skin.geometry->indices;
    std::span<const float> places = skin.geometry->positions();
    Ref<VertexData> numbers = skin.geometry->stream(VertexInput3D::joints);
    Ref<VertexData> weights = skin.geometry->stream(VertexInput3D::weights);

    vertices_.clear();
    for (size_t i = 0; i < places.size() / 3; ++i) {
        Vector3 place{places[i * 3], places[i * 3 + 1], places[i * 3 + 2]}, moved;
        double rest = 1; // the weight that no joint takes, which keeps the vertex in the bind pose
        for (size_t k = i * 4; numbers && weights && k < i * 4 + 4; ++k) {
            double weight = weights->numbers[k];
            size_t joint = static_cast<size_t>(numbers->numbers[k]);
            // A skipped weight stays in `rest`. With weights 0.5, 0.3 and 0.2, the last for a
            // joint that doesn't exist, the vertex follows the bind pose by 0.2.
            if (!(weight > 0) || joint >= joints_.size()) continue;
            moved += joints_[joint].point(place) * weight;
            rest -= weight;
        }
        // The tolerance ignores rounding errors in weights that should add up to 1.
        if (rest > 1e-4) moved += toBall.point(place) * rest;
        vertices_.push_back(moved);
    }
}

} // namespace collider
