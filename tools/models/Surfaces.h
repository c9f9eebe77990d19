#pragma once
#include "platform/gpu/Bitmap.h"

#include <string_view>

/// A picture of a surface (a wall, a floor, a crate ...) in this colour. Walls and floors can be tiled without seams.
/// Throws for an unknown pattern.
Pixels surfacePicture(std::string_view pattern, uint32_t rgb);
/// A neon sign on a dark board. `letters` holds its text, white on black.
Pixels neonPicture(const Pixels& letters, uint32_t rgb);
/// A surface in the colour `rgb`, with text painted on it in a contrasting colour. The pattern "paint" has no surface,
/// only text in the colour `rgb`. `letters` holds the text, white on black.
Pixels letteredPicture(const Pixels& letters, std::string_view pattern, uint32_t rgb);
