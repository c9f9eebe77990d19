#pragma once
#include "platform/gpu/Bitmap.h"

#include <string>

/// For painted pictures without transparency, which take a fifth of their size as PNG.
std::string encodeJpeg(const Pixels& pixels, int quality = 90);
