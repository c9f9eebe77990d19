#pragma once
#include "uikit/component/Button.h"

namespace qm {

class Slice;
class SliceContainer;

/// A button with a label and a background for each of three states: normal, hovered, selected. The hovered look stays
/// until `setSelected` or `setDisable` is called: `BaseList` and `ComplexTab` do so when the pointer leaves.
class ComplexButton : public ILabelBtn {
public:
    explicit ComplexButton(const Skin& skin = {});

    Ref<TextField> txtLabelNormal, txtLabelOver, txtLabelDown; // a skin may have only the first
    Ref<SliceContainer> bg;

    std::string label() const override { return label_; }
    void setLabel(std::string_view label) override;
    void setSelected(bool on) override;
    void setDisable(bool on) override;

    RECORD(ComplexButton, (BaseObject), (txtLabelNormal, txtLabelOver, txtLabelDown, bg))

protected:
    void built() override;
    void buttonDownListener() override {}
    void buttonUpListener() override {}
    void buttonOutListener() override {}
    void buttonOverListener() override;

private:
    void showState(int state);
    Ref<Slice> state_;
    std::string label_;
};

} // namespace qm
