#pragma once
#include "platform/scene/collider/Face.h"

#include <vector>

namespace collider {

/// A ball that slides along faces. It stops a tiny gap away from them, so that it doesn't catch on the seams of a flat
/// floor.
class Slide {
public:
    std::vector<Face> faces;
    Vector3 centre;

    /// Moves the ball, sliding along the faces that it hits. Returns whether it hit none.
    bool move(const Vector3& way);

    /// How far the ball has sunk into floors and walls.
    struct Sunk {
        double floor = 0; // height by which the ball must rise to stand on all overlapping floors, ramps and steps
        Contact wall;     // the closest overlapping wall; none if `distance` is at least 1, the ball's radius
    };
    Sunk sunk() const;

    /// Lifts the ball out of the floor that it overlaps, by no more than `most`, and stops at obstacles above.
    void rise(double most);
    /// Moves the ball sideways out of overlapping walls, no further than `reach` from `start`.
    void leaveWalls(const Vector3& start, double reach);

private:
    /// Moves the ball straight on until the first contact. Returns whether there was one.
    bool advance(const Vector3& way, Contact& first);
};

} // namespace collider
