/*
 * Builds the geometry of a bullet's streak and of a muzzle flash out of flat rectangles. Both
 * functions collect rectangles in Sheets, which then becomes a Geometry; the flash is a skin, so
 * its vertices also carry joint data. Rectangles keep the order in which they were added and take
 * 12 indices each, which the surfaces of the flash rely on.
 */
#include "tools/models/EffectModels.h"

#include "platform/scene/Geometry.h"
#include "platform/scene/Skin.h"

namespace {

/// Flat rectangles, visible from both sides.
class Sheets {
public:
    /// `corner` is the picture's top left, `right` and `down` are its edges.
    void add(const Vector3& corner, const Vector3& right, const Vector3& down) {
        // Each vertex has three coordinates, so this is the number of vertices so far: the second
        // rectangle starts at 4.
        uint32_t first = static_cast<uint32_t>(places_.size() / 3);
        for (auto [u, v] : {std::pair{0, 0}, {1, 0}, {0, 1}, {1, 1}}) {
            Vector3 place = corner + right * u + down * v;
            for (double part : {place.x, place.y, place.z}) places_.push_back(static_cast<float>(part));
            uvs_.push_back(static_cast<float>(u)), uvs_.push_back(static_cast<float>(v));
        }
        // Lists the same two triangles twice, the second time with the opposite winding, so that
        // culling back faces hides neither side.
        for (uint32_t corner : {0U, 2U, 1U, 1U, 2U, 3U, 0U, 1U, 2U, 1U, 3U, 2U}) indices_.push_back(first + corner);
    }
    Ref<Geometry> geometry(bool follows) const {
        auto geometry = make<Geometry>(indices_);
        geometry->addStream(VertexInput3D::position, 3, places_);
        geometry->addStream(VertexInput3D::uv, 2, uvs_);
        size_t count = places_.size() / 3;
        if (follows) { // binds all vertices to the first joint
            std::vector<float> joints(count * 4), weights(count * 4);
            // The joint indices stay 0. One weight of four is set, so the weights of a vertex add
            // up to 1.
            for (size_t i = 0; i < weights.size(); i += 4) weights[i] = 1;
            geometry->addStream(VertexInput3D::joints, 4, std::move(joints));
            geometry->addStream(VertexInput3D::weights, 4, std::move(weights));
        }
        return geometry;
    }

private:
    std::vector<uint32_t> indices_;
    std::vector<float> places_, uvs_;
};

} // namespace

Ref<Node3D> tracerModel() {
    constexpr double half = 3.5, head = -30, tail = 190;
    Sheets sheets;
    // Two rectangles cross at a right angle along z, so the streak does not vanish when one is
    // seen edge-on. The picture's lower edge lies at the head, z -30.
    for (Vector3 across : {Vector3{1, 0, 0}, {0, 1, 0}})
        sheets.add(across * -half + Vector3{0, 0, tail}, across * (2 * half), {0, 0, head - tail});
    auto outer = make<Mesh>(sheets.geometry(false), "gunlight");
    outer->addChild(make<Mesh>(outer->geometry, "gunlight"));
    return outer;
}

Ref<Node3D> muzzleFireModel() {
    constexpr double length = 46, half = 10, front = 14;
    Sheets sheets;
    sheets.add({0, 2, half}, {0, -length, 0}, {0, 0, -2 * half});
    sheets.add({-half, 2, 0}, {0, -length, 0}, {2 * half, 0, 0});
    sheets.add({-front, -6, front}, {2 * front, 0, 0}, {0, 0, -2 * front});
    // The joint and the child node added next carry the same name, which ties the vertices to that
    // node.
    auto skin = make<Skin>(sheets.geometry(true), "texiao", std::vector<Skin::Joint>{{"Bone049", {}}});
    skin->addChild(make<Node3D>("Bone049"));
    // Start and length in indices, in the order of the add() calls above: side, above, front. A
    // change in that order has to be made here too.
    skin->surfaces = {{0, 12, {}}, {12, 12, {}}, {24, 12, {}}};
    return skin;
}
