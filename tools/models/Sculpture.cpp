#include "tools/models/Sculpture.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <map>
#include <numbers>
#include <numeric>
#include <set>
#include <tuple>

static constexpr double SMOOTH = 0.72; // cosine of the largest angle between faces that are shaded as one surface

/// A point on a ring's outline, with coordinates from -1 to 1. `part` is how far round the ring it lies, from 0 to 1.
static std::pair<double, double> outline(double part, int sides, double edge) {
    double angle = (part + 0.5 / sides) * 2 * std::numbers::pi;
    auto bent = [edge](double x) { return std::copysign(std::pow(std::abs(x), edge), x); };
    // If `sides` is a multiple of 4, no corner lies on an axis. The outline is then enlarged to full width and depth.
    double reach = sides % 4 == 0 ? bent(std::cos(std::numbers::pi / sides)) : 1;
    return {bent(std::cos(angle)) / reach, bent(std::sin(angle)) / reach};
}

/// Converts (u, v), 0 to 1 within a colour's square field, to coordinates of the whole texture.
static std::pair<double, double> inField(ColourField colour, double u, double v) {
    constexpr double margin = 0.08;
    auto within = [](double share) { return margin + share * (1 - 2 * margin); };
    return {(colour.number % ColourField::SIDE + within(u)) / ColourField::SIDE,
            (colour.number / ColourField::SIDE + within(v)) / ColourField::SIDE};
}

/// Texture coordinates for a point of a hard solid. Each colour has a field in the texture: light at the top, for worn
/// edges, and dark at the bottom, for holes.
static std::pair<double, double> hardColour(const Sculpture::Solid& solid, const Vector3& place, const Vector3& normal,
                                            bool worn) {
    constexpr double length = 90, height = 60; // size of the area that a pattern covers
    double down = 0.5 - normal.z * 0.34 - place.z / height * (1 - std::abs(normal.z));
    if (worn) down = normal.z > -0.3 ? 0 : down - 0.15;
    return inField(solid.colour, std::clamp(0.6 + place.y / length, 0.0, 1.0),
                   1 - (1 - std::clamp(down, 0.0, 0.9)) * solid.light);
}

namespace {

/// A ring that is moved by four joints, each with a weight of 1/4. The same joint may occur several times.
struct Bend {
    Vector3 centre;
    double width, depth;
    std::array<int, 4> joints;
};

/// Interpolates halfway between y[1] and y[2], on a smooth curve through all four values that never overshoots. `steps`
/// are the distances between the values.
double halfway(const std::array<double, 4>& y, const std::array<double, 3>& steps) {
    auto slope = [&](size_t i) { return steps[i] > 0 ? (y[i + 1] - y[i]) / steps[i] : 0; };
    const double here = slope(1);
    auto at = [here](double beside) { return beside * here > 0 ? 2 * beside * here / (beside + here) : 0; };
    // The curve's slopes at y[1] and y[2]. At an end of the tube, the slope of the line from y[1] to y[2] is used.
    const double first = steps[0] > 0 ? at(slope(0)) : here, last = steps[2] > 0 ? at(slope(2)) : here;
    return (y[1] + y[2]) / 2 + steps[1] * (first - last) / 8;
}

std::vector<Bend> refined(const std::vector<Sculpture::Ring>& rings) {
    // No ring is added between two that are closer than SHORT, or where it would bend the tube by less than FLAT.
    constexpr double SHORT = 4, FLAT = 0.7;
    std::vector<Bend> bends;
    for (size_t i = 0; i < rings.size(); ++i) {
        const Sculpture::Ring& ring = rings[i];
        bends.push_back(
            {ring.centre, ring.width, ring.depth, {ring.joints[0], ring.joints[0], ring.joints[1], ring.joints[1]}});
        if (rings.size() < 3 || i + 1 == rings.size()) continue;
        const std::array<const Sculpture::Ring*, 4> four{&rings[i - (i > 0)], &ring, &rings[i + 1],
                                                         &rings[std::min(i + 2, rings.size() - 1)]};
        std::array<double, 3> steps;
        for (size_t k = 0; k < 3; ++k) steps[k] = (four[k + 1]->centre - four[k]->centre).length();
        if (steps[1] < SHORT) continue;
        auto between = [&](auto part) {
            auto of = [&](size_t k) { return std::invoke(part, *four[k]); };
            return halfway({of(0), of(1), of(2), of(3)}, steps);
        };
        auto centre = [&](double Vector3::* part) {
            return between([part](const Sculpture::Ring& one) { return one.centre.*part; });
        };
        const Sculpture::Ring& next = *four[2];
        const Bend bend{{centre(&Vector3::x), centre(&Vector3::y), centre(&Vector3::z)},
                        between(&Sculpture::Ring::width),
                        between(&Sculpture::Ring::depth),
                        {ring.joints[0], ring.joints[1], next.joints[0], next.joints[1]}};
        const double off = std::max({(bend.centre - (ring.centre + next.centre) * 0.5).length(),
                                     std::abs(bend.width - (ring.width + next.width) / 2),
                                     std::abs(bend.depth - (ring.depth + next.depth) / 2)});
        if (off > FLAT || ring.joints != next.joints) bends.push_back(bend);
    }
    return bends;
}

/// The normal of a tube's face, away from `middle`. Its length grows with the face's area.
Vector3 normalOf(const std::array<Vector3, 4>& corners, const Vector3& middle) {
    Vector3 normal = (corners[2] - corners[0]).cross(corners[3] - corners[1]);
    Vector3 centre = (corners[0] + corners[1] + corners[2] + corners[3]) * 0.25;
    return normal.dot(centre - middle) < 0 ? -normal : normal;
}

/// The outside of a tube: the points of its rings, and the faces between them.
class Outside {
public:
    Outside(const std::vector<Sculpture::Ring>& given, int sides, double edge)
        : rings(refined(given)),
          way(rings.back().centre - rings.front().centre),
          smooth(edge > 0.5 && sides > 5),
          sides_(sides) {
        const double x = std::abs(way.x), y = std::abs(way.y), z = std::abs(way.z);
        axis = z >= x && z >= y ? 2 : y >= x ? 1 : 0;
        for (const Bend& ring : rings)
            for (int side = 0; side < sides; ++side) {
                auto [a, b] = outline(double(side) / sides, sides, edge);
                a *= ring.width, b *= ring.depth;
                places_.push_back(ring.centre + (axis == 2   ? Vector3{a, b, 0}
                                                 : axis == 1 ? Vector3{a, 0, b}
                                                             : Vector3{0, a, b}));
            }
        for (size_t ring = 0; ring + 1 < rings.size(); ++ring) {
            const Vector3 middle = (rings[ring].centre + rings[ring + 1].centre) * 0.5;
            for (int side = 0; side < sides; ++side)
                normals_.push_back(normalOf(
                    {place(ring, side), place(ring, side + 1), place(ring + 1, side + 1), place(ring + 1, side)},
                    middle));
        }
    }

    const Vector3& place(size_t ring, int side) const { return places_[indexOf(ring, side)]; }
    /// The normal of the face between `ring` and the next one.
    const Vector3& normal(size_t ring, int side) const { return normals_[indexOf(ring, side)]; }

    /// Lays it out flat. The colour and what is painted on it are left to the caller.
    SurfacePatch unrolled() const {
        SurfacePatch patch;
        patch.isSmooth = smooth;
        for (size_t ring = 0; ring < rings.size(); ++ring) {
            const double step = ring > 0 ? (rings[ring].centre - rings[ring - 1].centre).length() : 0;
            patch.down.push_back(ring > 0 ? patch.down.back() + std::max(step, 0.01) : 0);
            const std::array<int, 4>& joints = rings[ring].joints;
            for (int side = 0; side <= sides_; ++side) {
                Vector3 facing;
                for (size_t face : {ring - (ring > 0), std::min(ring, rings.size() - 2)})
                    facing += normal(face, side) + normal(face, side - 1);
                patch.points.push_back(
                    {place(ring, side), facing.normalised(), std::ranges::count(joints, joints[0]) < 4 ? 1.0 : 0.0});
            }
        }
        patch.across.push_back(0);
        for (int side = 0; side < sides_; ++side) {
            double wide = 0.01;
            for (size_t ring = 0; ring < rings.size(); ++ring)
                wide = std::max(wide, (place(ring, side + 1) - place(ring, side)).length());
            patch.across.push_back(patch.across.back() + wide);
        }
        return patch;
    }

    const std::vector<Bend> rings;
    const Vector3 way; // from the first ring to the last one
    const bool smooth;
    int axis; // along which the tube mostly runs: x, y or z

private:
    size_t indexOf(size_t ring, int side) const {
        return ring * static_cast<size_t>(sides_) + static_cast<size_t>((side + sides_) % sides_);
    }

    const int sides_;
    std::vector<Vector3> places_, normals_; // ring by ring
};

} // namespace

void Sculpture::tube(ColourField colour, const std::vector<Ring>& given, int sides, double edge) {
    if (given.size() < 2) throw ArgumentError("a tube of one ring");
    ++solids_;
    const Outside outside(given, sides, edge);
    const std::vector<Bend>& rings = outside.rings;
    const bool isTwin = std::exchange(isTwin_, false);
    if (surface_ == SOFT && isTwin) {
        patches_.back().isTwin = true;
    } else if (surface_ == SOFT) {
        SurfacePatch& patch = patches_.emplace_back(outside.unrolled());
        patch.colour = colour, patch.drawing = drawing_, patch.detail = detail_;
    }
    /// Returns a corner of a face: the point number `side` of `ring`, or with `isNext` the point after it.
    auto at = [&](size_t ring, int side, bool isNext) {
        Corner corner{outside.place(ring, side + isNext), 0, 0, rings[ring].joints, {}};
        if (surface_ == HARD) return corner;
        corner.patch = static_cast<int>(patches_.size()) - 1;
        const SurfacePatch& patch = patches_.back();
        const int mirrored =
            (sides / 2 - side + 2 * sides - 2) % sides + 1 - isNext; // a mirror image's columns run the other way round
        corner.u = patch.across[static_cast<size_t>(isTwin && outside.axis != 0 ? mirrored : side + isNext)];
        corner.v = patch.down[ring];
        return corner;
    };
    auto add = [&](std::vector<Corner> corners, const Vector3& outward, bool end = false) {
        if (surface_ == HARD)
            for (Corner& c : corners) {
                const Vector3 normal = (c.normal == Vector3{} ? outward : c.normal).normalised();
                std::tie(c.u, c.v) = hardColour({colour}, c.place, normal, false);
            }
        face(std::move(corners), outward, end);
    };
    for (size_t ring = 0; ring + 1 < rings.size(); ++ring)
        for (int side = 0; side < sides; ++side) {
            std::vector<Corner> corners{at(ring, side, false), at(ring, side, true), at(ring + 1, side, true),
                                        at(ring + 1, side, false)};
            for (size_t i = 0; i < 4; ++i) {
                const int beside = i == 0 || i == 3 ? side - 1 : side + 1;
                corners[i].normal = outside.normal(ring, side);
                if (outside.smooth) corners[i].normal += outside.normal(ring, beside);
            }
            add(std::move(corners), outside.normal(ring, side));
        }
    for (size_t end : {size_t{0}, rings.size() - 1}) {
        std::vector<Corner> corners;
        for (int side = 0; side < sides; ++side) {
            corners.push_back(at(end, side, false));
            if (surface_ == HARD) continue;
            if (!outside.smooth) corners.back().u = corners[0].u; // one colour for the whole end of an angular tube
            // Slightly inside the patch, because the texture's mipmaps mix its edge with neighbouring patches.
            const double length = patches_.back().height(), inset = std::min(0.7, length / 2);
            corners.back().v = end ? length - inset : inset;
        }
        add(std::move(corners), end ? outside.way : -outside.way, true);
    }
}

// --- Boxes and plates --------------------------------------------------------------------------------------------

static constexpr double THIN = 0.15; // faces narrower than this are left out

void Sculpture::box(const Solid& solid, const Vector3& centre, const Vector3& size) {
    if (surface_ == SOFT) { // soft boxes are tubes along their longest side
        const double w = size.x / 2, d = size.y / 2, h = size.z / 2;
        const bool upright = h >= w && h >= d, ahead = !upright && d >= w;
        const Vector3 half = upright ? Vector3{0, 0, h} : ahead ? Vector3{0, d, 0} : Vector3{w, 0, 0};
        const double a = upright || ahead ? w : d, b = upright ? d : h;
        return tube(solid.colour, {{centre - half, a, b, solid.joints}, {centre + half, a, b, solid.joints}},
                    std::min({size.x, size.y, size.z}) < 4 ? 4 : 8, 0.3); // small boxes have square corners
    }
    ++solids_;
    const std::array<double, 3> half{size.x / 2, size.y / 2, size.z / 2};
    // Returns a corner of a face perpendicular to `axis`, inside the bevels. `way`: direction from the box's centre to
    // the corner, with 1 or -1 for x, y and z.
    auto at = [&](size_t axis, const std::array<int, 3>& way) {
        std::array<double, 3> place{};
        for (size_t i = 0; i < 3; ++i) place[i] = way[i] * (i == axis ? half[i] : half[i] - solid.cut);
        return centre + Vector3{place[0], place[1], place[2]};
    };
    auto vector = [](const std::array<int, 3>& way) { return Vector3{1.0 * way[0], 1.0 * way[1], 1.0 * way[2]}; };
    for (size_t axis = 0; axis < 3; ++axis)
        for (int side : {-1, 1}) {
            const size_t next = (axis + 1) % 3, last = (axis + 2) % 3;
            if (std::min(half[next], half[last]) * 2 < THIN) continue;
            auto way = [&](int a, int b, int c) {
                std::array<int, 3> result{};
                result[axis] = a, result[next] = b, result[last] = c;
                return result;
            };
            face({at(axis, way(side, -1, -1)), at(axis, way(side, 1, -1)), at(axis, way(side, 1, 1)),
                  at(axis, way(side, -1, 1))},
                 vector(way(side, 0, 0)), solid);
            if (solid.cut <= 0) continue;
            for (int other : {-1, 1}) { // bevels the edge between this face and the next
                const std::array<int, 3> low = way(side, other, -1), high = way(side, other, 1);
                face({at(axis, low), at(next, low), at(next, high), at(axis, high)}, vector(way(side, other, 0)), solid,
                     true);
                if (axis > 0) continue;
                for (const std::array<int, 3>& tip : {low, high})
                    face({at(0, tip), at(1, tip), at(2, tip)}, vector(tip), solid, true);
            }
        }
}

static double area(const Sculpture::Point& a, const Sculpture::Point& b, const Sculpture::Point& c) {
    return ((b.y - a.y) * (c.z - a.z) - (c.y - a.y) * (b.z - a.z)) / 2;
}

/// Splits an outline whose points run counter-clockwise into triangles. Returns each as the indices of its points.
static std::vector<std::array<size_t, 3>> fill(const std::vector<Sculpture::Point>& outline) {
    std::vector<size_t> left(outline.size());
    std::iota(left.begin(), left.end(), size_t{0});
    std::vector<std::array<size_t, 3>> triangles;
    while (left.size() > 2) {
        size_t best = left.size();
        for (size_t i = 0; i < left.size() && best == left.size(); ++i) {
            const size_t a = left[i], b = left[(i + 1) % left.size()], c = left[(i + 2) % left.size()];
            if (area(outline[a], outline[b], outline[c]) <= 0) continue;
            const bool free = std::ranges::none_of(left, [&](size_t other) {
                const Sculpture::Point& p = outline[other];
                return other != a && other != b && other != c && area(outline[a], outline[b], p) >= 0 &&
                       area(outline[b], outline[c], p) >= 0 && area(outline[c], outline[a], p) >= 0;
            });
            if (free) best = i;
        }
        if (best == left.size()) break; // what is left has no area
        const size_t middle = (best + 1) % left.size();
        triangles.push_back({left[best], left[middle], left[(best + 2) % left.size()]});
        left.erase(left.begin() + static_cast<ptrdiff_t>(middle));
    }
    return triangles;
}

void Sculpture::plate(const Solid& solid, std::vector<Point> outline, double x, double half, double ground) {
    if (surface_ == SOFT) throw ArgumentError("a plate on a person or monster");
    if (outline.size() < 3) throw ArgumentError("a plate of less than three points");
    ++solids_;
    double whole = 0;
    for (const Point& point : outline)
        whole += area({0, 0}, point, outline[(&point - outline.data() + 1) % outline.size()]);
    if (whole < 0) std::ranges::reverse(outline);

    const size_t count = outline.size();
    auto next = [count](size_t i) { return (i + 1) % count; };
    auto isSharp = [&](size_t i) { return outline[i].sharp && outline[next(i)].sharp; };
    /// `way(i)`: direction from a point to the next one. `out(i)`: direction from the edge between them to the outside.
    auto way = [&](size_t i) {
        const Vector3 along{0, outline[next(i)].y - outline[i].y, outline[next(i)].z - outline[i].z};
        return along.normalised();
    };
    auto out = [&](size_t i) { return Vector3{0, way(i).z, -way(i).y}; };
    // The outline of the flat sides, which lies inside the bevelled or sharpened edges.
    std::vector<Point> flat;
    for (size_t i = 0; i < count; ++i) {
        const size_t before = (i + count - 1) % count;
        auto within = [&](size_t edge) { return isSharp(edge) ? ground : solid.cut; };
        const Vector3 a = out(before), b = out(i);
        const double turn = std::max(1 + a.dot(b), 0.2), more = within(i) - within(before);
        Vector3 off = (a + b) * (-within(before) / turn);
        const double sine = a.cross(b).x; // near 0, too small to divide by, where the outline hardly bends
        if (std::abs(sine) > 0.01) off += way(before) * std::clamp(-more / sine, -std::abs(more), std::abs(more));
        flat.push_back({outline[i].y + off.y, outline[i].z + off.z});
    }
    const std::vector<std::array<size_t, 3>> triangles = fill(flat);
    auto rim = [&](size_t i, int side) {
        return Vector3{x + side * (outline[i].sharp ? 0 : half - solid.cut), outline[i].y, outline[i].z};
    };
    for (int side : {-1, 1}) {
        auto at = [&](size_t i) { return Vector3{x + side * half, flat[i].y, flat[i].z}; };
        for (const auto& [a, b, c] : triangles) face({at(a), at(b), at(c)}, Vector3{1.0 * side, 0, 0}, solid);
        for (size_t i = 0; i < count; ++i)
            face({rim(i, side), rim(next(i), side), at(next(i)), at(i)}, out(i) + Vector3{1.0 * side, 0, 0}, solid,
                 true);
    }
    for (size_t i = 0; i < count && half * 2 > THIN; ++i)
        face({rim(i, -1), rim(next(i), -1), rim(next(i), 1), rim(i, 1)}, out(i), solid);
}

void Sculpture::face(const std::vector<Vector3>& places, const Vector3& outward, const Solid& solid, bool worn) {
    const auto [one, other] = solid.joints;
    std::vector<Corner> corners;
    for (const Vector3& place : places) {
        auto [u, v] = hardColour(solid, place, outward.normalised(), worn);
        corners.push_back({place, u, v, {one, one, other, other}, {}});
    }
    face(std::move(corners), outward);
}

void Sculpture::face(std::vector<Corner> corners, const Vector3& outward, bool end) {
    // Merges corners that coincide at a tip, which leaves a triangle or nothing.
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
    for (Corner& corner : corners)
        if (corner.normal == Vector3{}) corner.normal = normal;
    faces_.push_back({std::move(corners), solids_, end});
}

// --- The whole mesh ----------------------------------------------------------------------------------------------

std::pair<Vector3, Vector3> Sculpture::around(int joint) const {
    constexpr double far = 1e9;
    Vector3 low{far, far, far}, high{-far, -far, -far};
    for (const Face& face : faces_)
        for (const Corner& corner : face.corners) {
            if (joint >= 0 && std::ranges::count(corner.joints, joint) < 2) continue;
            const Vector3& p = corner.place;
            low = {std::min(low.x, p.x), std::min(low.y, p.y), std::min(low.z, p.z)};
            high = {std::max(high.x, p.x), std::max(high.y, p.y), std::max(high.z, p.z)};
        }
    return {low, high};
}

void Sculpture::shift(const Transform& way) {
    for (Face& face : faces_)
        for (Corner& corner : face.corners)
            corner.place = way.point(corner.place), corner.normal = way.direction(corner.normal);
}

void Sculpture::follow(int joint) {
    for (Face& face : faces_)
        for (Corner& corner : face.corners) corner.joints.fill(joint);
}

/// Whether a ray meets a triangle.
static bool meets(const Vector3& from, const Vector3& way, const std::array<Vector3, 3>& triangle) {
    const Vector3 a = triangle[1] - triangle[0], b = triangle[2] - triangle[0], p = way.cross(b);
    const double size = a.dot(p);
    if (std::abs(size) < 1e-12) return false;
    const Vector3 off = from - triangle[0], q = off.cross(a);
    const double u = off.dot(p) / size, v = way.dot(q) / size;
    return u >= 0 && v >= 0 && u + v <= 1 && b.dot(q) / size > 0;
}

std::vector<bool> Sculpture::hidden() const {
    struct Cover {
        Bounds bounds{{1e9, 1e9, 1e9}, {-1e9, -1e9, -1e9}};
        std::vector<std::array<Vector3, 3>> triangles;
        std::set<int> joints;
    };
    std::vector<Cover> covers(static_cast<size_t>(solids_) + 1);
    for (const Face& face : faces_) {
        Cover& cover = covers[static_cast<size_t>(face.solid)];
        for (size_t i = 0; i < face.corners.size(); ++i) {
            cover.bounds.add(face.corners[i].place);
            cover.joints.insert(face.corners[i].joints.begin(), face.corners[i].joints.end());
            if (i > 1)
                cover.triangles.push_back({face.corners[0].place, face.corners[i - 1].place, face.corners[i].place});
        }
    }
    // The offset avoids rounding errors where surfaces merely touch.
    auto covered = [](const Cover& cover, const Corner& corner) {
        const Vector3 p = corner.place + Vector3{0.013, 0.007, 0.011}, way{0.27, 0.53, 0.81};
        const auto& [low, high] = cover.bounds;
        if (p.x < low.x || p.y < low.y || p.z < low.z || p.x > high.x || p.y > high.y || p.z > high.z) return false;
        return std::ranges::count_if(cover.triangles, [&](auto& one) { return meets(p, way, one); }) % 2 == 1;
    };
    std::vector<bool> hidden;
    for (const Face& face : faces_)
        hidden.push_back(std::ranges::any_of(covers, [&](const Cover& cover) {
            if (&cover == &covers[static_cast<size_t>(face.solid)]) return false;
            // Solids with several joints bend, and may then expose faces inside them. The ends of tubes stay hidden,
            // because they lie deep inside.
            return (face.end || cover.joints.size() == 1) && std::ranges::all_of(face.corners, [&](const Corner& one) {
                       const auto follows = [&cover](int joint) { return cover.joints.contains(joint); };
                       return std::ranges::all_of(one.joints, follows) && covered(cover, one);
                   });
        }));
    return hidden;
}

/// The distinct joints of a corner, and their weights.
static std::pair<std::array<float, 4>, std::array<float, 4>> weighted(std::array<int, 4> quarters) {
    std::ranges::sort(quarters);
    std::pair<std::array<float, 4>, std::array<float, 4>> result{};
    size_t last = 0;
    for (size_t i = 0; i < quarters.size(); ++i) {
        if (i > 0 && quarters[i] != quarters[i - 1]) ++last;
        result.first[last] = static_cast<float>(quarters[i]), result.second[last] += 0.25F;
    }
    return result;
}

Ref<Geometry> Sculpture::geometry(bool skinned) const {
    auto key = [](const Vector3& p) {
        auto grid = [](double part) { return std::lround(part * 1000); };
        return std::array<long, 3>{grid(p.x), grid(p.y), grid(p.z)};
    };
    std::map<std::pair<int, std::array<long, 3>>, std::vector<const Corner*>> touching;
    for (const Face& face : faces_)
        for (const Corner& corner : face.corners) touching[{face.solid, key(corner.place)}].push_back(&corner);

    std::vector<uint32_t> indices;
    std::vector<float> places, uvs, normals, joints, weights;
    std::map<std::pair<std::array<float, 8>, std::array<int, 4>>, uint32_t> known;
    auto vertex = [&](int solid, const Corner& corner) {
        Vector3 normal, own = corner.normal.normalised();
        for (const Corner* other : touching[{solid, key(corner.place)}])
            if (other->normal.normalised().dot(own) > SMOOTH) normal += other->normal;
        normal = normal.normalised();
        const Vector3& place = corner.place;
        double u = corner.u, v = corner.v;
        if (corner.patch >= 0) {
            const SurfacePatch& patch = patches_[static_cast<size_t>(corner.patch)];
            u = patch.left + u * patch.scale, v = patch.top + v * patch.scale;
        }
        std::array<double, 8> exact{place.x, place.y, place.z, u, v, normal.x, normal.y, normal.z};
        std::array<float, 8> all;
        // Rounded, so that files compress well and don't depend on the compiler.
        for (size_t i = 0; i < all.size(); ++i) {
            const double steps = i == 3 || i == 4 ? 2048 : 256;
            all[i] = static_cast<float>(std::round(exact[i] * steps) / steps + 0.0);
        }
        auto [found, added] = known.try_emplace({all, corner.joints}, static_cast<uint32_t>(known.size()));
        if (!added) return found->second;
        places.insert(places.end(), all.begin(), all.begin() + 3);
        uvs.insert(uvs.end(), all.begin() + 3, all.begin() + 5);
        normals.insert(normals.end(), all.begin() + 5, all.end());
        const auto [followed, shares] = weighted(corner.joints);
        joints.insert(joints.end(), followed.begin(), followed.end());
        weights.insert(weights.end(), shares.begin(), shares.end());
        return found->second;
    };
    const std::vector<bool> hidden = this->hidden();
    for (const Face& face : faces_) {
        if (hidden[static_cast<size_t>(&face - faces_.data())]) continue;
        std::vector<uint32_t> corners;
        for (const Corner& corner : face.corners) corners.push_back(vertex(face.solid, corner));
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
