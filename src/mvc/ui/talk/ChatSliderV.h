#pragma once
#include "uikit/component/SliderV.h"

namespace qm {

/// The chat's scroll bar, whose length follows the chat's height.
class ChatSliderV : public SliderV {
public:
    static constexpr double SLIDER_MIN_SIZE = 30;
    explicit ChatSliderV(const Skin& skin = {}) : SliderV(skin) {}

    double sliderH() const; // height of the track
    void setSliderH(double height);
    double percent() const { return percent_; } // as set last: 0 at the top, 1 at the bottom
    void setPercent(double percent);
    double curPercent() const; // the knob's present position, which the player may have changed; 0 to 1

private:
    double percent_ = 0;
};

} // namespace qm
