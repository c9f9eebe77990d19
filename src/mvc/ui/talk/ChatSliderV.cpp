#include "mvc/ui/talk/ChatSliderV.h"

#include "platform/display/input/InputEvents.h"
#include "platform/display/tree/TextField.h"

namespace qm {

double ChatSliderV::sliderH() const { return pole_->height(); }

void ChatSliderV::setSliderH(double height) {
    pole_->setHeight(std::max(height, SLIDER_MIN_SIZE));
    if (btnDown_) btnDown_->setY(pole_->y() + pole_->height());
    totalHeight_ = pole_->height() - cursor_->height();
    setPercent(percent_);
}

void ChatSliderV::setPercent(double percent) {
    percent_ = std::clamp(percent, 0.0, 1.0);
    setPosition(initY_ + totalHeight_ * percent_);
}

double ChatSliderV::curPercent() const { return totalHeight_ > 0 ? (cursor_->y() - initY_) / totalHeight_ : 0; }

void ChatSliderV::mouseWheelHandler(MouseEvent& event) {
    const auto text = bindingObj_.lock().as<TextField>();
    if (!text) return;
    event.preventDefault(); // the field's own step would not last
    const int hidden = text->lastScrollLine() - 1;
    if (hidden > 0) setPercent(curPercent() - 3.0 * event.delta / hidden);
}

} // namespace qm
