#pragma once
#include "uikit/component/Button.h"

namespace qm {

class Slice;
class TextMask;

/// A button whose letters show a texture, one for each of three states.
class TextMaskButton : public Button {
public:
    explicit TextMaskButton(const Skin& skin = {});

    Ref<TextMask> txtLabelNormal, txtLabelOver, txtLabelDown; // a skin may have only the first

    const std::string& label() const { return label_; }
    void setLabel(std::string_view label);
    void setSelected(bool on) override;
    void setDisable(bool on) override;

    RECORD(TextMaskButton, (BaseObject), (txtLabelNormal, txtLabelOver, txtLabelDown))

protected:
    void built() override;
    void buttonDownListener() override;
    void buttonUpListener() override;
    void buttonOutListener() override;
    void buttonOverListener() override;

private:
    void showState(int state);
    Ref<Slice> state_;
    std::string label_;
};

} // namespace qm
