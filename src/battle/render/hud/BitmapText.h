#pragma once
#include "platform/display/tree/TextFormat.h"
#include "platform/layer2d/QuadBatch.h"

#include <string>
#include <string_view>

namespace qm {

/// One line of text on the HUD, which begins at its origin. Each change lays it out at once, so that its width is up to
/// date. Items show it by their `addBitmapText`, which also keeps its letters on the texture that all texts share.
class BitmapText : public QuadBatch {
public:
    BitmapText();
    explicit BitmapText(double size, uint32_t colour = 0xFFFFFF);

    const std::string& text() const { return text_; }
    void setText(std::string_view text);
    /// Only font, size and colour count.
    const TextFormat& format() const { return format_; }
    void setFormat(const TextFormat& format);
    void setColour(uint32_t colour);
    void resetText(); // empty and white

private:
    friend class OverlayBitmapTextManager;
    bool isKnown_ = false; // the manager keeps its letters on the texture
    std::string text_;
    TextFormat format_;
};

} // namespace qm
