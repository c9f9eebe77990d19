#pragma once
#include "platform/core/Geometry.h"

#include <cstdint>

class Bitmap;
typedef struct _cairo cairo_t;

/// What drawings have in common when Cairo makes them.
namespace Cairo {
void setColour(cairo_t* cairo, uint32_t rgb, double alpha = 1);
/// The bitmap at its place; `repeat` fills all around with it.
void setBitmap(cairo_t* cairo, const Bitmap& bitmap, const Matrix& place = {}, bool repeat = false);
} // namespace Cairo
