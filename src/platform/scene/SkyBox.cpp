#include "platform/scene/SkyBox.h"

#include "platform/scene/Camera.h"
#include "platform/scene/DrawList.h"
#include "platform/scene/Geometry.h"
#include "platform/scene/Material.h"

#include <numbers>

/// A face of the box: the direction to its middle, and the directions of its picture's right and bottom.
struct SkyFace {
    Vector3 middle, right, down;
};
static constexpr int FACES = 6;
static const SkyFace& skyFace(int number) {
    static constexpr SkyFace faces[FACES] = {
        {{-1, 0, 0}, {0, 1, 0}, {0, 0, -1}},  // left
        {{1, 0, 0}, {0, -1, 0}, {0, 0, -1}},  // right
        {{0, -1, 0}, {-1, 0, 0}, {0, 0, -1}}, // back
        {{0, 1, 0}, {1, 0, 0}, {0, 0, -1}},   // front
        {{0, 0, -1}, {1, 0, 0}, {0, -1, 0}},  // bottom: its upper edge touches the front
        {{0, 0, 1}, {1, 0, 0}, {0, 1, 0}},    // top: its lower edge touches the front
    };
    return faces[number];
}

static Ref<Geometry> skyGeometry(double half, double inset) {
    std::vector<float> positions, uvs;
    std::vector<uint32_t> indices;
    for (uint32_t number = 0; number < FACES; ++number) {
        const SkyFace& face = skyFace(static_cast<int>(number));
        for (auto [right, down] : {std::pair{-1.0, -1.0}, {1.0, -1.0}, {-1.0, 1.0}, {1.0, 1.0}}) {
            Vector3 point = (face.middle + face.right * right + face.down * down) * half;
            for (double part : {point.x, point.y, point.z}) positions.push_back(static_cast<float>(part));
            for (double side : {right, down}) uvs.push_back(static_cast<float>(0.5 + side * (0.5 - inset)));
        }
        for (uint32_t corner : {0U, 2U, 1U, 1U, 2U, 3U}) indices.push_back(number * 4 + corner);
    }
    Ref<Geometry> geometry = make<Geometry>(std::move(indices));
    geometry->addStream(VertexInput3D::position, 3, std::move(positions));
    geometry->addStream(VertexInput3D::uv, 2, std::move(uvs));
    return geometry;
}

SkyBox::SkyBox(double size, Ref<Material> left, Ref<Material> right, Ref<Material> back, Ref<Material> front,
               Ref<Material> bottom, Ref<Material> top, double inset)
    : faces{std::move(left), std::move(right), std::move(back), std::move(front), std::move(bottom), std::move(top)},
      size_(size),
      geometry_(skyGeometry(size / 2, inset)) {}

Ref<Node3D> SkyBox::copy() const { return make<SkyBox>(*this); }

void SkyBox::draw(DrawList& list, const Transform& toWorld) {
    geometry_->requestFirstUpload();
    // The box is centred on the camera, so it looks the same at any size. It is scaled so that the far plane doesn't
    // clip its corners.
    Pose place = Pose::of(toWorld);
    double scale = list.camera().far / size_;
    place.setPosition(list.fromCamera().place());
    place.scaleX = place.scaleY = place.scaleZ = scale;
    DrawList::Piece piece;
    piece.geometry = geometry_.get();
    piece.place = place.toTransform();
    piece.sky = true;
    for (uint32_t face = 0; face < FACES; ++face) {
        if (!faces[face]) continue;
        piece.firstIndex = face * 6, piece.indexCount = 6;
        list.add(*faces[face], piece);
    }
}
