#pragma once
#include "platform/gpu/Bitmap.h"

#include <string_view>

/// The texture of an effect, a box or a sign in a battle. `name` is its name in the package of battle effects; for any
/// other name the result has no pixels.
Pixels effectPicture(std::string_view name);

/// A picture that players spray on walls. Even an unknown name gives one.
Pixels paintPicture(std::string_view name);
