#pragma once
#include "platform/core/Ref.h"

class Node3D;

/// The streak of light of a bullet that flies towards -z: the mesh `gunlight` in a node of the same name.
Ref<Node3D> tracerModel();
/// Muzzle flash of a barrel that points to -y, with one surface each for the views from the side, above and the front.
Ref<Node3D> muzzleFireModel();
