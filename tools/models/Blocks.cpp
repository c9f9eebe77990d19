/*
 * Builds convex solids from faces, moves them and intersects them with rays. The shape functions
 * lay out corners and end in the Block constructor, which derives normals and bounds from them.
 * Transformed copies pass through moved() and the constructor again, so normals and bounds stay in
 * step with the corners. The order of the corners decides which way a normal points, and
 * distance() relies on normals that point outwards.
 */
#include "tools/models/Blocks.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <numbers>

// --- Places ------------------------------------------------------------------------------------------------------

static Vector3 turned(const Vector3& p, double turn) {
    double sine = std::sin(turn), cosine = std::cos(turn);
    return {p.x * cosine - p.y * sine, p.x * sine + p.y * cosine, p.z};
}

// Flips come first, in the object's own axes, followed by the turn, the scale and the shift.
Vector3 Placing::point(const Vector3& own) const {
    return foot + turned({isMirrored ? -own.x : own.x, own.y, isBelow ? -own.z : own.z}, turn) * size;
}

// Undoes point() in reverse order, with the flips last, since each flip is its own inverse. The
// size must not be 0.
Vector3 Placing::ownPoint(const Vector3& point) const {
    Vector3 own = turned(point - foot, -turn) * (1 / size);
    return {isMirrored ? -own.x : own.x, own.y, isBelow ? -own.z : own.z};
}

Placing Placing::operator*(const Placing& inner) const {
    // A mirrored outer placing reverses the sense of the inner turn: 0.5 with an inner 0.2 gives
    // 0.3. Two mirrorings, or two flips, cancel out.
    return {point(inner.foot), turn + (isMirrored ? -inner.turn : inner.turn), size * inner.size,
            isMirrored != inner.isMirrored, isBelow != inner.isBelow};
}

// --- Blocks ------------------------------------------------------------------------------------------------------

Vector3 Block::Face::right() const {
    // A vertical normal has no usable cross product with z, so x is the fallback. Land uses fixed
    // axes whatever its slope, so neighbouring faces share one texture direction.
    return land || std::abs(normal.z) > 0.999 ? Vector3{1, 0, 0} : Vector3{0, 0, 1}.cross(normal).normalised();
}
Vector3 Block::Face::down() const { return land ? Vector3{0, -1, 0} : right().cross(normal) * (isUpsideDown ? -1 : 1); }

// Needs at least one face, and at least three corners in each. The bounds start from a real
// corner, as a start at the origin would wrongly include the origin.
Block::Block(std::vector<Face> faces) : faces_(std::move(faces)), bounds_{faces_[0].corners[0], faces_[0].corners[0]} {
    for (Face& face : faces_) {
        // The first three corners must not lie on one line, or the normal has no direction.
        face.normal = (face.corners[1] - face.corners[0]).cross(face.corners[2] - face.corners[0]).normalised();
        for (const Vector3& corner : face.corners) bounds_.add(corner);
    }
}

template <class Move>
Block Block::moved(Move&& move, bool isMirrored) const {
    std::vector<Face> faces = faces_;
    for (Face& face : faces) {
        for (Vector3& corner : face.corners) corner = move(corner);
        // Mirroring turns counter-clockwise into clockwise; reversing the corners keeps the new
        // normals pointing outwards.
        if (isMirrored) std::ranges::reverse(face.corners);
    }
    return Block(std::move(faces));
}

// A mirroring and a flip each reverse the corner order, so together they restore it, and moved()
// is told of a reversal only if exactly one applies.
Block Block::placed(const Placing& placing) const {
    Block block =
        moved([&](const Vector3& corner) { return placing.point(corner); }, placing.isMirrored != placing.isBelow);
    // Makes down() point the other way, so that the picture on the face is turned over together
    // with the block.
    if (placing.isBelow)
        for (Face& face : block.faces_) face.isUpsideDown = !face.isUpsideDown;
    return block;
}

Block Block::laid(bool toFront) const {
    // Both mappings are pure rotations, so the corner order stays valid. The top (0, 0, 1) goes to
    // (0, -1, 0) or to (1, 0, 0).
    return moved([&](const Vector3& c) { return toFront ? Vector3{c.x, -c.z, c.y} : Vector3{c.z, c.y, -c.x}; });
}

Block Block::leant(double angle) const {
    const double sine = std::sin(angle), cosine = std::cos(angle);
    return moved([&](const Vector3& c) { return Vector3{c.x * cosine + c.z * sine, c.y, c.z * cosine - c.x * sine}; });
}

// Clips the ray against the plane of each face: faces it runs into raise in, faces it leaves lower
// out. For a box from x -1 to 1 and a ray from x -5 along +x, in becomes 4 and out 6, so the
// result is 4. Distances count in lengths of direction.
double Block::distance(const Vector3& from, const Vector3& direction) const {
    constexpr double never = std::numeric_limits<double>::infinity(), seam = 1e-9; // `seam` closes gaps between blocks
    double in = 0, out = never;
    for (const Face& face : faces_) {
        double speed = direction.dot(face.normal), gap = (face.corners[0] - from).dot(face.normal);
        if (std::abs(speed) < 1e-12) {
            // A parallel ray never crosses this plane; a negative gap means that it runs outside.
            if (gap < -seam) return never;
        } else if (speed < 0) {
            in = std::max(in, gap / speed);
        } else {
            out = std::min(out, gap / speed);
        }
        // Also rejects a block behind the start, for which out is negative while in is at least 0.
        if (in >= out) return never;
    }
    return in;
}

namespace {

/// Makes a block from corners, and from faces that list their corners' indices.
Block assemble(const std::vector<Vector3>& corners, std::initializer_list<std::vector<int>> faces) {
    std::vector<Block::Face> result;
    for (const std::vector<int>& numbers : faces) {
        Block::Face face;
        for (int number : numbers) face.corners.push_back(corners[static_cast<size_t>(number)]);
        result.push_back(std::move(face));
    }
    return Block(std::move(result));
}

/// A block with six faces, from the four corners of its floor and then of its roof, both counter-clockwise from above.
Block hexahedron(const std::vector<Vector3>& corners) {
    // Four sides, the roof, and the floor listed backwards so that its normal points down.
    return assemble(corners, {{0, 1, 5, 4}, {1, 2, 6, 5}, {2, 3, 7, 6}, {3, 0, 4, 7}, {4, 5, 6, 7}, {3, 2, 1, 0}});
}

} // namespace

Block boxBlock(double width, double depth, double height) { return slantedBlock(width, depth, height, 0, 0); }

Block slantedBlock(double width, double depth, double height, double left, double right) {
    double x = width / 2, y = depth / 2, z = height;
    return hexahedron(
        {{-x, -y, left}, {x, -y, right}, {x, y, right}, {-x, y, left}, {-x, -y, z}, {x, -y, z}, {x, y, z}, {-x, y, z}});
}

Block rampBlock(double width, double depth, double height) {
    double x = width / 2, y = depth / 2, z = height;
    // Corners 4 and 5 form the upper back edge. The face 0, 1, 4, 5 is the slope, and the two ends
    // are triangles.
    return assemble({{-x, -y, 0}, {x, -y, 0}, {x, y, 0}, {-x, y, 0}, {x, y, z}, {-x, y, z}},
                    {{0, 1, 4, 5}, {2, 3, 5, 4}, {1, 2, 4}, {3, 0, 5}, {3, 2, 1, 0}});
}

Block roofBlock(double width, double depth, double height) {
    double x = width / 2, y = depth / 2, z = height;
    // Has the same faces as the ramp; only the upper edge has moved from the back to the middle.
    return assemble({{-x, -y, 0}, {x, -y, 0}, {x, y, 0}, {-x, y, 0}, {x, 0, z}, {-x, 0, z}},
                    {{0, 1, 4, 5}, {2, 3, 5, 4}, {1, 2, 4}, {3, 0, 5}, {3, 2, 1, 0}});
}

Block roundBlock(double radius, double height, int sides, double top) {
    std::vector<Block::Face> faces;
    Block::Face floor, roof;
    auto at = [&](int side, double far, double z) {
        double angle = 2 * std::numbers::pi * side / sides;
        return Vector3{far * std::cos(angle), far * std::sin(angle), z};
    };
    for (int side = 0; side < sides; ++side) {
        Block::Face face{{at(side, radius, 0), at(side + 1, radius, 0), at(side + 1, top, height)}, {}};
        // With a top radius of 0 both upper corners would coincide, so a cone gets triangles and
        // no roof.
        if (top > 0) face.corners.push_back(at(side, top, height));
        faces.push_back(std::move(face));
        // Runs backwards around the circle, so that the floor faces down.
        floor.corners.push_back(at(sides - side, radius, 0));
        roof.corners.push_back(at(side, top, height));
    }
    faces.push_back(std::move(floor));
    if (top > 0) faces.push_back(std::move(roof));
    return Block(std::move(faces));
}

// A hollow pipe is not convex, so each side becomes a block of its own. The wall should be thinner
// than both radii.
std::vector<Block> tubeBlocks(double radius, double height, int sides, double top, double wall) {
    std::vector<Block> blocks;
    for (int side = 0; side < sides; ++side) {
        std::vector<Vector3> corners;
        auto add = [&](int edge, double far, double z) {
            double angle = 2 * std::numbers::pi * edge / sides;
            corners.push_back({far * std::cos(angle), far * std::sin(angle), z});
        };
        // Adds the lower ring and then the upper one, each counter-clockwise from above as
        // hexahedron() expects.
        for (const auto& [far, z] : {std::pair{radius, 0.0}, {top, height}})
            add(side, far - wall, z), add(side, far, z), add(side + 1, far, z), add(side + 1, far - wall, z);
        blocks.push_back(hexahedron(corners));
    }
    return blocks;
}
