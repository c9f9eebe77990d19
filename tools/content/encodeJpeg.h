#pragma once
#include "platform/gpu/Bitmap.h"

#include <string>

/// For painted pictures without transparency: as JPEG they are a fifth as large as they would be as PNG.
std::string encodeJpeg(const Pixels& pixels, int quality = 90);
