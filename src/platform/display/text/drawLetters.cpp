/*
 * Draws one line of text with cairo into a temporary premultiplied buffer, the rim first and the
 * letters over it, then converts the pixels into the bitmap.
 */
#include "platform/display/text/drawLetters.h"

#include "platform/core/Text.h"
#include "platform/display/text/TextLayout.h"
#include "platform/gpu/Bitmap.h"

#include <cairo.h>

double drawLetters(Bitmap& into, std::string_view text, const TextFormat& format, Point at, double rim) {
    TextLayout layout;
    layout.append({std::string(text), {{utf16Length(text), format, {}}}});

    std::vector<uint32_t> argb(into.pixels().size());
    cairo_surface_t* surface =
        cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(argb.data()), CAIRO_FORMAT_ARGB32,
                                            into.width(), into.height(), into.width() * 4);
    cairo_t* cairo = cairo_create(surface);
    auto draw = [&](double dx, double dy) {
        cairo_identity_matrix(cairo);
        cairo_translate(cairo, at.x + dx, at.y + dy);
        layout.draw(cairo, 0, 0, 0, {});
    };
    if (rim > 0) {
        layout.recolour(0);
        constexpr double diagonal = 0.7;
        // Eight copies surround the letters at about the same distance. With a rim of 2, the first
        // pair lies at (2, 0) and (1.4, -1.4).
        for (auto [x, y] : {Point{1, 0}, {-1, 0}, {0, 1}, {0, -1}})
            draw(x * rim, y * rim), draw((x + y) * rim * diagonal, (y - x) * rim * diagonal);
        layout.recolour(format.colour);
    }
    draw(0, 0);
    cairo_destroy(cairo);
    // Finishing completes pending drawing, so `argb` holds the final pixels before they are read.
    cairo_surface_finish(surface);
    cairo_surface_destroy(surface);
    std::ranges::transform(argb, into.edit().begin(), fromPremultiplied);
    return layout.width();
}
