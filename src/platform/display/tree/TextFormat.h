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
    double leading = 0; // between lines: a line is size + leading high, the last one too
    bool operator==(const TextFormat&) const = default;
};
