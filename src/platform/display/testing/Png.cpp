/*
 * Paints a bitmap onto a new Cairo image surface of the same size and has Cairo write that as a
 * PNG.
 */
#include "platform/display/testing/Png.h"

#include "platform/core/Errors.h"
#include "platform/display/paint/Cairo.h"
#include "platform/gpu/Bitmap.h"

#include <cairo.h>

void savePng(const Bitmap& bitmap, const std::string& path) {
    cairo_surface_t* surface = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, bitmap.width(), bitmap.height());
    cairo_t* cairo = cairo_create(surface);
    Cairo::setBitmap(cairo, bitmap);
    cairo_paint(cairo);
    cairo_destroy(cairo);
    const cairo_status_t status = cairo_surface_write_to_png(surface, path.c_str());
    // Freed before the check, so the surface doesn't leak when the error is thrown; `status` is a
    // plain value.
    cairo_surface_destroy(surface);
    if (status != CAIRO_STATUS_SUCCESS)
        throw IoError(std::string("can't write a picture: ") + cairo_status_to_string(status));
}
