#pragma once
#include "uikit/component/BaseObject.h"

struct MouseEvent;

namespace qm {

class Button;
class Progress;

/// A slider for a setting from 0 to 1, with arrows at its ends. Sends each change when the pointer is released.
class SetBarView : public BaseObject {
public:
    explicit SetBarView(const Skin& skin) : BaseObject(skin, true, true) {}

    Ref<Button> leftArrow, rightArrow;
    Ref<Button> sliderButton; // the knob; its position in the skin gives the track's length
    Ref<Progress> sliderBar;

    void initId(int32_t id) { id_ = id; }
    double getValue() const;
    void setValue(double value);
    void saveValue();

    RECORD(SetBarView, (BaseObject), (leftArrow, rightArrow, sliderButton, sliderBar))

protected:
    void built() override;

private:
    void onKnobDown(MouseEvent& event);
    void onPointerMove(MouseEvent& event);
    void onArrowDown(double step);
    void onArrowClick(double step);
    void startMoving();
    void onFrame();
    void onRelease();

    int32_t id_ = 0;
    double trackLength_ = 0;
    double pointerX_ = 0; // the pointer's position on the stage
    double step_ = 0;     // change of the value in each frame; 0 while the knob follows the pointer
};

} // namespace qm
