#pragma once
#include <algorithm>
#include <cmath>

/// A point, a direction or a plane; z is up. For a plane, x, y and z are its unit normal, and w = normal · any point on
/// it; otherwise w is unused.
struct Vector3 {
    double x = 0, y = 0, z = 0, w = 0;

    bool operator==(const Vector3&) const = default;
    Vector3 operator+(const Vector3& o) const { return {x + o.x, y + o.y, z + o.z}; }
    Vector3 operator-(const Vector3& o) const { return {x - o.x, y - o.y, z - o.z}; }
    Vector3 operator*(double factor) const { return {x * factor, y * factor, z * factor}; }
    Vector3 operator-() const { return {-x, -y, -z}; }
    Vector3& operator+=(const Vector3& o) { return *this = *this + o; }

    double dot(const Vector3& o) const { return x * o.x + y * o.y + z * o.z; }
    Vector3 cross(const Vector3& o) const { return {y * o.z - z * o.y, z * o.x - x * o.z, x * o.y - y * o.x}; }
    double length() const { return std::sqrt(dot(*this)); }
    /// The unit vector in this direction; zero stays zero.
    Vector3 normalised() const {
        double size = length();
        return size > 0 ? *this * (1 / size) : Vector3{};
    }
};

/// An axis-aligned box.
struct Bounds {
    Vector3 low, high;

    bool operator==(const Bounds&) const = default;
    Vector3 centre() const { return (low + high) * 0.5; }
    void add(const Vector3& p) {
        low = {std::min(low.x, p.x), std::min(low.y, p.y), std::min(low.z, p.z)};
        high = {std::max(high.x, p.x), std::max(high.y, p.y), std::max(high.z, p.z)};
    }
};
