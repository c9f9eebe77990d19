#pragma once
#include "platform/core/Function.h"

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

class Bitmap;

namespace qm {

/// The digits that counters, timers and prices are drawn with: twelve styles, each named by colour and size. A style's
/// glyphs are the digits 0 to 9; three styles have one more, which stands for ":" and "/".
struct Font {
    static constexpr int32_t T498FA9_STYLE_24 = 1, TEbA954_STYLE_24 = 2, TADB5B8_STYLE_18 = 3, TDEFFC6_STYLE_24 = 4,
                             TD1FFFA_STYLE_24 = 5, TFFFFFF_STYLE_24 = 6, TFFFFFF_STYLE_36 = 7, TFF3222_STYLE_36 = 8,
                             T386054_STYLE_36 = 9, TFEFFD2_STYLE_24 = 10, T93C6DA_STYLE_24 = 11, TF4D083_STYLE_24 = 12;

    using Glyphs = std::vector<Ref<Bitmap>>;
    struct Statics {
        Glyphs t498fa9_24, teba954_24, tadb5b8_18, tdeffc6_24, td1fffa_24, tffffff_24, tffffff_36, tff3222_36,
            t386054_36, tfeffd2_24, t93c6da_24, tf4d083_24;
    };
    static Statics& s(); // empty until `fill`

    struct Style {
        int32_t id;
        std::string_view name; // name of the `Statics` member with the glyphs; their picture is called "ui.font.NAME"
        Glyphs Statics::* glyphs;
        int width, height;  // of a digit
        int separatorWidth; // 0: none
        int advance;        // from one character to the next
    };
    static std::span<const Style> styles();
    static const Style* style(int32_t id); // null if unknown
    static const Glyphs& glyphs(const Style& style) { return s().*style.glyphs; }

    /// Cuts the glyphs of all styles out of pictures, each of which holds the glyphs of one style side by side.
    /// `bitmapOf` returns a picture by its name. A style whose picture is missing stays empty.
    static void fill(const Function<Ref<Bitmap>(const std::string&)>& bitmapOf);
};

/// Font families of the system.
struct FontValue {
    static constexpr std::string_view WRYH = "Microsoft Yahei", SONGTI = "SimSun", HEITI = "SimHei";
};

} // namespace qm
