/*
 * Draws a short message in bold over a rounded dark box that fits it. `show` must come first, as
 * the other methods use the text field that it creates.
 */
#include "mvc/ui/tip/TipView.h"

#include "platform/display/tree/Graphics.h"
#include "uikit/display/text/VTextArea.h"

namespace qm {

constexpr double marginX = 18, marginY = 6, gap = 4; // padding around the text; gap between two messages

void TipView::show(std::string_view text, uint32_t colour) {
    auto area = make<VTextArea>(text, 528, 100, colour, 1, "Microsoft Yahei", 18);
    TextFormat bold = area->format(); // thin letters are hard to read over a battle
    bold.bold = true;
    area->setFormat(bold);
    area->setShadowFilter(1, 120, 0, 4, 2);
    add(area);
    text_ = area;
    drawGround();
}

void TipView::makeRoomFor(const TipView& later) {
    // With a text 24 high and the later one at y 0, this gives -40: the box ends at -10 and the
    // later box starts at -6, which leaves the gap of 4.
    text_->setY(later.text_->y() - text_->textHeight() - 2 * marginY - gap);
    drawGround();
}

void TipView::drawGround() {
    graphics().clear();
    if (text_->text().empty()) return;
    const double wide = text_->textWidth() + 2 * marginX, high = text_->textHeight() + 2 * marginY;
    graphics().fill(0x0A0D11, 0.88);
    graphics().roundRect({(text_->width() - wide) / 2, text_->y() - marginY, wide, high}, 16);
}

} // namespace qm
