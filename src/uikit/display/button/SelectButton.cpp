/*
 * Shows one of two pictures at the bottom of the button and keeps status_ in step with it. A click
 * may first switch the status, then sends the event, so listeners see the new one.
 */
#include "uikit/display/button/SelectButton.h"

namespace qm {

SelectButton::SelectButton(const Ref<DisplayObject>& normal, const Ref<DisplayObject>& down) : down_(down) {
    normal_ = normal;
    handCursor = true;
    addEventListener("click", bind(this, &SelectButton::onClick));
    addAt(normal_, 0);
}

void SelectButton::changeStatus() { setSelected(status_ == 1); }

void SelectButton::setSelected(bool on) {
    // The hover picture goes too, as a click usually comes while it is shown.
    for (auto& picture : {normal_, down_, hover_})
        if (picture) remove(picture);
    addAt(on ? down_ : normal_, 0);
    status_ = on ? 2 : 1;
    // Once selected, only a call from code can bring the button back.
    pointer = childPointer = !on;
}

void SelectButton::onClick() {
    if (changed_) changeStatus();
    dispatchEvent(SELECT_CLICK);
}

void SelectButton::setHover(const Ref<DisplayObject>& hover) {
    hover_ = hover;
    addEventListener("mouseOver", bind(this, &SelectButton::onOver));
    addEventListener("mouseOut", bind(this, &SelectButton::onOut));
}
void SelectButton::onOver() {
    // Index 1 is just above the normal picture and below a title.
    if (status_ == 1) addAt(hover_, 1);
}
void SelectButton::onOut() {
    if (status_ == 1) remove(hover_);
}

Ref<BaseSprite> SelectButton::clone() { return make<SelectButton>(copyOf(normal_), copyOf(down_)); }

} // namespace qm
