#pragma once

/// A place or a direction; z is up. The fourth component completes a plane: unit normal and distance.
struct Vector3 {
    double x = 0, y = 0, z = 0, w = 0;
    bool operator==(const Vector3&) const = default;
};
