#pragma once
#include "platform/scene/Vector3.h"

#include <span>

namespace qm {

/// Distances, angles and areas. What is "2D" or "horizontal" ignores z. Angles are in radians unless the name says
/// otherwise.
struct GeometryUtil {
    /// The largest distance from a target's plane at which `isHit` counts a point as a hit.
    static double& TARGET_THRESHOLD();

    // --- Distances and products ----------------------------------------------------------------------------------
    static double distance(const Vector3& p1, const Vector3& p2) { return (p1 - p2).length(); }
    static double distance2(const Vector3& p1, const Vector3& p2) { return (p1 - p2).dot(p1 - p2); }
    static double horizontalDistance(const Vector3& p1, const Vector3& p2) { return horizontalLength(p1 - p2); }
    static double horizontalDistance2(const Vector3& p1, const Vector3& p2) { return horizontalLength2(p1 - p2); }
    static double horizontalLength(const Vector3& p) { return std::sqrt(horizontalLength2(p)); }
    static double horizontalLength2(const Vector3& p) { return p.x * p.x + p.y * p.y; }
    static double length2D(const Vector3& p) { return horizontalLength(p); }
    static double dotProduct2D(const Vector3& a, const Vector3& b) { return a.x * b.x + a.y * b.y; }
    static double dotProduct3D(const Vector3& a, const Vector3& b) { return a.dot(b); }
    /// Positive if `b` lies counter-clockwise of `a`, seen from above.
    static double crossProduct2D(const Vector3& a, const Vector3& b) { return a.x * b.y - a.y * b.x; }
    /// The distance of a point from the plane A x + B y + C z + D = 0.
    static double distanceToPlane(const Vector3& p, double A, double B, double C, double D);

    // --- Areas ---------------------------------------------------------------------------------------------------
    /// Whether a point lies on a round target in that plane.
    static bool isHit(const Vector3& hit, const Vector3& center, double radius, double A, double B, double C, double D);
    /// Whether a point lies strictly inside the area between four corners, given clockwise or counter-clockwise.
    static bool isIn(const Vector3& p, const Vector3& a, const Vector3& b, const Vector3& c, const Vector3& d);
    /// Whether a point lies in a convex polygon. Points on an edge do.
    static bool isInPolygon(const Vector3& pos, std::span<const Vector3> polygon);

    // --- Angles --------------------------------------------------------------------------------------------------
    /// In degrees: turns `start` onto `end`, counter-clockwise positive, above -180 up to 180.
    static double angleBetween2D(const Vector3& start, const Vector3& end);
    /// The second vector's direction minus the first's. Both are from 0 to below 2π, so the result may exceed ±π.
    static double radBetweenVector2D(double x1, double y1, double x2, double y2);
    /// The angle between two vectors, from 0 to π.
    static double angleBetween(const Vector3& a, const Vector3& b);
    static void rotateX(Vector3& vector, double theta);
    static void rotateY(Vector3& vector, double theta);
    static void rotateZ(Vector3& vector, double theta);
    static double toDegree(double r);
    static double toRad(double d);
    /// Adds whole turns, so that the angle lies between -180 and 180 degrees.
    static double wrapDegrees(double degrees);
    static double adjustToOne(double num) { return num > 1 ? 1 : num < -1 ? -1 : num; }
};

} // namespace qm
