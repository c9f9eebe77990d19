#pragma once
#include "platform/scene/Node3D.h"

namespace qm {

/// What an ellipsoid on its straight way may touch: the question, and the meshes found.
struct QMMeshCollector {
    Vector3 origPoint, tarPoint; // start and displacement
    double radiusX = 0, radiusY = 0, radiusZ = 0;
    std::vector<Ref<Node3D>> meshes;

    void applyMesh(const Ref<Node3D>& mesh) { meshes.push_back(mesh); }
};

} // namespace qm
