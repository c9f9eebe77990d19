#pragma once
#include "platform/core/Ref.h"
#include "platform/scene/Vector3.h"

namespace qm {

/// An object in the battle, such as a player or a bomb, with its position as last reported by the logic worker.
struct QMRenderObject : Object {
    double x = 0, y = 0, z = 0;
    Vector3 position() const { return {x, y, z}; }
};

} // namespace qm
