#pragma once
#include "platform/gpu/Bitmap.h"

#include <string>

/// Draws white text on black. "/" separates its lines, each of which is stretched over an equal share of the picture;
/// an empty line leaves its share free. The longest line decides the picture's width.
Pixels lettersOf(const std::string& words);
