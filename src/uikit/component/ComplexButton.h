#pragma once
#include "uikit/component/Button.h"

namespace qm {

class Slice;
class SliceContainer;

/// A button with a label and a ground for each of three states: normal, over, selected. The over look stays until
/// `selected` or `disable` is set; lists of such rows select on hover and reset them.
class ComplexButton : public ILabelBtn {
public:
    explicit ComplexButton(const Skin& skin = {});

    Ref<TextField> txtLabelNormal, txtLabelOver, txtLabelDown; // a skin may have the first alone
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
