/*
 * Lays out icons and text fields on one line. `setIcon` and `setField` prepare a piece and its y,
 * then `put` gives it an x and records it: the piece in `displays_`, its width at that moment in
 * `widths_`. The recorded widths decide where the next piece goes, while the other measures ask
 * the pieces themselves. `resetY` and `setAlign` move the pieces present when they are called, so
 * they come after the last one is added.
 */
#include "uikit/display/text/VRichText.h"

#include "platform/display/tree/Picture.h"
#include "platform/display/tree/TextField.h"
#include "platform/gpu/Bitmap.h"
#include "uikit/display/label/VLabel.h"

namespace qm {

VRichText::VRichText(double width, double height) : width_(width), height_(height) {
    pointer = childPointer = false;
    setCached(true);
}

void VRichText::put(const Ref<DisplayObject>& piece, int index, double x) {
    // A negative index counts as 0.
    const auto place = static_cast<size_t>(std::max(index, 0));
    // Read before this piece is recorded, so the sum covers only the others: after widths of 30
    // and 20, x is 50.
    piece->setX(x == 0 ? allRealWidth() : x);
    add(piece);
    if (widths_.size() <= place) widths_.resize(place + 1);
    widths_[place] = piece->width();
    // An index past the end appends the piece, since inserting beyond the end isn't allowed.
    displays_.insert(displays_.begin() + static_cast<std::ptrdiff_t>(std::min(place, displays_.size())), piece);
    maxHeight_ = std::max(maxHeight_, piece->height());
}

void VRichText::setIcon(const Ref<DisplayObject>& icon, int index, double x) {
    const double y = (height_ - icon->height()) / 2;
    // In a line of 20, an icon of 12 gets y 4. One of 18 would get 1 and is put at 0 instead, as
    // is one taller than the line.
    icon->setY(y <= 1.5 ? 0 : y);
    put(icon, index, x);
}

void VRichText::setField(std::string_view value, uint32_t color, std::string_view font, double fontSize, double width,
                         double height, int index, double x, double alpha, std::string_view align, uint32_t filterColor,
                         double lineness) {
    // Thrown before anything is made, so the line stays unchanged. Only the `width` passed in is
    // checked, not the measured text.
    if (width > width_) throw ArgumentError("文字文本必须大于当前文本的大小");
    auto field = make<TextField>(value);
    field->pointer = false;
    field->setCached(true);
    field->setAutoSize(AutoSize::centre);
    field->setAlpha(alpha);
    // The text still has the default format here, so it is centred by its height in that format.
    field->setY((height - field->height()) / 2);
    // A `lineness` of -1 stands for no glow.
    if (lineness != -1) field->setFilters({Filter::glow(filterColor, 1, lineness, lineness, 2)});
    // The shadow lies on the whole line, not on this field. `setShadowFilter` only stores it, so
    // it appears with the next text.
    if (shadowFilter_) setFilters({*shadowFilter_});
    TextFormat look;
    look.font = font;
    look.size = fontSize;
    look.colour = color;
    look.align = alignFrom(align);
    // The format must be set before `put`, which records the width that the text has in its final
    // look.
    field->setFormat(look);
    put(field, index, x);
}

void VRichText::removeByIndex(int index) {
    if (index < 0 || index >= static_cast<int>(displays_.size())) return;
    const Ref<DisplayObject> piece = displays_[static_cast<size_t>(index)];
    // The picture lets go of its bitmap, so it is blank for others who still hold it.
    if (auto picture = piece.as<Picture>()) picture->setBitmap({});
    remove(piece);
    displays_.erase(displays_.begin() + index);
}
void VRichText::removeAll() {
    while (!displays_.empty()) removeByIndex(0);
}

// --- Measures ----------------------------------------------------------------------------------------------------

double VRichText::allRealWidth() const {
    double sum = 0;
    // The two lists can differ in length, so the shorter one sets the end.
    for (size_t i = 0; i < std::min(displays_.size(), widths_.size()); ++i) sum += widths_[i];
    return sum;
}

double VRichText::getWidthByIndex(int index) const {
    // Unlike `removeByIndex`, which ignores a wrong index, this throws, and so do the sums built
    // on it.
    if (index < 0 || index >= static_cast<int>(displays_.size())) throw RangeError("需要查看的文本索引不能大于文本数");
    return displays_[static_cast<size_t>(index)]->width();
}

double VRichText::getWidthBeginToEnd(int beginIndex, int endIndex) const {
    double sum = 0;
    // `endIndex` is not included: 0 and 2 give the widths of pieces 0 and 1. If the end isn't
    // above the beginning, the result is 0.
    for (int i = beginIndex; i < endIndex; ++i) sum += getWidthByIndex(i);
    return sum;
}
double VRichText::iconWidth() const { return getWidthBeginToEnd(0, static_cast<int>(displays_.size())); }

// --- Place -------------------------------------------------------------------------------------------------------

void VRichText::resetY() {
    if (maxHeight_ == 0) return;
    // With a greatest height of 30, a piece of 20 gets y 5. This replaces the y that `setIcon` and
    // `setField` chose.
    for (auto& piece : displays_) piece->setY((maxHeight_ - piece->height()) / 2);
}

void VRichText::setAlign(std::string_view) {
    double right = 0;
    for (auto& piece : displays_) right = std::max(right, piece->x() + piece->width());
    // All pieces move by the same amount, which keeps their gaps. In a line of 200 whose last
    // piece ends at 120, that is 40; the row is then centred if it began at 0.
    for (auto& piece : displays_) piece->setX(piece->x() + (width_ - right) / 2);
}

void VRichText::setShadowFilter(double dist, double angle, uint32_t color, double liness, double stength) {
    // Later calls change nothing, even with other values.
    if (!shadowFilter_) shadowFilter_ = Filter::shadow(dist, angle, color, 1, liness, liness, stength);
}

} // namespace qm
