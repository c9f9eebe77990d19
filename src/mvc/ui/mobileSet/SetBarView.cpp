/*
 * Turns presses on the knob and arrows into a value, which is kept in the progress bar. A press
 * calls startMoving, onFrame then updates the value in each frame, and onRelease stops this and
 * sends the result. step_ tells the two ways of moving apart: 0 follows the pointer, anything else
 * is added per frame.
 */
#include "mvc/ui/mobileSet/SetBarView.h"

#include "mvc/facade/ApplicationConstants.h"
#include "mvc/facade/ApplicationFacade.h"
#include "platform/display/input/InputEvents.h"
#include "platform/display/tree/Stage.h"
#include "uikit/component/Button.h"
#include "uikit/component/Progress.h"

namespace qm {

RECORD_TABLE(SetBarView)

void SetBarView::built() {
    BaseObject::built();
    // Measured before setValue first moves the knob, since the skin places it where the value is
    // 1.
    trackLength_ = sliderButton->x() - sliderBar->x();
    sliderButton->addEventListener("mouseDown", bind(this, &SetBarView::onKnobDown));

    constexpr double step = 0.01;
    for (const auto& [arrow, change] : {std::pair(leftArrow, -step), std::pair(rightArrow, step)}) {
        arrow->addEventListener("mouseDown", guarded(Ref(this), [this, change] { onArrowDown(change); }));
        arrow->clickHandler = {bind(this, &SetBarView::onArrowClick), change};
    }
}

double SetBarView::getValue() const { return sliderBar->value(); }

void SetBarView::setValue(double value) {
    sliderBar->setValue(value); // clamps the value to the range from 0 to 1
    // Reads the clamped value back, so 1.2 leaves the knob at the end of the track. With the bar
    // at 40 and a track of 200, 0.29 puts it at 98.
    sliderButton->setX(sliderBar->x() + trackLength_ * getValue());
}

void SetBarView::saveValue() {
    constexpr double inexact = 1e-6; // 29 is stored as 0.29, which times 100 is a little less
    sendNotification(Names::MOBILE_CHANGE_SET_VALUE,
                     Value::record({{"id", id_}, {"value", toInt32(getValue() * 100 + inexact)}}));
}

// --- While the pointer is pressed --------------------------------------------------------------------------------

void SetBarView::onKnobDown(MouseEvent& event) {
    step_ = 0;
    // Set at once, or a frame before the first move would use the position of an earlier drag.
    pointerX_ = event.stageX;
    startMoving();
}
void SetBarView::onArrowDown(double step) {
    step_ = step;
    startMoving();
}
// Gives a press too short for any frame its one step.
void SetBarView::onArrowClick(double step) {
    setValue(getValue() + step);
    saveValue();
}

void SetBarView::startMoving() {
    const Ref<Stage> on = stage();
    if (!on) return;
    // Listens on the stage, so that dragging goes on when the pointer leaves the knob.
    on->addEventListener("mouseMove", bind(this, &SetBarView::onPointerMove));
    on->addEventListener("mouseUp", bind(this, &SetBarView::onRelease));
    addEventListener("enterFrame", bind(this, &SetBarView::onFrame));
}

void SetBarView::onPointerMove(MouseEvent& event) { pointerX_ = event.stageX; }

void SetBarView::onFrame() {
    if (step_ != 0) return setValue(getValue() + step_);
    // The reverse of setValue: a pointer at 98 in the view's coordinates gives (98 - 40) / 200 =
    // 0.29. Positions beyond the track are clamped.
    setValue((fromStage({pointerX_, 0}).x - sliderBar->x()) / trackLength_);
}

void SetBarView::onRelease() {
    if (const Ref<Stage> on = stage()) {
        on->removeEventListener("mouseMove", bind(this, &SetBarView::onPointerMove));
        on->removeEventListener("mouseUp", bind(this, &SetBarView::onRelease));
    }
    removeEventListener("enterFrame", bind(this, &SetBarView::onFrame));
    // Not for the arrows, where another onFrame would add a step.
    if (step_ == 0) onFrame(); // the pointer may have moved since the last frame
    saveValue();
}

} // namespace qm
