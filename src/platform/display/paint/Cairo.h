#pragma once
#include "platform/core/Geometry.h"

#include <cstdint>

class Bitmap;
typedef struct _cairo cairo_t;

/// Helpers for drawing with Cairo.
namespace Cairo {
void setColour(cairo_t* cairo, uint32_t rgb, double alpha = 1);
/// Sets a bitmap as the fill of the next shapes. `place`: the bitmap's transform; `repeat`: whether to tile it.
void setBitmap(cairo_t* cairo, const Bitmap& bitmap, const Matrix& place = {}, bool repeat = false);
} // namespace Cairo
