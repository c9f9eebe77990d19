/*
 * Sets up a wrapped text field whose box and letters are multiplied by a scale shared within one
 * worker. The scale is read only in the constructor, so it must be set before the text is made;
 * existing texts keep their size.
 */
#include "uikit/display/text/VTextArea.h"

#include "platform/core/Numbers.h"
#include "platform/core/PerWorker.h"
#include "uikit/display/label/VLabel.h"

namespace qm {

VTextArea::Statics& VTextArea::s() { return perWorker<Statics>(); }

VTextArea::VTextArea(std::string_view text, double width, double height, uint32_t color, double leading,
                     std::string_view font, double fontSize, std::string_view align) {
    const double scale = s().textSizeScale;
    TextFormat format;
    format.font = font;
    // The size becomes a whole number: 13 at a scale of 1.25 is 16.25 and gives 16.
    format.size = toInt32(fontSize * scale);
    format.colour = color;
    format.align = alignFrom(align);
    // The space between lines is not scaled.
    format.leading = leading;
    setFormat(format);
    setMultiline(true);
    setWordWrap(true);
    setWidth(width * scale);
    setHeight(height * scale);
    pointer = false;
    setText(text);
}

void VTextArea::textStroke(uint32_t color, double lineness, double lineBorder) {
    setFilters({Filter::glow(color, 0.7, lineness, lineness, lineBorder)});
}
void VTextArea::setShadowFilter(double dist, double angle, uint32_t color, double liness, double stength) {
    if (!shadowFilter_) shadowFilter_ = Filter::shadow(dist, angle, color, 1, liness, liness, stength);
    // Runs on each call, so a later one puts the first shadow on again, for instance after
    // `textStroke` has set its glow.
    setFilters({*shadowFilter_});
}

} // namespace qm
