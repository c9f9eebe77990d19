#pragma once
#include "platform/gpu/Bitmap.h"

#include <string_view>

/// A picture of a wall, a floor, a crate ... in this colour. Those of walls and floors go on without a seam on all sides.
/// Throws for an unknown pattern.
Pixels surfacePicture(std::string_view pattern, uint32_t rgb);
/// Tubes of that colour in the shape of these letters, white on black, before a dark board.
Pixels neonPicture(const Pixels& letters, uint32_t rgb);
/// Letters, white on black, painted on such a surface: in white, on light colours in dark blue, on whitewash in red.
Pixels letteredPicture(const Pixels& letters, std::string_view pattern, uint32_t rgb);
