/*
 * Combines, inverts and stores affine transforms, and converts them to and from poses. `Pose::of`
 * reverses `toTransform` up to rounding, but may return different angles and signs of scale for
 * the same transform.
 */
#include "platform/scene/Transform.h"

#include "platform/core/ByteArray.h"

#include <algorithm>

// The unstored fourth row is 0 0 0 1, so `d`, `h` and `l` are added in the last column only.
Transform Transform::operator*(const Transform& o) const {
    return {a * o.a + b * o.e + c * o.i,     a * o.b + b * o.f + c * o.j,     a * o.c + b * o.g + c * o.k,
            a * o.d + b * o.h + c * o.l + d, e * o.a + f * o.e + g * o.i,     e * o.b + f * o.f + g * o.j,
            e * o.c + f * o.g + g * o.k,     e * o.d + f * o.h + g * o.l + h, i * o.a + j * o.e + k * o.i,
            i * o.b + j * o.f + k * o.j,     i * o.c + j * o.g + k * o.k,     i * o.d + j * o.h + k * o.l + l};
}

Transform Transform::inverse() const {
    double ca = f * k - g * j, cb = g * i - e * k, cc = e * j - f * i;
    double determinant = a * ca + b * cb + c * cc;
    // The second test also catches determinants so tiny that their reciprocal overflows, such as
    // 1e-310, and NaN.
    if (determinant == 0 || !std::isfinite(1 / determinant)) return {0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0};
    double s = 1 / determinant;
    Transform r;
    r.a = ca * s, r.b = (c * j - b * k) * s, r.c = (b * g - c * f) * s;
    r.e = cb * s, r.f = (a * k - c * i) * s, r.g = (c * e - a * g) * s;
    r.i = cc * s, r.j = (b * i - a * j) * s, r.k = (a * f - b * e) * s;
    // Undoes the translation after the linear part: with a scale of 2 and `d` = 6, the inverse has
    // `a` = 0.5 and `d` = -3.
    Vector3 back = r.direction(place());
    r.d = -back.x, r.h = -back.y, r.l = -back.z;
    return r;
}

void Transform::encode(ByteArray& bytes) const {
    for (double number : {a, b, c, d, e, f, g, h, i, j, k, l}) bytes.writeFloat(number);
}

void Transform::decode(ByteArray& bytes) {
    for (double* number : {&a, &b, &c, &d, &e, &f, &g, &h, &i, &j, &k, &l}) *number = bytes.readFloat();
}

Transform Pose::toTransform() const {
    double sx = std::sin(rotationX), cx = std::cos(rotationX);
    double sy = std::sin(rotationY), cy = std::cos(rotationY);
    double sz = std::sin(rotationZ), cz = std::cos(rotationZ);
    return {cz * cy * scaleX,
            (cz * sy * sx - sz * cx) * scaleY,
            (cz * sy * cx + sz * sx) * scaleZ,
            x,
            sz * cy * scaleX,
            (sz * sy * sx + cz * cx) * scaleY,
            (sz * sy * cx - cz * sx) * scaleZ,
            y,
            -sy * scaleX,
            cy * sx * scaleY,
            cy * cx * scaleZ,
            z};
}

Pose Pose::of(const Transform& t) {
    Vector3 right{t.a, t.e, t.i}, ahead{t.b, t.f, t.j}, up{t.c, t.g, t.k};
    Pose pose;
    pose.x = t.d, pose.y = t.h, pose.z = t.l;
    pose.scaleX = right.length(), pose.scaleY = ahead.length(), pose.scaleZ = up.length();
    // Lengths lose the sign, so a negative triple product reveals mirroring, and x takes the
    // blame. A pose with only `scaleY` = -1 comes back with `scaleX` = -1 and a half turn about z.
    if (right.dot(ahead.cross(up)) < 0) pose.scaleX = -pose.scaleX;
    right = right.normalised() * (pose.scaleX < 0 ? -1 : 1), ahead = ahead.normalised(), up = up.normalised();

    // Rounding can push the value just past 1, where `asin` would give NaN.
    double sine = std::clamp(-right.z, -1.0, 1.0);
    pose.rotationY = std::asin(sine);
    if (std::abs(sine) < 1 - 1e-12) {
        // Both arguments contain the cosine of `rotationY`, which is positive here and cancels
        // out.
        pose.rotationX = std::atan2(ahead.z, up.z);
        pose.rotationZ = std::atan2(right.y, right.x);
    } else { // gimbal lock: rotations about x and z are the same, so all of it goes into z
        pose.rotationZ = std::atan2(-ahead.x, ahead.y);
    }
    return pose;
}
