#pragma once
#include "platform/scene/collider/Face.h"

#include <vector>

/// A ball that makes its way among faces. It comes to rest a hair's breadth away from them, so that it is not caught at
/// the seams of a flat floor.
class Slide {
public:
    std::vector<Face> faces;
    Vector3 centre;

    void move(const Vector3& way);

    /// Whether some face reaches into the ball.
    bool sunk() const { return deepest().distance < 1; }
    /// Out of the faces that reach into it, no further than `most` and not deeper into any other.
    void rise(double most);

private:
    Contact deepest() const;
};
