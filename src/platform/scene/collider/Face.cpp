#include "platform/scene/collider/Face.h"

#include <algorithm>

namespace collider {

namespace {

constexpr double SAME = 1e-9;      // smaller differences of times and distances are rounding errors
constexpr double TOUCH = 1 + SAME; // the ball touches faces up to this distance from its centre, in radii
constexpr double GRAZE = 1e-9;     // if at most this share of a move leads towards a face, the ball doesn't hit it
constexpr double SUNK = 0.25;      // a centre less than this far (in radii) behind a face still counts as in front

} // namespace

Face::Face(const Vector3& a, const Vector3& b, const Vector3& c, bool mirrored)
    : corner(a), ab(b - a), ac(c - a), normal((mirrored ? ac.cross(ab) : ab.cross(ac)).normalised()) {}

Vector3 Face::closest(const Vector3& centre) const {
    // The signs of a few dot products tell whether a corner, an edge or the interior is closest (Voronoi regions).
    Vector3 a = centre - corner, b = a - ab, c = a - ac;
    double ab1 = ab.dot(a), ac1 = ac.dot(a);
    if (ab1 <= 0 && ac1 <= 0) return corner;
    double ab2 = ab.dot(b), ac2 = ac.dot(b);
    if (ab2 >= 0 && ac2 <= ab2) return corner + ab;
    if (ab1 >= 0 && ab2 <= 0 && ab1 * ac2 - ab2 * ac1 <= 0) return corner + ab * (ab1 / (ab1 - ab2));
    double ab3 = ab.dot(c), ac3 = ac.dot(c);
    if (ac3 >= 0 && ab3 <= ac3) return corner + ac;
    if (ac1 >= 0 && ac3 <= 0 && ab3 * ac1 - ab1 * ac3 <= 0) return corner + ac * (ac1 / (ac1 - ac3));
    double fromB = ac2 - ab2, fromC = ab3 - ac3;
    if (fromB >= 0 && fromC >= 0 && ab2 * ac3 - ab3 * ac2 <= 0)
        return corner + ab + (ac - ab) * (fromB / (fromB + fromC));
    return centre - normal * normal.dot(a);
}

void Face::nearest(const Vector3& centre, Contact& result) const {
    result.point = closest(centre);
    Vector3 away = centre - result.point;
    result.distance = away.length();
    double height = normal.dot(away);
    if (height > -SUNK && std::abs(height) >= result.distance - 1e-9) { // the centre is straight in front of the face
        result.normal = normal;
        result.distance = height;
    } else {
        result.normal = away * (1 / result.distance);
    }
}

bool Face::meet(const Vector3& from, const Vector3& move, Contact& first) const {
    double approach = -normal.dot(move);
    if (!(approach > 0)) return false;
    double height = normal.dot(from - corner);
    if (!(height > -1 && height - approach * first.time <= TOUCH)) return false;
    double least = GRAZE * move.length();
    if (approach <= least) return false;

    // The distance to a triangle is a convex function of time. So Newton's method, started before the contact,
    // converges to it without overshooting. Once the ball stops approaching, it will never touch the face.
    Contact found;
    found.time = std::max(0.0, (height - 1) / approach);
    for (int step = 0; step < 60; ++step) {
        nearest(from + move * found.time, found);
        double speed = -found.normal.dot(move);
        if (!(speed > least)) return false;
        if (found.distance <= TOUCH) break;
        found.time += (found.distance - 1) / speed;
        if (!(found.time <= first.time + SAME)) return false;
    }
    found.faceNormal = normal;
    if (!found.before(first)) return false;
    first = found;
    return true;
}

bool Contact::before(const Contact& other) const {
    if (std::abs(time - other.time) > SAME) return time < other.time;
    if (!(std::abs(distance - other.distance) <= SAME)) return distance < other.distance;
    return normal.dot(faceNormal) > other.normal.dot(other.faceNormal);
}

bool mirrors(const Transform& t) {
    return t.a * (t.f * t.k - t.g * t.j) + t.b * (t.g * t.i - t.e * t.k) + t.c * (t.e * t.j - t.f * t.i) < 0;
}

bool Reach::meets(const Vector3& centre, const Vector3& size) const {
    Vector3 way = centre - middle;
    double x = std::abs(half.x), y = std::abs(half.y), z = std::abs(half.z);
    Vector3 gap{std::max(std::abs(way.x) - size.x - x, 0.0), std::max(std::abs(way.y) - size.y - y, 0.0),
                std::max(std::abs(way.z) - size.z - z, 0.0)};
    if (!(gap.dot(gap) <= margin * margin)) return false;
    // Rejects boxes that lie near the bounds of a slanting segment, but far from the segment itself.
    return std::abs(way.y * half.z - way.z * half.y) <= (size.y + margin) * z + (size.z + margin) * y &&
           std::abs(way.z * half.x - way.x * half.z) <= (size.z + margin) * x + (size.x + margin) * z &&
           std::abs(way.x * half.y - way.y * half.x) <= (size.x + margin) * y + (size.y + margin) * x;
}

} // namespace collider
