/*
 * Keeps two stacks on one state number, 0 normal, 1 hovered, 2 selected: the label fields, wrapped
 * in a `Slice`, and the background.
 */
#include "uikit/component/ComplexButton.h"

#include "platform/display/tree/TextField.h"
#include "uikit/component/Slice.h"

namespace qm {

RECORD_TABLE(ComplexButton)

ComplexButton::ComplexButton(const Skin& skin) : ILabelBtn(skin, true, true) { mayLack = "txtLabelOver txtLabelDown"; }

void ComplexButton::built() {
    ILabelBtn::built();
    // Unless the skin has both extra labels there is no `Slice`, and the normal label stays up in
    // all states.
    if (txtLabelOver && txtLabelDown)
        state_ = make<Slice>(std::vector<Ref<DisplayObject>>{txtLabelNormal, txtLabelOver, txtLabelDown});
    if (bg) bg->setInteractiveEnable(false);
}

void ComplexButton::setLabel(std::string_view label) {
    label_ = label;
    for (auto& field : {txtLabelNormal, txtLabelOver, txtLabelDown})
        if (field) field->setText(label);
}

void ComplexButton::showState(int state) {
    if (state_) state_->setIndex(state);
    if (bg) bg->setIndex(state);
}

void ComplexButton::setSelected(bool on) {
    ILabelBtn::setSelected(on);
    showState(on ? 2 : 0);
}
void ComplexButton::setDisable(bool on) {
    ILabelBtn::setDisable(on);
    // Enabling goes back to state 0 too, so a selected look has to be set after this call.
    showState(0);
}
void ComplexButton::buttonOverListener() {
    if (!idle()) return;
    showState(1);
    ILabelBtn::buttonOverListener();
}

} // namespace qm
