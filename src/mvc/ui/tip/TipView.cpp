#include "mvc/ui/tip/TipView.h"

#include "uikit/display/text/VTextArea.h"

namespace qm {

void TipView::show(std::string_view text, uint32_t colour) {
    auto area = make<VTextArea>(text, 528, 100, colour, 1, "Microsoft Yahei", 18);
    TextFormat bold = area->format(); // thin letters are lost before a battle's walls
    bold.bold = true;
    area->setFormat(bold);
    area->setShadowFilter(1, 120, 0, 4, 2);
    add(area);
    text_ = area;
}

void TipView::makeRoomFor(const TipView& later) { text_->setY(later.text_->y() - text_->textHeight()); }

} // namespace qm
