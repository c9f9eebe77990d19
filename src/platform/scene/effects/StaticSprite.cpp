/*
 * Builds decals from given triangles, wires from thin bars and boxes from eight corners, all as
 * indexed geometry. They differ in when the geometry goes to the renderer: a box requests its
 * upload at once, a wire is handed to the upload queues, and a decal waits until it is first drawn
 * within sight. Only decals have a `draw` of their own, which adds the stencil settings by which
 * masks limit paint.
 */
#include "platform/scene/effects/StaticSprite.h"

#include "platform/scene/Geometry.h"
#include "platform/scene/Material.h"
#include "platform/scene/UploadQueues.h"

#include <numbers>

static void add(std::vector<float>& positions, const Vector3& point) {
    for (double part : {point.x, point.y, point.z}) positions.push_back(static_cast<float>(part));
}

// Requests no upload, so each caller decides when that happens and can still add streams.
static Ref<Geometry> geometryOf(std::vector<float> positions, std::vector<uint32_t> indices) {
    Ref<Geometry> geometry = make<Geometry>(std::move(indices));
    geometry->addStream(VertexInput3D::position, 3, std::move(positions));
    return geometry;
}

// --- StaticSprite ------------------------------------------------------------------------------------------------

static std::vector<float> floats(std::span<const double> numbers) {
    std::vector<float> result;
    for (double number : numbers) result.push_back(static_cast<float>(number));
    return result;
}

static Ref<Geometry> spriteGeometry(std::span<const double> positions, std::span<const double> uvs,
                                    std::vector<uint32_t> indices) {
    // Checked before anything is built: 12 numbers make 4 vertices, so index 3 passes and 4
    // throws.
    for (uint32_t index : indices)
        if (index >= positions.size() / 3) throw ArgumentError("no such vertex");
    Ref<Geometry> geometry = geometryOf(floats(positions), std::move(indices));
    geometry->addStream(VertexInput3D::uv, 2, floats(uvs));
    return geometry;
}

StaticSprite::StaticSprite(std::span<const double> positions, std::span<const double> uvs,
                           std::vector<uint32_t> indices, const Ref<Material>& material, int kind)
    : kind(kind) {
    geometry = spriteGeometry(positions, uvs, std::move(indices));
    // One surface covers all triangles. The count comes from the geometry, because `indices` has
    // been moved from by now.
    surfaces = {{0, static_cast<uint32_t>(geometry->indices.size()), material}};
}

Ref<Node3D> StaticSprite::copy() const { return make<StaticSprite>(*this); }

void StaticSprite::draw(DrawList& list, const Transform& toWorld) {
    if (!geometry->bounds() || !list.inSight(*geometry->bounds(), toWorld)) return;
    geometry->requestFirstUpload(); // only now, because many decals are built but never shown
    DrawList::Piece piece;
    // Any kind other than `MASK` is drawn as paint.
    piece.stencil = kind == MASK ? DrawData::Stencil::mask : DrawData::Stencil::masked;
    piece.decal = list.decalAt(bounds());
    addSurfaces(list, toWorld, *geometry->bounds(), piece);
}

// --- Wire3D ------------------------------------------------------------------------------------------------------

/// A thin three-sided bar for each line segment, so that it is visible from all sides.
static Ref<Geometry> wireGeometry(std::span<const Vector3> points, double thickness) {
    constexpr uint32_t SIDES = 3;
    std::vector<float> positions;
    std::vector<uint32_t> indices;
    for (size_t i = 1; i < points.size(); ++i) {
        Vector3 along = (points[i] - points[i - 1]).normalised();
        // Two equal points give no direction to build a bar around, so they add no vertices.
        if (along == Vector3{}) continue;
        // The helper axis must not be nearly parallel to the segment, or the cross product would
        // be close to zero. A segment along z therefore uses x, which gives `across` = 0, 1, 0 and
        // `third` = -1, 0, 0.
        Vector3 across = along.cross(std::abs(along.z) < 0.9 ? Vector3{0, 0, 1} : Vector3{1, 0, 0}).normalised();
        Vector3 third = along.cross(across);
        // Taken from the vertices so far, not from `i`, because skipped segments leave no gap in
        // the numbering.
        uint32_t first = static_cast<uint32_t>(positions.size() / 3);
        for (uint32_t side = 0; side < SIDES; ++side) {
            double angle = side * 2 * std::numbers::pi / SIDES;
            Vector3 off = (across * std::cos(angle) + third * std::sin(angle)) * (thickness / 2);
            add(positions, points[i - 1] + off), add(positions, points[i] + off);
            // Each side adds its start point, then its end point, so `here + 1` is the far end of
            // the same edge. The remainder closes the bar: for side 2, `here` is first + 4 and
            // `next` is first again. The two ends stay open.
            uint32_t here = first + side * 2, next = first + (side + 1) % SIDES * 2;
            indices.insert(indices.end(), {here, next, here + 1, here + 1, next, next + 1});
        }
    }
    Ref<Geometry> geometry = geometryOf(std::move(positions), std::move(indices));
    UploadQueues::instance().addWire(geometry);
    return geometry;
}

Wire3D::Wire3D(std::span<const Vector3> points, uint32_t colour, double thickness)
    : Mesh(wireGeometry(points, thickness)) {
    setMaterial(Material::filled(colour));
}

void Wire3D::setColour(uint32_t colour) {
    // Changes the materials themselves, so whatever else holds one of them changes colour too.
    for (const Surface& surface : surfaces) surface.material->colour = colour;
}

Ref<Node3D> Wire3D::copy() const { return make<Wire3D>(*this); }

// --- Box3D -------------------------------------------------------------------------------------------------------

static Ref<Geometry> boxGeometry(const Vector3& size) {
    std::vector<float> positions;
    // The bits of the number choose the sides: 1 for +x, 2 for +y, 4 for +z. In a box of 10, 20,
    // 30, corner 5 lies at 5, -10, 15.
    for (int corner = 0; corner < 8; ++corner)
        add(positions,
            {size.x * ((corner & 1) - 0.5), size.y * ((corner >> 1 & 1) - 0.5), size.z * ((corner >> 2) - 0.5)});
    // Every triangle runs counterclockwise as seen from outside; keep that order when changing a
    // face. Faces share their corners, so a corner can't hold different data for each face.
    Ref<Geometry> geometry = geometryOf(std::move(positions), {0, 2, 3, 0, 3, 1, 4, 5, 7, 4, 7, 6,   // down, up
                                                               0, 1, 5, 0, 5, 4, 2, 6, 7, 2, 7, 3,   // -y, +y
                                                               0, 4, 6, 0, 6, 2, 1, 3, 7, 1, 7, 5}); // -x, +x
    geometry->requestUpload();
    return geometry;
}

Box3D::Box3D(double width, double length, double height) : Mesh(boxGeometry({width, length, height})) {}

Ref<Node3D> Box3D::copy() const { return make<Box3D>(*this); }
