#pragma once
#include "platform/scene/collider/Face.h"

#include <vector>

namespace collider {

/// A ball that makes its way among faces. It comes to rest a hair's breadth away from them, so that it is not caught at
/// the seams of a flat floor.
class Slide {
public:
    std::vector<Face> faces;
    Vector3 centre;

    /// Along what it meets; true when it meets nothing.
    bool move(const Vector3& way);

    /// What reaches into the ball.
    struct Sunk {
        double floor = 0; // how far it has to rise to stand on all floors, ramps and steps that do
        Contact wall;     // of all others the closest; its distance is 1 or more when there is none
    };
    Sunk sunk() const;

    /// Onto the floor that reaches into it, until it meets something above or has risen by `most`.
    void rise(double most);
    /// Sideways out of walls that reach into it, no further than `reach` from the start.
    void leaveWalls(const Vector3& start, double reach);

private:
    /// Straight on, until the first contact.
    bool advance(const Vector3& way, Contact& first);
};

} // namespace collider
