#pragma once
#include "platform/display/tree/TextFormat.h"
#include "platform/layer2d/QuadBatch.h"

#include <string>
#include <string_view>

namespace qm {

/// One line of text on the HUD; its position is that of its upper left corner. Each change is laid out at once, so the
/// width is always up to date. HUD items show a text by their `addBitmapText`. All texts share one texture of drawn
/// letters: once it is full, new letters replace those that no text on the HUD contains.
class BitmapText : public QuadBatch {
public:
    BitmapText();
    explicit BitmapText(double size, uint32_t colour = 0xFFFFFF);

    const std::string& text() const { return text_; }
    void setText(std::string_view text);
    /// Only font, size and colour are used.
    const TextFormat& format() const { return format_; }
    void setFormat(const TextFormat& format);
    void setColour(uint32_t colour);
    void resetText(); // empty and white

private:
    friend class OverlayBitmapTextManager;
    bool isKnown_ = false; // the manager knows the text and keeps its letters on the texture
    std::string text_;
    TextFormat format_;
};

} // namespace qm
