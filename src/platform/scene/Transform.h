#pragma once
#include "platform/scene/Vector3.h"

class ByteArray;

// The engine's conventions: right-handed, z up, column vectors, radians;
// world = parent · T · Rz · Ry · Rx · S. A camera looks along +z, with +x to the right and +y down.

/// Twelve numbers: x' = a x + b y + c z + d, and so on for y' and z'.
struct Transform {
    double a = 1, b = 0, c = 0, d = 0;
    double e = 0, f = 1, g = 0, h = 0;
    double i = 0, j = 0, k = 1, l = 0;

    Vector3 point(const Vector3& p) const {
        return {a * p.x + b * p.y + c * p.z + d, e * p.x + f * p.y + g * p.z + h, i * p.x + j * p.y + k * p.z + l};
    }
    /// Transforms a direction: like `point`, but without the translation.
    Vector3 direction(const Vector3& v) const {
        return {a * v.x + b * v.y + c * v.z, e * v.x + f * v.y + g * v.z, i * v.x + j * v.y + k * v.z};
    }
    Vector3 place() const { return {d, h, l}; }
    /// Combines two transforms; the right one is applied first.
    Transform operator*(const Transform& o) const;
    /// The inverse transform; all zero if this one isn't invertible.
    Transform inverse() const;
    bool operator==(const Transform&) const = default;

    // Write and read the twelve numbers as 32-bit floats, in the order of the fields.
    void encode(ByteArray& bytes) const;
    void decode(ByteArray& bytes);
};

/// Position, rotation and scale within the parent.
struct Pose {
    double x = 0, y = 0, z = 0;
    double rotationX = 0, rotationY = 0, rotationZ = 0;
    double scaleX = 1, scaleY = 1, scaleZ = 1;

    Vector3 position() const { return {x, y, z}; }
    void setPosition(const Vector3& place) { x = place.x, y = place.y, z = place.z; }

    Transform toTransform() const;
    /// Decomposes a transform. Mirrored ones get a negative `scaleX`; shear is dropped.
    static Pose of(const Transform& transform);
    bool operator==(const Pose&) const = default;
};
