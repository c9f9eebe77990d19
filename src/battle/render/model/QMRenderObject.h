#pragma once
#include "platform/core/Ref.h"
#include "platform/scene/Vector3.h"

namespace qm {

/// Something of a battle at its place in the world, as the logic worker last reported.
struct QMRenderObject : Object {
    double x = 0, y = 0, z = 0;
    Vector3 position() const { return {x, y, z}; }
};

} // namespace qm
