#pragma once
#include "platform/scene/Transform.h"

namespace collider {

// Everything here uses coordinates in which the moving ellipsoid is a unit sphere, called the ball.

/// The first contact of the moving ball.
struct Contact {
    double time = 1; // share of the move before the contact, 0 to 1
    Vector3 point;   // on the face
    Vector3 normal;  // from `point` to the ball's centre; differs from `faceNormal` at edges and corners
    Vector3 faceNormal;
    double distance = HUGE_VAL; // from `point` to the ball's centre: 1; less if ball and face overlapped at the start;
                                // negative if the centre was behind the face

    /// Whether this contact takes precedence over `other`. The earlier one does; at the same time, the closer one; at a
    /// shared edge of two faces, the one whose face is turned more towards the ball.
    bool before(const Contact& other) const;
};

/// A triangle.
struct Face {
    Vector3 corner, ab, ac; // a corner, and the vectors from it to the other two
    Vector3 normal;         // zero if the triangle has no area

    Face(const Vector3& a, const Vector3& b, const Vector3& c, bool mirrored);

    /// Finds the face's closest point to the ball's centre. Sets `point`, `distance` and `normal` of `result`.
    void nearest(const Vector3& centre, Contact& result) const;
    /// Whether the moving ball hits this face in a contact that takes precedence over `first`. If so, replaces `first`.
    /// The ball can hit a face only by moving against the face's normal. If it touches the face from the start, it hits
    /// at time 0, unless it moves away.
    bool meet(const Vector3& from, const Vector3& move, Contact& first) const;

private:
    Vector3 closest(const Vector3& centre) const;
};

/// Whether the transform mirrors, which reverses the winding order of faces.
bool mirrors(const Transform& transform);

/// A capsule: all points up to `margin` away from a line segment, along which the ball's centre moves.
struct Reach {
    Vector3 middle, half; // the line segment runs from `middle - half` to `middle + half`
    double margin = 1;    // the capsule's radius

    static Reach along(const Vector3& move) { return {move * 0.5, move * 0.5}; }
    static Reach around(double margin) { return {{}, {}, margin}; }
    /// Whether a box may overlap the capsule. False only if it certainly doesn't, or if it has NaN values.
    bool meets(const Vector3& centre, const Vector3& halfSize) const;
};

} // namespace collider
