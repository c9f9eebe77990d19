#pragma once
#include "platform/core/Ref.h"

#include <span>
#include <string>

class AnimationClip;
class Node3D;

// These write 3D objects and clips as binary glTF, which `ModelParser` and `AnimationParser` can read. Coordinates are
// turned to the axes of glTF, and materials are left out. The same objects always give the same bytes.

/// Writes objects with all their descendants. These must include the joints of every skin.
std::string writeModel(std::span<const Ref<Node3D>> objects);
inline std::string writeModel(const Ref<Node3D>& object) { return writeModel(std::span(&object, 1)); }

std::string writeAnimation(std::span<const Ref<AnimationClip>> clips);
