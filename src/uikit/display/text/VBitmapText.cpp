/*
 * Shows a short text as a row of glyph bitmaps in pictures that are made once and used again.
 * `setStyle` chooses the glyphs and the advance for later texts; a text already shown stays as it
 * is. `setText` empties the used pictures, works out where the row starts, and puts each character
 * behind the widths of those before it.
 */
#include "uikit/display/text/VBitmapText.h"

#include "platform/core/Text.h"
#include "platform/display/tree/Picture.h"
#include "platform/gpu/Bitmap.h"
#include "uikit/Font.h"

namespace qm {

namespace {
constexpr int SLOTS = 100;
constexpr int SEPARATOR = 10; // place of the glyph for ":" and "/"

// "7" gives 7, ":" and "/" both give 10. For -1 the character gets an empty picture.
int glyphOf(char character) {
    if (character >= '0' && character <= '9') return character - '0';
    return character == ':' || character == '/' ? SEPARATOR : -1;
}
} // namespace

VBitmapText::VBitmapText(double width, int style) : width_(width) {
    setStyle(style);
    pointer = childPointer = false;
    for (int i = 0; i < SLOTS; ++i) contents_.push_back(make<Picture>());
}

void VBitmapText::setStyle(int style) {
    const Font::Style* found = Font::style(style);
    if (!found) return;
    useFonts_ = &Font::glyphs(*found);
    wordWidth_ = found->advance;
}

double VBitmapText::glyphsWidth(int count) const {
    double sum = 0;
    for (int i = 0; i < count; ++i) sum += contents_[static_cast<size_t>(i)]->width();
    return sum;
}

void VBitmapText::setText(std::string_view text) {
    if (contents_.empty()) return; // disposed
    // The slot at `currFlag_` is included because a full row leaves the counter at 99 while slot
    // 99 is in use.
    for (int i = 0; i <= currFlag_; ++i) contents_[static_cast<size_t>(i)]->setBitmap({});
    currFlag_ = 0;
    if (text.empty()) return;

    auto bitmapOf = [&](char character) {
        const int glyph = glyphOf(character);
        const bool known = useFonts_ && glyph >= 0 && glyph < static_cast<int>(useFonts_->size());
        return known ? (*useFonts_)[static_cast<size_t>(glyph)] : Ref<Bitmap>();
    };
    const double length = static_cast<double>(utf16Length(text));
    double start = 0;
    if (width_ != 0 && text.find_first_of(":/") != std::string_view::npos) {
        auto separator = bitmapOf(':');
        // Reckons with one separator, which has its own width. For "12:30" in a width of 100, with
        // an advance of 10 and a separator of 4, the start is (100 - 44) / 2 = 28.
        start = (width_ - ((length - 1) * wordWidth_ + (separator ? separator->width() : 0))) / 2;
    } else if (width_ != 0) {
        start = (width_ - length * wordWidth_) / 2;
    }
    for (auto& character : splitList(text, "")) {
        auto& slot = contents_[static_cast<size_t>(currFlag_)];
        slot->setBitmap(character.size() == 1 ? bitmapOf(character[0]) : Ref<Bitmap>());
        slot->setX(start + glyphsWidth(currFlag_));
        add(slot);
        // The counter stops at the last slot, so in a longer text each character after the
        // hundredth replaces the one before it.
        currFlag_ = std::min(currFlag_ + 1, SLOTS - 1);
    }
}

double VBitmapText::width() const { return width_ != 0 ? width_ : glyphsWidth(currFlag_); }

void VBitmapText::dispose() {
    // `contents_` is emptied before the pictures leave, and an empty list is what makes a later
    // `setText` return at once.
    for (auto& slot : std::exchange(contents_, {})) slot->leaveParent();
    // With the list empty, the counter must be 0, or `width` would read slots that are gone.
    currFlag_ = 0;
    BaseSprite::dispose();
}

} // namespace qm
