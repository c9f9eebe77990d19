/*
 * Gives a button up to three masked labels and shows the one that fits its state. built() joins
 * them in state_ if the skin has both extra labels, and the listeners then choose by index: 0
 * normal, 1 over, 2 down or selected. With either missing, state_ stays null and showState() does
 * nothing.
 */
#include "uikit/component/TextMaskButton.h"

#include "uikit/component/Slice.h"
#include "uikit/component/TextMask.h"

namespace qm {

RECORD_TABLE(TextMaskButton)

TextMaskButton::TextMaskButton(const Skin& skin) : Button(skin, true, true, 2) {
    mayLack = "txtLabelOver txtLabelDown";
}

void TextMaskButton::built() {
    Button::built();
    if (txtLabelOver && txtLabelDown)
        state_ = make<Slice>(std::vector<Ref<DisplayObject>>{txtLabelNormal, txtLabelOver, txtLabelDown});
}

void TextMaskButton::setLabel(std::string_view label) {
    label_ = label;
    // All labels get the text, so that a change of state doesn't change the words.
    for (auto& mask : {txtLabelNormal, txtLabelOver, txtLabelDown})
        if (mask) mask->setText(label);
}

void TextMaskButton::showState(int state) {
    if (state_) state_->setIndex(state);
}

void TextMaskButton::setSelected(bool on) {
    Button::setSelected(on);
    showState(on ? 2 : 0);
}
void TextMaskButton::setDisable(bool on) {
    Button::setDisable(on);
    // Back to the normal label first, as it is the one that fades.
    showState(0);
    txtLabelNormal->setAlpha(on ? 0.35 : 1);
}

void TextMaskButton::buttonDownListener() {
    if (!idle()) return;
    Button::buttonDownListener();
    showState(2);
}
void TextMaskButton::buttonUpListener() {
    if (!idle()) return;
    Button::buttonUpListener();
    showState(1);
}
void TextMaskButton::buttonOutListener() {
    if (!idle()) return;
    Button::buttonOutListener();
    showState(0);
}
void TextMaskButton::buttonOverListener() {
    if (!idle()) return;
    Button::buttonOverListener();
    showState(1);
}

} // namespace qm
