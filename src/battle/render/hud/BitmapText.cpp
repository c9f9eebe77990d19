/*
 * Keeps one text's words and format, and has OverlayBitmapTextManager lay out the letters again
 * when a change can be seen. Setting the same words or look again costs nothing.
 */
#include "battle/render/hud/BitmapText.h"

#include "battle/render/manager/OverlayBitmapTextManager.h"

namespace qm {

BitmapText::BitmapText() : BitmapText(OverlayBitmapTextManager::FONT_SIZE) {}
BitmapText::BitmapText(double size, uint32_t colour) {
    format_.size = size;
    format_.colour = colour;
}

void BitmapText::setText(std::string_view text) {
    if (text == text_) return;
    text_ = text;
    OverlayBitmapTextManager::instance().fillBitmapText(*this);
}

void BitmapText::setFormat(const TextFormat& format) {
    // Alignment alone is stored without a new layout.
    const bool isSeen = format.font != format_.font || format.size != format_.size || format.colour != format_.colour;
    format_ = format;
    if (isSeen) OverlayBitmapTextManager::instance().fillBitmapText(*this);
}

void BitmapText::setColour(uint32_t colour) {
    TextFormat changed = format_;
    changed.colour = colour;
    setFormat(changed);
}

// Empties the batch directly, without a call to the manager. Font and size stay.
void BitmapText::resetText() {
    text_.clear();
    format_.colour = 0xFFFFFF;
    reset();
}

} // namespace qm
