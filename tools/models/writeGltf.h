#pragma once
#include "platform/core/Ref.h"

#include <span>
#include <string>

class AnimationClip;
class Node3D;

// Binary glTF of what the scene holds, in the file's axes, the same bytes each time. `ModelParser` and
// `AnimationParser` read it back: surfaces come without materials.

/// Objects with all their descendants, among which must be the joints of their skins.
std::string writeModel(std::span<const Ref<Node3D>> objects);
inline std::string writeModel(const Ref<Node3D>& object) { return writeModel(std::span(&object, 1)); }

std::string writeAnimation(std::span<const Ref<AnimationClip>> clips);
