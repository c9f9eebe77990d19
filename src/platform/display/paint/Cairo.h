#pragma once
#include "platform/core/Geometry.h"

#include <cstdint>

class Bitmap;
typedef struct _cairo cairo_t;

/// Helpers for drawing with Cairo.
namespace Cairo {
void setColour(cairo_t* cairo, uint32_t rgb, double alpha = 1);
/// Makes the next shapes be filled with a bitmap instead of a colour. `place`: its transform; `repeat`: tiles it.
void setBitmap(cairo_t* cairo, const Bitmap& bitmap, const Matrix& place = {}, bool repeat = false);
} // namespace Cairo
