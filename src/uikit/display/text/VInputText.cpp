/*
 * Sets up an editable field and hooks into its input at two points. Before an input goes in,
 * `onTextInput` compares the present text with the byte limit and may cancel the input. After a
 * change, `onChange` replaces filtered words, if masking is on.
 */
#include "uikit/display/text/VInputText.h"

#include "config/ShieldConfig.h"
#include "platform/core/Text.h"
#include "uikit/display/label/VLabel.h"

namespace qm {

VInputText::VInputText(double width, double height, double size, uint32_t color, std::string_view font, bool bold,
                       bool underline, bool italic, std::string_view align, std::optional<AutoSize> autoSize) {
    setFormat({std::string(font), size, color, bold, italic, underline, alignFrom(align)});
    setWidth(width);
    if (autoSize) setAutoSize(*autoSize);
    setHeight(height);
    setEditable(true);
    setSelectable(true);
    addEventListener("textInput", bind(this, &VInputText::onTextInput));
}

void VInputText::setMaxChars(int count) {
    // The same number serves twice: as the limit of `TextField` and as the byte limit checked in
    // `onTextInput`.
    TextField::setMaxChars(count);
    byteLimit_ = count;
}

void VInputText::setColor(uint32_t rgb) {
    TextFormat changed = format();
    changed.colour = rgb;
    setFormat(changed);
}

/// Checks the length before the input, so one input may exceed the limit.
void VInputText::onTextInput(Event& event) {
    const TextSelection marked = selection();
    // A selection may run backwards, so its ends are put in order first.
    const int from = std::min(marked.from, marked.to), to = std::max(marked.from, marked.to);
    const int bytes = gbLength(text());
    // If the whole text is marked, the input replaces it and is let through even at the limit.
    // With a limit of 12, a text of 11 bytes still accepts a Chinese character and then has 13.
    const bool replacesAll = to > from && gbLength(utf16Cut(text(), from, to)) == bytes;
    if (byteLimit_ > 0 && !replacesAll && bytes >= byteLimit_) event.preventDefault();
    if (inputDispatch) dispatchEvent(INPUT_STR);
}

void VInputText::setMaskKeyWorld(bool on) {
    // Without this check, switching on twice would ask for the listener twice.
    if (maskKeyWorld_ == on) return;
    maskKeyWorld_ = on;
    if (on) addEventListener("change", bind(this, &VInputText::onChange));
    else removeEventListener("change", bind(this, &VInputText::onChange));
}

void VInputText::onChange() {
    const std::string masked = ShieldConfig::replace(text());
    // Text without filtered words is left alone, so it isn't set anew on each change.
    if (masked != text()) setText(masked);
}

void VInputText::dispose() {
    byteLimit_ = 0;
    setMaskKeyWorld(false);
}

} // namespace qm
