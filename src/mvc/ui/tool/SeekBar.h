#pragma once
#include "uikit/component/BaseObject.h"

namespace qm {

class Button;
class Progress;

/// A slider from 0 to 1 that shows its value in percent above the knob.
class SeekBar : public BaseObject {
public:
    explicit SeekBar(const Skin& skin) : BaseObject(skin, true, true) {}

    Ref<Progress> bar;
    Ref<Button> cursor; // its origin is its middle
    Ref<TextField> txtProgress;
    double value() const { return value_; }
    void setValue(double value); // clamped between 0 and 1
    Value userData() const override { return value_; }
    void setUserData(const Value& data) override { setValue(data.toNumber()); }

    RECORD(SeekBar, (BaseObject), (bar, cursor, txtProgress))

protected:
    void built() override;

private:
    void onPress(), onFrame(), onRelease();
    double value_ = 0, length_ = 0;
};

} // namespace qm
