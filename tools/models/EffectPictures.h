#pragma once
#include "platform/gpu/Bitmap.h"

#include <string_view>

/// Textures of effects, boxes and signs in a battle, by the names of the package "battleEffect"; empty for others.
Pixels effectPicture(std::string_view name);

/// A picture that players spray on walls; any name gives one.
Pixels paintPicture(std::string_view name);
