#pragma once
#include <cstdint>
#include <string>

enum class TextAlign { left, centre, right, justify };

/// How letters and paragraphs look.
struct TextFormat {
    std::string font = "Microsoft Yahei";
    double size = 12;
    uint32_t colour = 0;
    bool bold = false, italic = false, underline = false;
    TextAlign align = TextAlign::left;
    double leading = 0; // pixels of space below each line, including the last; a line is `size` + `leading` high
    bool operator==(const TextFormat&) const = default;
};
