#pragma once
#include "platform/gpu/Bitmap.h"

#include <string>

/// For what is painted and has no transparent places: a fifth of what it takes as PNG.
std::string encodeJpeg(const Pixels& pixels, int quality = 90);
