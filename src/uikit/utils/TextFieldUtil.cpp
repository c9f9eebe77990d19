#include "uikit/utils/TextFieldUtil.h"

#include "platform/core/Text.h"
#include "platform/display/tree/TextField.h"

namespace qm {

namespace {

/// A field too small for the dots alone ends up empty.
template <class TooLarge>
bool cut(const Ref<TextField>& field, TooLarge tooLarge) {
    const std::string whole = field->text();
    const int all = utf16Length(whole);
    int length = all;
    while (length > 0 && tooLarge()) {
        length = utf16Length(utf16Cut(whole, 0, length - 1));
        field->setText(utf16Cut(whole, 0, length) + "...");
    }
    if (length == 0 && tooLarge()) field->setText("");
    return length < all;
}

} // namespace

bool TextFieldUtil::truncateToFit(const Ref<TextField>& field) {
    return cut(field, [&] { return field->lineWidth(0) > field->width(); });
}
bool TextFieldUtil::truncateToFit2(const Ref<TextField>& field) {
    return cut(field, [&] { return field->textHeight() > field->height(); });
}

std::string TextFieldUtil::getTextByLength(std::string_view text, int length) {
    const std::u16string units = toUtf16(text);
    int count = 0;
    for (size_t i = 0; i < units.size(); ++i) {
        count += units[i] >= 32 && units[i] <= 126 ? 1 : 2;
        if (count < length) continue;
        const bool halfCharacter = units[i] >= 0xD800 && units[i] < 0xDC00;
        return fromUtf16(std::u16string_view(units).substr(0, i + (halfCharacter ? 2 : 1)));
    }
    return std::string(text);
}

} // namespace qm
