/*
 * Stateless arithmetic on `Vector3`; the one piece of state is the hit tolerance, which
 * `TARGET_THRESHOLD` hands out by reference, so a write through it changes later `isHit` results
 * on that worker. The area tests compare signs of `crossProduct2D` and so ignore z. Signed angles
 * are in degrees from `angleBetween2D` but in radians from `radBetweenVector2D`.
 */
#include "battle/logic/util/GeometryUtil.h"

#include "platform/core/PerWorker.h"

#include <numbers>

namespace qm {

namespace {

constexpr double PI = std::numbers::pi;

struct Threshold {
    double value = 2;
};

/// A direction's angle, counter-clockwise from +x: 0 to below 2π.
double directionOf(double x, double y) {
    // `acos` covers only 0 to π, so the lower half is mirrored: (0, -1) gives π/2, then 2π - π/2 =
    // 3π/2. A zero vector would give 0/0, so `radBetweenVector2D` returns before it gets here.
    const double angle = std::acos(x / std::sqrt(x * x + y * y));
    return y < 0 ? 2 * PI - angle : angle;
}

} // namespace

double& GeometryUtil::TARGET_THRESHOLD() { return perWorker<Threshold>().value; }

double GeometryUtil::distanceToPlane(const Vector3& p, double A, double B, double C, double D) {
    return std::abs(A * p.x + B * p.y + C * p.z + D) / std::sqrt(A * A + B * B + C * C);
}

bool GeometryUtil::isHit(const Vector3& hit, const Vector3& center, double radius, double A, double B, double C,
                         double D) {
    // The first test is a sphere around the centre; the second flattens it to a disc that reaches
    // 2 units, by default, to either side of the plane.
    return distance(hit, center) < radius && distanceToPlane(hit, A, B, C, D) < TARGET_THRESHOLD();
}

bool GeometryUtil::isIn(const Vector3& p, const Vector3& a, const Vector3& b, const Vector3& c, const Vector3& d) {
    // Each product tells on which side of one edge `p` lies. The three tests below force all four
    // signs to agree, whichever way the corners run.
    const double k1 = crossProduct2D(a - p, b - p), k2 = crossProduct2D(b - p, c - p);
    const double k3 = crossProduct2D(c - p, d - p), k4 = crossProduct2D(d - p, a - p);
    return k1 * k2 > 0 && k3 * k4 > 0 && k1 * k3 > 0;
}

bool GeometryUtil::isInPolygon(const Vector3& pos, std::span<const Vector3> polygon) {
    if (polygon.size() < 3) return false;
    Vector3 previous = polygon.back() - pos;
    double previousSide = 0;
    for (const Vector3& corner : polygon) {
        const Vector3 current = corner - pos;
        const double side = crossProduct2D(current, previous);
        if (side * previousSide < 0) return false;
        previousSide = side;
        previous = current;
    }
    return true;
}

double GeometryUtil::angleBetween2D(const Vector3& start, const Vector3& end) {
    const double lengths = length2D(start) * length2D(end);
    if (lengths == 0) return 0;
    // The cross product gives the sign: from (1, 0) to (0, -1) it is -1 and the dot product 0,
    // hence -90.
    const double angle = toDegree(std::atan2(crossProduct2D(start, end), dotProduct2D(start, end)));
    return angle == -180 ? 180 : angle; // `atan2` gives -180 for opposite vectors when their cross product is -0
}

double GeometryUtil::radBetweenVector2D(double x1, double y1, double x2, double y2) {
    if ((x1 == 0 && y1 == 0) || (x2 == 0 && y2 == 0)) return 0;
    // Not wrapped: from (0, -1) to (1, 0) this gives 0 - 3π/2, not π/2.
    return directionOf(x2, y2) - directionOf(x1, y1);
}

double GeometryUtil::angleBetween(const Vector3& a, const Vector3& b) {
    // Rounding can lift the product of two unit vectors just above 1, where `acos` gives NaN.
    return std::acos(adjustToOne(a.normalised().dot(b.normalised())));
}

void GeometryUtil::rotateX(Vector3& v, double theta) {
    const double c = std::cos(theta), s = std::sin(theta);
    v = {v.x, c * v.y - s * v.z, s * v.y + c * v.z, v.w};
}
void GeometryUtil::rotateY(Vector3& v, double theta) {
    const double c = std::cos(theta), s = std::sin(theta);
    v = {c * v.x + s * v.z, v.y, -s * v.x + c * v.z, v.w};
}
void GeometryUtil::rotateZ(Vector3& v, double theta) {
    const double c = std::cos(theta), s = std::sin(theta);
    v = {c * v.x - s * v.y, s * v.x + c * v.y, v.z, v.w};
}

double GeometryUtil::toDegree(double r) { return r * 180 / PI; }
double GeometryUtil::toRad(double d) { return d / 180 * PI; }

// Half turns go to the even multiple of 360: 270 becomes -90, 180 stays 180, but 540 becomes -180.
double GeometryUtil::wrapDegrees(double degrees) { return std::remainder(degrees, 360); }

} // namespace qm
