#pragma once
#include "platform/scene/Transform.h"

namespace collider {

// The collider sees everything in coordinates in which the moving ellipsoid is a ball of radius 1.

/// The first place that a moving ball meets.
struct Contact {
    double time = 1; // share of the move until then
    Vector3 point;   // on the face
    Vector3 normal;  // from there to the ball's centre: another than the face's at edges and corners
    Vector3 faceNormal;
    double distance = HUGE_VAL; // of the centre: 1, less when the ball started in touch, below 0 when it has sunk in

    bool before(const Contact& other) const;
};

/// A triangle.
struct Face {
    Vector3 corner, ab, ac; // a corner, and from it to the others
    Vector3 normal;         // zero when it has no area

    Face(const Vector3& a, const Vector3& b, const Vector3& c, bool mirrored);

    /// The point closest to the ball's centre; `time` is left alone.
    void nearest(const Vector3& centre, Contact& result) const;
    /// Whether a moving ball meets it before `first`, which it then replaces. Only what moves against the normal does.
    /// A ball that starts in touch meets it at once or, when it does not come closer, never. Of faces that are met
    /// together the closest counts, and at a common edge the one that looks more towards the ball.
    bool meet(const Vector3& from, const Vector3& move, Contact& first) const;

private:
    Vector3 closest(const Vector3& centre) const;
};

/// Whether it turns left hands into right ones, and so the order of a face's corners.
bool mirrors(const Transform& transform);

/// The room around a stretch of the centre's way.
struct Reach {
    Vector3 middle, half; // of the stretch
    double margin = 1;    // around it

    static Reach along(const Vector3& move) { return {move * 0.5, move * 0.5}; }
    static Reach around(double margin) { return {{}, {}, margin}; }
    /// Whether a box may lie in it. False for what is not a number.
    bool meets(const Vector3& centre, const Vector3& halfSize) const;
};

} // namespace collider
