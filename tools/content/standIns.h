#pragma once
#include <string>
#include <string_view>

/// Placeholders that packages hold until there is a model or texture of that name.
std::string standInModel(); // also serves as an animation without clips
std::string standInTexture(std::string_view name);
