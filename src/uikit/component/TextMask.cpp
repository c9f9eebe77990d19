/*
 * Lets a texture show through letters: built() makes the text field the texture's mask, and both
 * setters then write to this field, skipping an unchanged value.
 */
#include "uikit/component/TextMask.h"

#include "platform/display/tree/TextField.h"

namespace qm {

RECORD_TABLE(TextMask)

TextMask::TextMask(const Skin& skin) : BaseObject(skin, false, true) {}

void TextMask::built() {
    BaseObject::built();
    texture->setMask(txtMask);
}

void TextMask::setText(std::string_view text) {
    if (text_ == text) return;
    text_ = text;
    txtMask->setText(text);
}
void TextMask::setHtmlText(std::string_view text) {
    if (htmlText_ == text) return;
    htmlText_ = text;
    txtMask->setMarkup(text);
}

} // namespace qm
