#pragma once
#include "uikit/component/Button.h"

namespace qm {

/// A button with the text field "txtLabel".
class TextButton : public ILabelBtn {
public:
    explicit TextButton(const Skin& content = {});

    Ref<TextField> txtLabel;
    std::string label() const override;
    void setLabel(std::string_view label) override;
    void setTextColor(uint32_t rgb);

protected:
    /// Throws when the skin has no label.
    void setSkin(const Skin& skin) override;
};

/// A text button that looks like a link. Its label is markup.
class TextLinkButton : public TextButton {
public:
    explicit TextLinkButton(const Skin& content = {});

    void setLabel(std::string_view label) override;
    uint32_t overColor() const { return overColor_; }
    void setOverColor(uint32_t rgb);
    uint32_t linkColor() const { return linkColor_; }
    void setLinkColor(uint32_t rgb);
    uint32_t visitedColor() const { return visitedColor_; }
    void setVisitedColor(uint32_t rgb); // has no effect: visited links look like others
    bool underline() const { return underline_; }
    void setUnderline(bool on);

protected:
    void built() override;

private:
    void applyStyle();
    uint32_t overColor_ = 0xFF0000, linkColor_ = 0, visitedColor_ = 0;
    bool underline_ = false;
};

} // namespace qm
