/*
 * Supplies flat rectangles as meshes, and pictures that are turned to the camera anew in each
 * draw. Planes of equal size on the same worker share one geometry, so its vertices must not be
 * altered for the sake of a single plane. A sprite has no geometry: `draw` takes the node's
 * position into camera space, works out scale, depth and atlas cell there, and passes four items
 * to the draw list.
 */
#include "platform/scene/effects/Sprite3D.h"

#include "platform/core/PerWorker.h"
#include "platform/scene/Camera.h"
#include "platform/scene/effects/Billboard.h"
#include "platform/scene/Geometry.h"

#include <map>

// --- Plane -------------------------------------------------------------------------------------------------------

// Front and back have separate vertices, so that neither picture is mirrored.
static constexpr uint32_t FACE = 6; // indices per side

static Ref<Geometry> planeGeometry(double width, double height) {
    std::vector<uint32_t> indices;
    std::vector<float> positions, uvs;
    // Side -1 mirrors x but not u. At width 10, the picture's left edge lies at x = -5 in front
    // and at x = 5 on the back, which is the left as seen from behind. Mirroring also reverses the
    // winding, so the same corner order serves both sides.
    for (float side : {1.0F, -1.0F}) {
        uint32_t first = static_cast<uint32_t>(positions.size() / 3);
        for (auto [right, down] : {std::pair{0.0F, 0.0F}, {0.0F, 1.0F}, {1.0F, 1.0F}, {1.0F, 0.0F}}) {
            positions.insert(positions.end(), {(right - 0.5F) * side * static_cast<float>(width),
                                               (0.5F - down) * static_cast<float>(height), 0});
            uvs.insert(uvs.end(), {right, down});
        }
        for (uint32_t corner : {0U, 1U, 2U, 0U, 2U, 3U}) indices.push_back(first + corner);
    }
    Ref<Geometry> geometry = make<Geometry>(std::move(indices));
    geometry->addStream(VertexInput3D::position, 3, std::move(positions));
    geometry->addStream(VertexInput3D::uv, 2, std::move(uvs));
    geometry->requestUpload();
    return geometry;
}

/// The shared geometries of planes, by size.
struct PlaneSizes {
    std::map<std::pair<double, double>, Ref<Geometry>> known;
    Ref<Geometry> get(double width, double height) {
        // A new key starts with an empty reference, which the next line fills. The map keeps a
        // reference of its own, so a geometry outlives the planes that use it.
        Ref<Geometry>& geometry = known[{width, height}];
        if (!geometry) geometry = planeGeometry(width, height);
        return geometry;
    }
};

Plane::Plane(double width, double height, bool twoSided) : Mesh(perWorker<PlaneSizes>().get(width, height)) {
    // The geometry holds the indices of both sides in any case; a one-sided plane just has no
    // surface for the second six.
    surfaces = {Surface{0, FACE, {}}};
    lying_ = !twoSided;
    if (twoSided) surfaces.push_back({FACE, FACE, {}});
}

void Plane::setMaterials(const Ref<Material>& front, const Ref<Material>& back) {
    surface(0).material = front;
    if (surfaces.size() > 1) surface(1).material = back;
}

Ref<Node3D> Plane::copy() const { return make<Plane>(*this); }

// --- Sprite3D ----------------------------------------------------------------------------------------------------

Sprite3D::Sprite3D(double width, double height, Ref<Material> material)
    : width(width), height(height), material(std::move(material)) {}

Ref<Node3D> Sprite3D::copy() const { return make<Sprite3D>(*this); }

void Sprite3D::draw(DrawList& list, const Transform& toWorld) {
    Vector3 place = list.toCamera().point(toWorld.place());
    // Set before the early return, so that `distance()` stays current even for a sprite that isn't
    // drawn.
    distance_ = place.length();
    const Camera& camera = list.camera();
    if (!material || (!camera.orthographic && place.z < camera.near)) return;

    double unit = 1; // world units per unit of the sprite's size
    // Perspective shrinks things by focal length / depth, and this factor cancels that: at depth
    // 500 and focal length 1000, a unit is 0.5 world units.
    if (!perspectiveScale && !camera.orthographic) unit = place.z / list.focalLength();
    if (camera.orthographic) {
        place.z -= depthOffset;
    } else if (depthOffset != 0) {
        // Position and size shrink by the same factor, so the picture looks unchanged on the
        // screen. At distance 200, an offset of 50 gives 0.75. The lower limit keeps the depth
        // just beyond the near plane.
        double nearer = std::max(1 - depthOffset / distance_, camera.near * 1.01 / place.z);
        place = place * nearer;
        unit *= nearer;
    }

    Billboard picture;
    picture.width = width * unit * toWorld.direction({1, 0, 0}).length();
    picture.height = height * unit * toWorld.direction({0, 1, 0}).length();
    picture.place = place + Vector3{shift * unit, 0, 0};
    picture.rotation = rotation;
    picture.originX = originX, picture.originY = originY;
    picture.columns = std::max(columns, 1), picture.rows = std::max(rows, 1);
    int cells = picture.columns * picture.rows;
    // The second remainder is for negative frames: with 8 cells, -1 gives -1 + 8 = 7, and 9 gives
    // 1.
    picture.cell = (frame % cells + cells) % cells;

    std::array<DrawList::Vector4, 4> items = picture.items();
    DrawList::Piece piece;
    piece.form = DrawData::Form::sprites;
    piece.items = items;
    // Back in world space; it includes `depthOffset` but not `shift`.
    piece.centre = list.fromCamera().point(place);
    piece.ambient = ambient;
    piece.onTop = alwaysOnTop;
    list.add(*material, piece);
}
