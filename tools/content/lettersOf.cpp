/*
 * Makes one text field per line, measures them to choose the bitmap's size, then scales each
 * non-empty one to fill its share and draws them together.
 */
#include "tools/content/lettersOf.h"

#include "platform/core/Text.h"
#include "platform/display/paint/Draw.h"
#include "platform/display/tree/Sprite.h"
#include "platform/display/tree/TextField.h"

#include <bit>

Pixels lettersOf(const std::string& words) {
    constexpr double letter = 128, margin = 16;
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    const std::vector<std::string> lines = split(words, "/");
    std::vector<Ref<TextField>> texts;
    double longest = 0;
    for (const std::string& line : lines) {
        texts.push_back(make<TextField>(line, TextFormat{.size = 100, .colour = 0xFFFFFF, .bold = true}));
        texts.back()->setAutoSize(AutoSize::left);
        // At size 100, a width of 300 counts as 3 letters.
        longest = std::max(longest, std::round(texts.back()->textWidth() / 100));
    }
    // Rounds up to a power of two: 3 letters need 384 pixels and get 512.
    const auto sizeFor = [](double letters) { return std::bit_ceil(static_cast<uint32_t>(letters * letter)); };
    Bitmap bitmap(static_cast<int>(sizeFor(longest)), static_cast<int>(sizeFor(double(lines.size()))), false,
                  0xFF000000);
    // Two lines make a picture 256 high, so each gets (256 - 32) / 2 = 112.
    const double high = (bitmap.height() - 2 * margin) / double(lines.size());
    auto board = make<Sprite>();
    for (size_t i = 0; i < texts.size(); ++i) {
        // The scaling divides by the text's size, so an empty line must not reach it.
        if (lines[i].empty()) continue;
        texts[i]->setScaleX((bitmap.width() - 2 * margin) / texts[i]->textWidth());
        texts[i]->setScaleY(high / texts[i]->textHeight());
        texts[i]->setPosition(margin, margin + high * double(i));
        board->add(texts[i]);
    }
    draw(bitmap, *board);
    return {bitmap.width(), bitmap.height(), {bitmap.pixels().begin(), bitmap.pixels().end()}};
}
