#pragma once
#include "platform/scene/Node3D.h"

namespace qm {

/// A search for the meshes that an ellipsoid may touch on a straight move, with its results.
struct QMMeshCollector {
    Vector3 origPoint, tarPoint; // start and displacement
    double radiusX = 0, radiusY = 0, radiusZ = 0;
    std::vector<Ref<Node3D>> meshes;

    /// Sets the values for a new search, and clears the results of the last one.
    void ask(const Vector3& start, const Vector3& displacement, double rx, double ry, double rz) {
        origPoint = start, tarPoint = displacement;
        radiusX = rx, radiusY = ry, radiusZ = rz;
        const double length = std::hypot(displacement.x, displacement.y);
        acrossX = displacement.y / length, acrossY = -displacement.x / length;
        meshes.clear();
    }
    void applyMesh(const Ref<Node3D>& mesh) { meshes.push_back(mesh); }

    double acrossX = 0, acrossY = 0; // horizontal unit vector at a right angle to the move
};

} // namespace qm
