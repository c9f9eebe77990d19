/*
 * Turns a value from 0 to 1 into the bar's length, the knob's place and a percentage, and turns
 * the pointer's place back into a value while the knob is held. A press starts a check in each
 * frame, which lasts until the mouse button is released.
 */
#include "mvc/ui/tool/SeekBar.h"

#include "platform/core/Text.h"
#include "platform/display/tree/Stage.h"
#include "platform/display/tree/TextField.h"
#include "uikit/component/Button.h"
#include "uikit/component/Progress.h"

namespace qm {

RECORD_TABLE(SeekBar)

void SeekBar::built() {
    BaseObject::built();
    length_ = bar->width(); // full length: `setValue` changes the bar's width
    txtProgress->pointer = false;
    cursor->addEventListener("mouseDown", bind(this, &SeekBar::onPress));
    setValue(0);
}

void SeekBar::setValue(double value) {
    constexpr double left = 2;
    value_ = std::clamp(value, 0.0, 1.0);
    bar->setValue(value_);
    // With a bar at x 10 that is 200 long, 0.25 puts the knob at 60, and `onFrame` turns 60 back
    // into 0.25.
    cursor->setX(bar->x() + value_ * length_);
    txtProgress->setText(toText(std::round(value_ * 100)));
    txtProgress->setX(cursor->x() - txtProgress->width() / 2 - left);
}

// --- While the knob is held --------------------------------------------------------------------------------------

void SeekBar::onPress() {
    addEventListener("enterFrame", bind(this, &SeekBar::onFrame));
    // On the stage, because the pointer may have left the knob by the time of the release.
    stage()->addEventListener("mouseUp", bind(this, &SeekBar::onRelease));
}

void SeekBar::onFrame() { setValue((pointerPosition().x - bar->x()) / length_); }

void SeekBar::onRelease() {
    onFrame(); // the pointer may have moved since the last frame
    removeEventListener("enterFrame", bind(this, &SeekBar::onFrame));
    if (const Ref<Stage> on = stage()) on->removeEventListener("mouseUp", bind(this, &SeekBar::onRelease));
}

} // namespace qm
