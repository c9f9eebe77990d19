#pragma once
#include <string>
#include <string_view>

/// What packages hold until there is a model or texture of that name.
std::string standInModel(); // also an animation without clips
std::string standInTexture(std::string_view name);
