#pragma once
#include "platform/gpu/Bitmap.h"

#include <string_view>

/// Textures of effects, boxes and signs in a battle, by the names of the package "battleEffect"; empty for an unknown one.
Pixels effectPicture(std::string_view name);

/// What players spray on walls; each name gives a picture.
Pixels paintPicture(std::string_view name);
