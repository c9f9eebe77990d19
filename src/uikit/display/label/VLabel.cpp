/*
 * Keeps one format for the whole label and applies it again with each new text. setText puts the
 * text into the pattern, passes the result to TextField and then sets the format, so a changed
 * colour shows from that moment. append goes round the pattern and formats only a part, a look
 * that lasts until the next setText.
 */
#include "uikit/display/label/VLabel.h"

#include "platform/core/Text.h"

namespace qm {

TextAlign alignFrom(std::string_view align) {
    return align == "center"    ? TextAlign::centre
           : align == "right"   ? TextAlign::right
           : align == "justify" ? TextAlign::justify
                                : TextAlign::left;
}

VLabel::VLabel(double width, double height, double size, uint32_t color, std::string_view title, std::string_view font,
               bool bold, bool italic, bool underline, std::string_view align)
    : format_{std::string(font), size, color, bold, italic, underline, alignFrom(align)} {
    // One side of 0 is enough for the size to follow the text; the other side is then ignored.
    if (width == 0 || height == 0) {
        setAutoSize(AutoSize::left);
    } else {
        setWidth(width);
        setHeight(height);
    }
    pointer = false;
    setText(title);
}

void VLabel::setText(std::string_view text) {
    std::string shown(text);
    if (const size_t place = pattern_.find('#'); place != std::string::npos)
        shown = pattern_.substr(0, place) + shown + pattern_.substr(place + 1);
    TextField::setText(shown);
    setFormat(format_);
}

void VLabel::setColor(uint32_t rgb) { format_.colour = rgb; }

void VLabel::append(double size, uint32_t color, std::string_view title, int begin, int end, std::string_view font) {
    // text() already holds the filled-in pattern, so VLabel::setText would wrap it a second time.
    TextField::setText(text() + std::string(title));
    TextFormat look = format_;
    look.font = font;
    look.size = size;
    look.colour = color;
    TextField::setFormat(look, begin, end < 0 ? begin + 1 : end);
}

void VLabel::textStroke(uint32_t color, double lineness, double lineBorder) {
    setFilters({Filter::glow(color, std::min(lineBorder, 1.0), lineness, lineness, 2)});
}
void VLabel::setShadowFilter(double dist, double angle, uint32_t color, double liness, double stength) {
    setFilters({Filter::shadow(dist, angle, color, 1, liness, liness, stength)});
}

} // namespace qm
