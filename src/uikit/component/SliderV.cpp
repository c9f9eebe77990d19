/*
 * Turns the cursor's place on the pole into a value and passes it to the bound function. Step
 * buttons, track clicks, the wheel and drags on the bound object go through `scrollBy`, which
 * moves the cursor and calls `tick`. A drag of the cursor itself moves it directly, and `tick`
 * reads where it is. `setRange` sets `step_` and `totalHeight_`, on which these conversions rest.
 * The stage is only listened to during a drag, so each way of ending one has to detach the
 * listeners.
 */
#include "uikit/component/SliderV.h"

#include "platform/display/input/Input.h"
#include "platform/display/input/InputEvents.h"
#include "platform/display/tree/Stage.h"

namespace qm {

SliderV::SliderV(const Skin& skin) : BaseObject(skin) {}

void SliderV::built() {
    BaseObject::built();
    pole_ = getChildTimeclipInstance("pole");
    cursor_ = make<Button>(getChildTimeclipInstance("cursor"));
    initY_ = curY_ = cursor_->y();
    totalHeight_ = pole_->height() - cursor_->height();
    cursor_->addEventListener("mouseDown", bind(this, &SliderV::downHandler));
    pole_->addEventListener("click", bind(this, &SliderV::clickPoleHandler));
    pole_->handCursor = true;

    auto stepButton = [&](std::string_view name, double steps) {
        Ref<Button> button;
        if (auto clip = getChildTimeclipInstance(name)) {
            button = make<Button>(clip);
            button->clickHandler = {bind(this, &SliderV::clickHandler), steps};
        }
        return button;
    };
    btnUp_ = stepButton("btnUp", -1);
    btnDown_ = stepButton("btnDown", 1);
}

void SliderV::init() {
    stage_ = stage();
    addEventListener("removedFromStage", bind(this, &SliderV::onRemoved));
    if (auto bound = bindingObj_.lock(); bound && visible())
        bound->addEventListener("mouseDown", bind(this, &SliderV::mouseDownHandler));
}

void SliderV::destroy() {
    // Ends a drag that is under way, for which it needs `stage_`, so it comes before that is
    // cleared.
    onRemoved();
    setEnableMouseWheel(false);
    stage_ = {};
    cursor_->removeEventListener("mouseDown", bind(this, &SliderV::downHandler));
    pole_->removeEventListener("click", bind(this, &SliderV::clickPoleHandler));
    if (auto bound = bindingObj_.lock())
        bound->removeEventListener("mouseDown", bind(this, &SliderV::mouseDownHandler));
    BaseObject::destroy();
}

// --- What it is bound to -----------------------------------------------------------------------------------------

void SliderV::bindObj(const Ref<DisplayObject>& object, Function<void(double)> set) {
    const bool wheel = enableMouseWheel_;
    // Switching off and on again moves the wheel listener from the old object to the new one. It
    // also attaches the listener if the wheel was enabled before an object was bound.
    setEnableMouseWheel(false);
    bindingObj_ = object;
    bindingParam_ = std::move(set);
    setEnableMouseWheel(wheel);
}

void SliderV::setEnableMouseWheel(bool on) {
    if (enableMouseWheel_ == on) return;
    enableMouseWheel_ = on;
    auto bound = bindingObj_.lock();
    if (!bound) return;
    if (on) bound->addEventListener("mouseWheel", bind(this, &SliderV::mouseWheelHandler));
    else bound->removeEventListener("mouseWheel", bind(this, &SliderV::mouseWheelHandler));
}

// --- Range and place ---------------------------------------------------------------------------------------------

void SliderV::setRange(double pageItems, double totalItems) {
    reset();
    const double track = pole_->height();
    const bool scrolls = pageItems < totalItems;
    if (scrolls) setStep(pageItems / totalItems);
    // With a track of 200, 10 of 40 items give a cursor 50 high and a travel of 150. For 10 of 400
    // the height would be 5, so it is raised to `minHeight_`, which leaves a travel of 180.
    cursor_->content->setHeight(scrolls ? std::max(toInt32(track * step_), minHeight_) : track);
    totalHeight_ = scrolls ? track - cursor_->height() : 0;
    setInteractiveEnable(scrolls && !showsOnly());
    setTickEnable(scrolls);
    // `setButtonState` would enable both buttons while `totalHeight_` is 0, so without scrolling
    // they are disabled directly.
    if (scrolls) return setButtonState();
    if (btnUp_) btnUp_->setDisable(true);
    if (btnDown_) btnDown_->setDisable(true);
}

void SliderV::reset() {
    putCursor(initY_);
    value_ = 0;
}

void SliderV::setValue(double value) { value_ = value <= 0 ? 0 : value >= 1 ? 1 : value; }

void SliderV::putCursor(double y) {
    curY_ = std::clamp(y, initY_, initY_ + std::max(totalHeight_, 0.0));
    cursor_->setY(curY_);
}

void SliderV::setPosition(double y) {
    putCursor(y);
    tick(0);
}

void SliderV::showShare(double share) {
    putCursor(initY_ + totalHeight_ * share);
    // The value is read back from the cursor, so it may differ slightly from `share`; a later
    // `tick` can pass it on.
    takeValue();
    setButtonState();
}

// Measures from the pole's top, while `putCursor` starts at `initY_`. The skin has to place the
// cursor at the pole's top for 0 to 1 to match the travel.
void SliderV::takeValue() { setValue(totalHeight_ == 0 ? 0 : (cursor_->y() - pole_->y()) / totalHeight_); }

void SliderV::tick(uint32_t) {
    // A drag moves the cursor without `putCursor`, so `curY_` has to be fetched from it.
    curY_ = cursor_->y();
    takeValue();
    setButtonState();
    if (instantChange_) bindingParam_(value_);
}

void SliderV::setButtonState() {
    const bool moves = totalHeight_ > 0;
    if (btnUp_) btnUp_->setDisable(moves && value_ <= 0);
    if (btnDown_) btnDown_->setDisable(moves && value_ >= 1);
}

// --- Steps -------------------------------------------------------------------------------------------------------

void SliderV::clickHandler(double steps) { scrollBy(steps * pole_->height() / 3); }

/// The pointer's place along the track, also if the slider is rotated.
double SliderV::alongTrack(const MouseEvent& event) const { return content->fromStage({event.stageX, event.stageY}).y; }

void SliderV::scrollBy(double pixels) {
    // Height of the content's hidden part, if the content is scaled so that its visible part is as high as the track.
    // `pixels` are measured on the same scale.
    const double hidden = pole_->height() / step_ * (1 - step_);
    // With a track of 200 and `step_` 0.25, `hidden` is 600 and the travel 150. Scrolling by 200
    // pixels, one visible part, moves the cursor by 50, a third of its travel. If everything is
    // visible, `hidden` is 0 and can't be a divisor.
    if (hidden > 0) putCursor(curY_ + pixels / hidden * totalHeight_);
    tick(0);
}

void SliderV::mouseWheelHandler(MouseEvent& event) {
    event.preventDefault(); // a bound text field mustn't scroll by itself, too
    // A positive delta moves the cursor up.
    clickHandler(-event.delta);
}

void SliderV::clickPoleHandler(MouseEvent& event) {
    clickHandler(alongTrack(event) > cursor_->y() + cursor_->height() ? 1 : -1);
}

// --- Dragging the cursor -----------------------------------------------------------------------------------------

void SliderV::downHandler() {
    auto on = stage_.lock();
    if (!on) return;
    dragging_ = true;
    on->addEventListener("mouseUp", bind(this, &SliderV::upHandler));
    on->addEventListener("mouseMove", bind(this, &SliderV::moveHandler));
    // The area has no width, and its height is the pole's less the cursor's, so the cursor can
    // only move along the track.
    cursor_->drag(Rect{cursor_->x(), pole_->y(), 0, pole_->height() - cursor_->height()});
    setTickEnable(true);
}

void SliderV::moveHandler(MouseEvent& event) {
    auto on = stage_.lock();
    const bool outside = event.stageX < 0 || event.stageY < 0 ||
                         (on && (event.stageX > on->stageWidth() || event.stageY > on->stageHeight()));
    // Leaving the stage counts as letting go, since a release out there may not be reported.
    if (outside) upHandler();
    else tick(0);
}

void SliderV::upHandler() {
    if (auto on = stage_.lock()) {
        on->removeEventListener("mouseUp", bind(this, &SliderV::upHandler));
        on->removeEventListener("mouseMove", bind(this, &SliderV::moveHandler));
    }
    dragging_ = false;
    cursor_->drop();
    setTickEnable(false);
    if (!instantChange_) bindingParam_(value_);
}

void SliderV::onRemoved() {
    // `upHandler` can call the bound function, so it may only run if the cursor is really being
    // dragged.
    if (dragging_) upHandler();
    onTouchEnd();
}

// --- Dragging what it is bound to --------------------------------------------------------------------------------

void SliderV::mouseDownHandler(MouseEvent& event) {
    auto on = stage_.lock();
    // The slider may lie inside the bound list: dragging its cursor doesn't count as dragging the list.
    auto pressed = event.target.as<DisplayObject>();
    if (!on || (pressed && contains(*pressed))) return;
    mouseLocation_ = alongTrack(event);
    moveLenArray_.clear();
    isMouseDown_ = true;
    on->addEventListener("mouseUp", bind(this, &SliderV::onTouchEnd));
    on->addEventListener("mouseMove", bind(this, &SliderV::onTouchMove));
}

void SliderV::onTouchMove(MouseEvent& event) {
    if (!isMouseDown_ || totalHeight_ <= 0) return;
    const double at = alongTrack(event);
    moveLenArray_.push_back(at - std::exchange(mouseLocation_, at));
    if (moveLenArray_.size() > 3) moveLenArray_.erase(moveLenArray_.begin());
    double sum = 0;
    for (double move : moveLenArray_) sum += move;
    // The average of the last moves evens out jumps: 6, 3 and 9 give 6. The sign is turned because
    // pulling the content down shows what lies above.
    scrollBy(-sum / static_cast<double>(moveLenArray_.size()));
    if (auto on = stage_.lock()) on->input().pressScrolls();
}

void SliderV::onTouchEnd() {
    isMouseDown_ = false;
    auto on = stage_.lock();
    if (!on) return;
    on->removeEventListener("mouseUp", bind(this, &SliderV::onTouchEnd));
    on->removeEventListener("mouseMove", bind(this, &SliderV::onTouchMove));
}

} // namespace qm
