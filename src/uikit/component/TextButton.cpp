/*
 * Finds a button's label in its skin and writes text to it, as plain text or as link markup.
 * setSkin() looks up the text field, and the later label and colour calls work on it unchecked, so
 * a skin must be set before them. The link variant adds its colours in built() and keeps the
 * underline as part of the markup.
 */
#include "uikit/component/TextButton.h"

#include "platform/display/input/Input.h"
#include "platform/display/tree/TextField.h"
#include "uikit/manager/FontsManager.h"

namespace qm {

// --- Text button -------------------------------------------------------------------------------------------------

TextButton::TextButton(const Skin& content) : ILabelBtn(content) {}

void TextButton::setSkin(const Skin& skin) {
    ILabelBtn::setSkin(skin);
    txtLabel = getChildTextFieldInstance("txtLabel");
    if (!txtLabel) throw Error((content ? content->name : skin.name) + " is not a ButtonText!");
    FontsManager::setStrictSized(txtLabel);
}

std::string TextButton::label() const { return txtLabel->text(); }
void TextButton::setLabel(std::string_view label) {
    // Compared before the text is set, since afterwards the two would be equal.
    if (label != txtLabel->text()) Input::replaced(*this);
    txtLabel->setText(label);
}
void TextButton::setTextColor(uint32_t rgb) { txtLabel->setColour(rgb); }

// --- Link --------------------------------------------------------------------------------------------------------

TextLinkButton::TextLinkButton(const Skin& content) : TextButton(content) {}

void TextLinkButton::built() {
    TextButton::built();
    // Takes the skin's own text colour as the link colour, replacing one set before built().
    linkColor_ = txtLabel->format().colour;
    applyStyle();
}

void TextLinkButton::setLabel(std::string_view label) {
    const std::string link = "<a href=\"event:value\">" + std::string(label) + "</a>";
    txtLabel->setMarkup(underline_ ? "<u>" + link + "</u>" : link);
}

void TextLinkButton::applyStyle() { txtLabel->setLinkColours(linkColor_, overColor_); }

void TextLinkButton::setOverColor(uint32_t rgb) {
    overColor_ = rgb;
    applyStyle();
}
void TextLinkButton::setLinkColor(uint32_t rgb) {
    linkColor_ = rgb;
    applyStyle();
}
void TextLinkButton::setVisitedColor(uint32_t rgb) {
    visitedColor_ = rgb;
    applyStyle();
}
void TextLinkButton::setUnderline(bool on) {
    if (underline_ == on) return;
    underline_ = on;
    // The underline is in the markup, so the label is written again to show the change.
    setLabel(label());
}

} // namespace qm
