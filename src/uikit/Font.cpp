/*
 * Holds the table of digit styles and cuts their pictures into single glyph bitmaps, kept per
 * worker. `fill` has to run before there is anything to draw. Afterwards a style has either no
 * glyphs, ten, or eleven with the separator last.
 */
#include "uikit/Font.h"

#include "platform/core/PerWorker.h"
#include "platform/gpu/Bitmap.h"

namespace qm {

namespace {

using F = Font;
using S = Font::Statics;
// The rows have to stay in the order of their ids, without a gap, because `style` finds a row by
// its position. The numbers are width, height, separator width and advance.
constexpr Font::Style STYLES[] = {
    {F::T498FA9_STYLE_24, "t498fa9_24", &S::t498fa9_24, 21, 23, 0, 21},
    {F::TEbA954_STYLE_24, "teba954_24", &S::teba954_24, 21, 23, 0, 21},
    {F::TADB5B8_STYLE_18, "tadb5b8_18", &S::tadb5b8_18, 16, 17, 8, 16},
    {F::TDEFFC6_STYLE_24, "tdeffc6_24", &S::tdeffc6_24, 21, 23, 0, 25},
    {F::TD1FFFA_STYLE_24, "td1fffa_24", &S::td1fffa_24, 21, 23, 0, 25},
    {F::TFFFFFF_STYLE_24, "tffffff_24", &S::tffffff_24, 21, 23, 0, 21},
    {F::TFFFFFF_STYLE_36, "tffffff_36", &S::tffffff_36, 27, 30, 27, 27},
    {F::TFF3222_STYLE_36, "tff3222_36", &S::tff3222_36, 27, 30, 0, 27},
    {F::T386054_STYLE_36, "t386054_36", &S::t386054_36, 27, 30, 27, 27},
    {F::TFEFFD2_STYLE_24, "tfeffd2_24", &S::tfeffd2_24, 21, 21, 0, 21},
    {F::T93C6DA_STYLE_24, "t93c6da_24", &S::t93c6da_24, 21, 21, 0, 21},
    {F::TF4D083_STYLE_24, "tf4d083_24", &S::tf4d083_24, 21, 21, 0, 21},
};

// Copies the pixels into a bitmap of their own, so a glyph doesn't depend on the strip.
Ref<Bitmap> cut(const Bitmap& strip, int x, int width, int height) {
    Ref<Bitmap> glyph = make<Bitmap>(width, height);
    glyph->copy(strip, {double(x), 0, double(width), double(height)}, {0, 0});
    return glyph;
}

} // namespace

Font::Statics& Font::s() { return perWorker<Statics>(); }
std::span<const Font::Style> Font::styles() { return STYLES; }

const Font::Style* Font::style(int32_t id) {
    // Ids start at 1 and rows at 0: id 12 gives the last row, 0 and 13 give null.
    return id >= 1 && id <= static_cast<int32_t>(std::size(STYLES)) ? &STYLES[id - 1] : nullptr;
}

void Font::fill(const Function<Ref<Bitmap>(const std::string&)>& bitmapOf) {
    for (const Style& style : STYLES) {
        Glyphs& glyphs = s().*style.glyphs;
        // Cleared before the picture is looked up, so that a second `fill` neither doubles the
        // glyphs nor keeps old ones.
        glyphs.clear();
        Ref<Bitmap> strip = bitmapOf("ui.font." + std::string(style.name));
        if (!strip) continue;
        // With digits 16 wide, the 7 starts at x = 112 and the separator, after all ten, at 160.
        for (int digit = 0; digit < 10; ++digit)
            glyphs.push_back(cut(*strip, digit * style.width, style.width, style.height));
        if (style.separatorWidth > 0)
            glyphs.push_back(cut(*strip, 10 * style.width, style.separatorWidth, style.height));
    }
}

} // namespace qm
