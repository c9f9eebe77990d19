/*
 * Sets what a Cairo context paints with: a plain colour, or a bitmap copied into a temporary
 * surface and placed by a matrix.
 */
#include "platform/display/paint/Cairo.h"

#include "platform/gpu/Bitmap.h"

#include <cairo.h>

void Cairo::setColour(cairo_t* cairo, uint32_t rgb, double alpha) {
    auto part = [&](int shift) { return (rgb >> shift & 0xFF) / 255.0; };
    cairo_set_source_rgba(cairo, part(16), part(8), part(0), alpha);
}

void Cairo::setBitmap(cairo_t* cairo, const Bitmap& bitmap, const Matrix& place, bool repeat) {
    cairo_surface_t* surface = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, bitmap.width(), bitmap.height());
    const int stride = cairo_image_surface_get_stride(surface) / 4;
    auto* out = reinterpret_cast<uint32_t*>(cairo_image_surface_get_data(surface));
    const uint32_t* in = bitmap.pixels().data();
    for (int y = 0; y < bitmap.height(); ++y, in += bitmap.width())
        std::transform(in, in + bitmap.width(), out + static_cast<ptrdiff_t>(y) * stride, toPremultiplied);
    // Cairo must be told that the pixels of its surface were written directly.
    cairo_surface_mark_dirty(surface);

    cairo_pattern_t* pattern = cairo_pattern_create_for_surface(surface);
    // Cairo's pattern matrix leads from the drawing to the bitmap, so `place` is inverted: at a
    // scale of 2, point 10 reads pixel 5.
    const Matrix back = place.inverse();
    const cairo_matrix_t matrix{back.a, back.b, back.c, back.d, back.tx, back.ty};
    cairo_pattern_set_matrix(pattern, &matrix);
    cairo_pattern_set_filter(pattern, CAIRO_FILTER_GOOD);
    cairo_pattern_set_extend(pattern, repeat ? CAIRO_EXTEND_REPEAT : CAIRO_EXTEND_PAD);
    cairo_set_source(cairo, pattern);
    // The context keeps its own references, so both can be released here.
    cairo_pattern_destroy(pattern);
    cairo_surface_destroy(surface);
}
