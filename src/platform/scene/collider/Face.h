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

    /// Whether this contact counts rather than `other`: the earlier one does; of simultaneous ones, the closer one.
    bool before(const Contact& other) const;
};

/// A triangle.
struct Face {
    Vector3 corner, ab, ac; // a corner, and the vectors from it to the other two
    Vector3 normal;         // zero if the triangle has no area

    Face(const Vector3& a, const Vector3& b, const Vector3& c, bool mirrored);

    /// Stores the closest point to the ball's centre, with its distance and normal, in `result`, but keeps its `time`.
    void nearest(const Vector3& centre, Contact& result) const;
    /// Whether the moving ball hits this face before `first`, which is then replaced. Only motion against the face's
    /// normal hits it. A ball that touches the face from the start hits it at time 0, or never if it moves away. Of
    /// several faces hit at once the closest counts; at a shared edge, the one that faces the ball more directly.
    bool meet(const Vector3& from, const Vector3& move, Contact& first) const;

private:
    Vector3 closest(const Vector3& centre) const;
};

/// Whether the transform mirrors, which reverses the winding order of faces.
bool mirrors(const Transform& transform);

/// The space around a line segment, along which the ball's centre moves.
struct Reach {
    Vector3 middle, half; // the segment runs from middle - half to middle + half
    double margin = 1;    // how far from the segment the space extends

    static Reach along(const Vector3& move) { return {move * 0.5, move * 0.5}; }
    static Reach around(double margin) { return {{}, {}, margin}; }
    /// Whether a box may overlap this space: never false for one that does. NaN values never overlap.
    bool meets(const Vector3& centre, const Vector3& halfSize) const;
};

} // namespace collider
