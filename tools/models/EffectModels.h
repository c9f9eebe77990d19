#pragma once
#include "platform/core/Ref.h"

class Node3D;

/// A streak of light that flies towards -z, in a node of its own name.
Ref<Node3D> tracerModel();
/// Fire from a muzzle that points to -y: from the side, from above and from the front, a surface each.
Ref<Node3D> muzzleFireModel();
