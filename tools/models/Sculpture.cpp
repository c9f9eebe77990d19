#include "tools/models/Sculpture.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <numbers>

static constexpr double SMOOTH = 0.72; // cosine of the angle up to which neighbours shade as one

ColourField ColourField::of(std::string_view name) {
    auto found = std::ranges::find(NAMES, name);
    if (found == NAMES.end()) throw FormatError("no colour " + std::string(name));
    return {static_cast<int>(found - NAMES.begin())};
}

/// The point of a ring's outline, 0 to 1 round it; both parts from -1 to 1.
static std::pair<double, double> outline(double part, int sides, double edge) {
    double angle = (part + 0.5 / sides) * 2 * std::numbers::pi;
    auto bent = [edge](double x) { return std::copysign(std::pow(std::abs(x), edge), x); };
    // The outermost corners touch the ring's width and depth, however few they are.
    double reach = sides % 4 == 0 ? bent(std::cos(std::numbers::pi / sides)) : 1;
    return {bent(std::cos(angle)) / reach, bent(std::sin(angle)) / reach};
}

void Sculpture::tube(ColourField colour, const std::vector<Ring>& rings, int sides, double edge) {
    if (rings.size() < 2) throw ArgumentError("a tube of one ring");
    ++solids_;
    Vector3 way = rings.back().centre - rings.front().centre;
    double x = std::abs(way.x), y = std::abs(way.y), z = std::abs(way.z);
    int axis = z >= x && z >= y ? 2 : y >= x ? 1 : 0;
    auto place = [&](const Ring& ring, double a, double b) {
        a *= ring.width, b *= ring.depth;
        Vector3 off = axis == 2 ? Vector3{a, b, 0} : axis == 1 ? Vector3{a, 0, b} : Vector3{0, a, b};
        return ring.centre + off;
    };
    // Colours run from the top down, or from the first ring on.
    double length = 0;
    std::vector<double> along{0};
    for (size_t i = 1; i < rings.size(); ++i)
        along.push_back(length += std::max((rings[i].centre - rings[i - 1].centre).length(), 1e-6));
    bool down = axis != 2 || way.z < 0;
    constexpr double margin = 0.08;
    auto corner = [&](size_t ring, double part, double a, double b) {
        double v = along[ring] / length;
        auto within = [](double share) { return margin + share * (1 - 2 * margin); };
        double column = colour.number % ColourField::SIDE, row = colour.number / ColourField::SIDE;
        return Corner{place(rings[ring], a, b), (column + within(part)) / ColourField::SIDE,
                      (row + within(down ? v : 1 - v)) / ColourField::SIDE, rings[ring].joints};
    };
    auto at = [&](size_t ring, int side) {
        auto [a, b] = outline(double(side % sides) / sides, sides, edge);
        double part = double(side) / sides; // there and back, so that no seam shows
        return corner(ring, part < 0.5 ? part * 2 : 2 - part * 2, a, b);
    };
    for (size_t ring = 0; ring + 1 < rings.size(); ++ring) {
        Vector3 middle = (rings[ring].centre + rings[ring + 1].centre) * 0.5;
        for (int side = 0; side < sides; ++side) {
            std::vector<Corner> corners{at(ring, side), at(ring, side + 1), at(ring + 1, side + 1), at(ring + 1, side)};
            Vector3 centre;
            for (const Corner& c : corners) centre += c.place * 0.25;
            face(std::move(corners), centre - middle);
        }
    }
    for (size_t end : {size_t{0}, rings.size() - 1}) {
        std::vector<Corner> corners;
        for (int side = 0; side < sides; ++side) corners.push_back(at(end, side));
        Vector3 out = end ? way : -way;
        face(std::move(corners), out);
    }
}

void Sculpture::face(std::vector<Corner> corners, const Vector3& outward) {
    // Corners that fell together at a tip leave a triangle or nothing.
    for (size_t i = 0; i < corners.size() && corners.size() > 1;) {
        const Vector3 &one = corners[i].place, &next = corners[(i + 1) % corners.size()].place;
        if ((one - next).length() < 1e-6) corners.erase(corners.begin() + static_cast<ptrdiff_t>(i));
        else ++i;
    }
    if (corners.size() < 3) return;
    Vector3 normal;
    for (size_t i = 1; i + 1 < corners.size(); ++i)
        normal += (corners[i].place - corners[0].place).cross(corners[i + 1].place - corners[0].place);
    if (normal.length() < 1e-9) return;
    if (normal.dot(outward) < 0) {
        std::reverse(corners.begin(), corners.end());
        normal = -normal;
    }
    faces_.push_back({std::move(corners), normal, solids_});
}

// --- The whole ---------------------------------------------------------------------------------------------------

std::pair<Vector3, Vector3> Sculpture::around(int joint) const {
    constexpr double far = 1e9;
    Vector3 low{far, far, far}, high{-far, -far, -far};
    for (const Face& face : faces_)
        for (const Corner& corner : face.corners) {
            if (joint >= 0 && corner.joints[0] != joint && corner.joints[1] != joint) continue;
            const Vector3& p = corner.place;
            low = {std::min(low.x, p.x), std::min(low.y, p.y), std::min(low.z, p.z)};
            high = {std::max(high.x, p.x), std::max(high.y, p.y), std::max(high.z, p.z)};
        }
    return {low, high};
}

void Sculpture::shift(const Transform& way) {
    for (Face& face : faces_) {
        face.normal = way.direction(face.normal);
        for (Corner& corner : face.corners) corner.place = way.point(corner.place);
    }
}

void Sculpture::follow(int joint) {
    for (Face& face : faces_)
        for (Corner& corner : face.corners) corner.joints = {joint, joint};
}

Ref<Geometry> Sculpture::geometry(bool skinned) const {
    auto key = [](const Vector3& p) {
        auto grid = [](double part) { return std::lround(part * 1000); };
        return std::array<long, 3>{grid(p.x), grid(p.y), grid(p.z)};
    };
    std::map<std::pair<int, std::array<long, 3>>, std::vector<const Face*>> touching;
    for (const Face& face : faces_)
        for (const Corner& corner : face.corners) touching[{face.solid, key(corner.place)}].push_back(&face);

    std::vector<uint32_t> indices;
    std::vector<float> places, uvs, normals, joints, weights;
    std::map<std::array<float, 10>, uint32_t> known;
    auto vertex = [&](const Face& face, const Corner& corner) {
        Vector3 normal;
        for (const Face* other : touching[{face.solid, key(corner.place)}])
            if (other->normal.normalised().dot(face.normal.normalised()) > SMOOTH) normal += other->normal;
        normal = normal.normalised();
        std::array<double, 10> exact{
            corner.place.x, corner.place.y,           corner.place.z,          corner.u, corner.v, normal.x, normal.y,
            normal.z,       double(corner.joints[0]), double(corner.joints[1])};
        std::array<float, 10> all;
        // Rounded, so that another compiler's last bit changes no file.
        for (size_t i = 0; i < all.size(); ++i) all[i] = static_cast<float>(std::round(exact[i] * 4096) / 4096 + 0.0);
        auto [found, added] = known.try_emplace(all, static_cast<uint32_t>(known.size()));
        if (!added) return found->second;
        places.insert(places.end(), &all[0], &all[3]);
        uvs.insert(uvs.end(), &all[3], &all[5]);
        normals.insert(normals.end(), &all[5], &all[8]);
        bool one = all[8] == all[9];
        joints.insert(joints.end(), {all[8], one ? 0 : all[9], 0, 0});
        weights.insert(weights.end(), {one ? 1 : 0.5F, one ? 0 : 0.5F, 0, 0});
        return found->second;
    };
    for (const Face& face : faces_) {
        std::vector<uint32_t> corners;
        for (const Corner& corner : face.corners) corners.push_back(vertex(face, corner));
        for (size_t i = 1; i + 1 < corners.size(); ++i)
            indices.insert(indices.end(), {corners[0], corners[i], corners[i + 1]});
    }
    Ref<Geometry> geometry = make<Geometry>(std::move(indices));
    geometry->addStream(VertexInput3D::position, 3, std::move(places));
    geometry->addStream(VertexInput3D::uv, 2, std::move(uvs));
    geometry->addStream(VertexInput3D::normal, 3, std::move(normals));
    if (!skinned) return geometry;
    geometry->addStream(VertexInput3D::joints, 4, std::move(joints));
    geometry->addStream(VertexInput3D::weights, 4, std::move(weights));
    return geometry;
}
