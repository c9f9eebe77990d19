/*
 * Resizes the track of a scroll bar and converts between the knob's position and a share of its
 * travel, which is the track's height less the knob's.
 */
#include "mvc/ui/talk/ChatSliderV.h"

namespace qm {

double ChatSliderV::sliderH() const { return pole_->height(); }

void ChatSliderV::setSliderH(double height) {
    pole_->setHeight(std::max(height, SLIDER_MIN_SIZE));
    if (btnDown_) btnDown_->setY(pole_->y() + pole_->height());
    totalHeight_ = pole_->height() - cursor_->height();
    // Puts the knob back to the percentage set last, not to where the player dragged it.
    setPercent(percent_);
}

void ChatSliderV::setPercent(double percent) {
    percent_ = std::clamp(percent, 0.0, 1.0);
    setPosition(initY_ + totalHeight_ * percent_);
}

// A knob as tall as the track has no travel; the test avoids dividing by zero.
double ChatSliderV::curPercent() const { return totalHeight_ > 0 ? (cursor_->y() - initY_) / totalHeight_ : 0; }

} // namespace qm
