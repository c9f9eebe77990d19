/*
 * Paints a bitmap onto a temporary Cairo image surface and lets Cairo write that surface as PNG
 * into a string.
 */
#include "tools/content/encodePng.h"

#include "platform/core/Errors.h"
#include "platform/display/paint/Cairo.h"
#include "platform/gpu/Bitmap.h"

#include <cairo.h>

std::string encodePng(const Bitmap& bitmap) {
    // An opaque bitmap gets a surface without alpha, so its PNG has no alpha channel either.
    cairo_surface_t* surface = cairo_image_surface_create(
        bitmap.transparent() ? CAIRO_FORMAT_ARGB32 : CAIRO_FORMAT_RGB24, bitmap.width(), bitmap.height());
    cairo_t* cairo = cairo_create(surface);
    Cairo::setBitmap(cairo, bitmap);
    cairo_paint(cairo);
    cairo_destroy(cairo);
    std::string bytes;
    auto append = [](void* into, const unsigned char* data, unsigned length) {
        static_cast<std::string*>(into)->append(reinterpret_cast<const char*>(data), length);
        return CAIRO_STATUS_SUCCESS;
    };
    // The status is kept so that the surface is released before a failure throws.
    cairo_status_t status = cairo_surface_write_to_png_stream(surface, append, &bytes);
    cairo_surface_destroy(surface);
    if (status != CAIRO_STATUS_SUCCESS) throw Error("can't write a picture");
    return bytes;
}
