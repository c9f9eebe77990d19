#include "tools/models/Blocks.h"

#include <algorithm>
#include <cmath>
#include <numbers>

Vector3 Block::Face::right() const {
    return std::abs(normal.z) > 0.999 ? Vector3{1, 0, 0} : Vector3{0, 0, 1}.cross(normal).normalised();
}
Vector3 Block::Face::down() const { return right().cross(normal); }

Block::Block(std::vector<Face> faces) : faces_(std::move(faces)) {
    double count = 0;
    for (Face& face : faces_) {
        face.normal = (face.corners[1] - face.corners[0]).cross(face.corners[2] - face.corners[0]).normalised();
        for (const Vector3& corner : face.corners) middle_ += corner, ++count;
    }
    middle_ = middle_ * (1 / count);
    for (const Face& face : faces_)
        for (const Vector3& corner : face.corners) radius_ = std::max(radius_, (corner - middle_).length());
}

void Block::move(const Vector3& by) {
    middle_ += by;
    for (Face& face : faces_)
        for (Vector3& corner : face.corners) corner += by;
}

void Block::lay(bool toFront) {
    for (Face& face : faces_)
        for (Vector3& corner : face.corners)
            corner = toFront ? Vector3{corner.x, -corner.z, corner.y} : Vector3{corner.z, corner.y, -corner.x};
    *this = Block(std::move(faces_));
}

double Block::distance(const Vector3& from, const Vector3& direction) const {
    constexpr double never = std::numeric_limits<double>::infinity();
    Vector3 to = middle_ - from;
    double along = to.dot(direction), apart = to.dot(to) - along * along;
    if (apart > radius_ * radius_ || along < -radius_) return never;
    double in = 0, out = never;
    for (const Face& face : faces_) {
        double speed = direction.dot(face.normal), gap = (face.corners[0] - from).dot(face.normal);
        if (std::abs(speed) < 1e-12) {
            if (gap < 0) return never;
        } else if (speed < 0) {
            in = std::max(in, gap / speed);
        } else {
            out = std::min(out, gap / speed);
        }
        if (in >= out) return never;
    }
    return in;
}

namespace {

/// Faces by the numbers of their corners.
Block assemble(const Stand& stand, const std::vector<Vector3>& corners, std::initializer_list<std::vector<int>> faces) {
    double sine = std::sin(stand.turn), cosine = std::cos(stand.turn);
    std::vector<Block::Face> result;
    for (const std::vector<int>& numbers : faces) {
        Block::Face face;
        for (int number : numbers) {
            const Vector3& c = corners[static_cast<size_t>(number)];
            face.corners.push_back(stand.foot + Vector3{c.x * cosine - c.y * sine, c.x * sine + c.y * cosine, c.z});
        }
        result.push_back(std::move(face));
    }
    return Block(std::move(result));
}

} // namespace

Block boxBlock(const Stand& stand, double width, double depth, double height) {
    double x = width / 2, y = depth / 2, z = height;
    return assemble(stand,
                    {{-x, -y, 0}, {x, -y, 0}, {x, y, 0}, {-x, y, 0}, {-x, -y, z}, {x, -y, z}, {x, y, z}, {-x, y, z}},
                    {{0, 1, 5, 4}, {1, 2, 6, 5}, {2, 3, 7, 6}, {3, 0, 4, 7}, {4, 5, 6, 7}, {3, 2, 1, 0}});
}

Block rampBlock(const Stand& stand, double width, double depth, double height) {
    double x = width / 2, y = depth / 2, z = height;
    return assemble(stand, {{-x, -y, 0}, {x, -y, 0}, {x, y, 0}, {-x, y, 0}, {x, y, z}, {-x, y, z}},
                    {{0, 1, 4, 5}, {2, 3, 5, 4}, {1, 2, 4}, {3, 0, 5}, {3, 2, 1, 0}});
}

Block roofBlock(const Stand& stand, double width, double depth, double height) {
    double x = width / 2, y = depth / 2, z = height;
    return assemble(stand, {{-x, -y, 0}, {x, -y, 0}, {x, y, 0}, {-x, y, 0}, {x, 0, z}, {-x, 0, z}},
                    {{0, 1, 4, 5}, {2, 3, 5, 4}, {1, 2, 4}, {3, 0, 5}, {3, 2, 1, 0}});
}

Block roundBlock(const Stand& stand, double radius, double height, int sides, double top) {
    std::vector<Block::Face> faces;
    Block::Face floor, roof;
    auto at = [&](int side, double far, double z) {
        double angle = stand.turn + 2 * std::numbers::pi * side / sides;
        return stand.foot + Vector3{far * std::cos(angle), far * std::sin(angle), z};
    };
    for (int side = 0; side < sides; ++side) {
        Block::Face face{{at(side, radius, 0), at(side + 1, radius, 0), at(side + 1, top, height)}, {}};
        if (top > 0) face.corners.push_back(at(side, top, height));
        faces.push_back(std::move(face));
        floor.corners.push_back(at(sides - side, radius, 0));
        roof.corners.push_back(at(side, top, height));
    }
    faces.push_back(std::move(floor));
    if (top > 0) faces.push_back(std::move(roof));
    return Block(std::move(faces));
}
