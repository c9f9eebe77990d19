/*
 * Turns mouse events on the skin's clip into frames, sounds and the call of `clickHandler`. The
 * listeners sit on `skin_`, so a button whose content isn't a clip shows no states and handles no
 * clicks. The frame follows the pointer only while the button is neither selected nor disabled;
 * `setSelected` and `setDisable` choose it themselves.
 */
#include "uikit/component/Button.h"

#include "platform/display/tree/Stage.h"
#include "uikit/utils/ButtonSounds.h"

namespace qm {

Button::Button(const Skin& content, bool interactive, bool autoBuild, int buildLayer)
    : BaseObject(content, interactive, autoBuild, buildLayer) {}

void Button::setSkin(const Skin& skin) {
    BaseObject::setSkin(skin);
    skin_ = content.as<Clip>();
    if (!skin_) return;
    skin_->handCursor = true;
    skin_->stop();
    skin_->addEventListener("mouseDown", bind(this, &Button::buttonDownListener));
    skin_->addEventListener("mouseUp", bind(this, &Button::buttonUpListener));
    skin_->addEventListener("rollOver", bind(this, &Button::buttonOverListener));
    skin_->addEventListener("rollOut", bind(this, &Button::buttonOutListener));
    skin_->addEventListener("click", bind(this, &Button::buttonClickHandler));
}

// Separate from `destroy`, which doesn't call it.
void Button::destory() {
    if (!skin_) return;
    skin_->removeEventListener("mouseDown", bind(this, &Button::buttonDownListener));
    skin_->removeEventListener("mouseUp", bind(this, &Button::buttonUpListener));
    skin_->removeEventListener("rollOver", bind(this, &Button::buttonOverListener));
    skin_->removeEventListener("rollOut", bind(this, &Button::buttonOutListener));
    skin_->removeEventListener("click", bind(this, &Button::buttonClickHandler));
}

void Button::showFrame(int frame) {
    if (skin_) skin_->show(frame);
}

void Button::setSelected(bool on) {
    if (selected_ == on) return;
    selected_ = on;
    // Being selected goes before being disabled: frame 3 shows even on a disabled button, and
    // deselecting it returns to frame 4 where the skin has one.
    const bool looksClosed = disable_ && skin_ && skin_->frames() >= 4;
    showFrame(on ? 3 : looksClosed ? 4 : 1);
}

void Button::setDisable(bool on) {
    if (disable_ == on) return;
    disable_ = on;
    // With `mouseEnableWhenDisable`, disabling leaves the mouse as it is, and a click can still
    // reach `clickHandler`. Enabling turns the mouse on in either case.
    if (!on || !mouseEnableWhenDisable) pointer = childPointer = !on;
    if (!skin_) return;
    skin_->handCursor = !on;
    if (!on) {
        skin_->setFilters({});
        showFrame(1);
    } else if (skin_->frames() >= 4) {
        showFrame(4);
    } else {
        skin_->setFilters({DISABLE_FILTER});
    }
}

void Button::buttonDownListener() {
    if (idle()) showFrame(3);
}
void Button::buttonUpListener() {
    // The pointer is still over the button after a release, hence the hover frame and not frame 1.
    if (idle()) showFrame(2);
}
void Button::buttonOutListener() {
    if (idle()) showFrame(1);
}
void Button::buttonOverListener() {
    if (!idle()) return;
    showFrame(2);
    ButtonSounds::over();
}

void Button::buttonClickHandler() {
    ButtonSounds::down();
    if (auto on = stage()) on->setFocus(on); // takes it away from text fields
    clickHandler.execuse();
    // Comes last, so the handler still reads the old `selected()`.
    if (toggle) setSelected(!selected());
}

} // namespace qm
