/*
 * Wraps the state pictures in a StateButton, plays sounds, and passes clicks on as its own event
 * at a limited rate. New pictures are only stored until changeButton() hands them to button_,
 * which initButton() must have made.
 */
#include "uikit/display/button/VButton.h"

#include "platform/loop/Clock.h"
#include "uikit/display/label/VLabel.h"
#include "uikit/utils/ButtonSounds.h"

namespace qm {

VButton::VButton(const Ref<DisplayObject>& normal, const Ref<DisplayObject>& hover, const Ref<DisplayObject>& down,
                 const Ref<DisplayObject>& hit, int callDown)
    : hover_(hover), down_(down), hit_(hit ? hit : normal), callDown_(callDown * 1000) {
    normal_ = normal;
}

// Runs after construction, so initButton() reaches a subclass's override; a constructor would call
// VButton's own.
void VButton::afterMake() {
    initButton();
    addEventListener("click", bind(this, &VButton::onClick));
    addEventListener("mouseOver", bind(this, &VButton::onOver));
}

void VButton::initButton() {
    button_ = make<StateButton>(normal_, hover_, down_, hit_);
    addAt(button_, 0);
}

void VButton::disposeBtn() {
    if (button_) remove(button_);
    button_ = {};
}

void VButton::changeButton() {
    button_->setUp(normal_);
    button_->setOver(hover_);
    button_->setDown(down_);
}

void VButton::reverseButton() {
    button_->setRotationX(180);
    // The flip turns the picture up over its top edge; adding its height brings it back into
    // place.
    button_->setY(button_->y() + normal_->height());
}
void VButton::reverseYButton() {
    button_->setRotationY(180);
    button_->setX(button_->x() + normal_->width());
}

void VButton::setTextStroke(uint32_t color) {
    if (title_) title_->setFilters({Filter::glow(color, 1, 5, 5, 2)});
}

void VButton::onClick() {
    ButtonSounds::down();
    if (callDown_ != 0) {
        const int64_t now = Clock::runtimeMs();
        // With 2000 ms, clicks at 5000, 6000 and 7500 send the first and third: the refused one
        // doesn't restart the wait.
        if (lastTime_ != 0 && now - lastTime_ < callDown_) return;
        lastTime_ = now;
    }
    dispatchEvent(CLICK);
}
void VButton::onOver() { ButtonSounds::over(); }

Ref<BaseSprite> VButton::clone() { return make<VButton>(copyOf(normal_), copyOf(hover_), copyOf(down_)); }

} // namespace qm
